// How wide a site's content is. What spans the screen is wider.
import type { DataItem, RendererModel } from '../../page/records'

/** Phones zoom until this much fits. */
export const MOBILE_WIDTH = 320

export const isFacebookSite = ({ siteInfo }: Pick<RendererModel, 'siteInfo'>): boolean => siteInfo.applicationType === 'HtmlFacebook'

/** On desktops. Pages inside Facebook have a column of their own there. */
export const desktopWidth = (rendererModel: Pick<RendererModel, 'siteInfo'>, site: DataItem | undefined | null): number =>
  isFacebookSite(rendererModel) ? 520 : (site?.['renderModifiers']?.siteWidth || 980)

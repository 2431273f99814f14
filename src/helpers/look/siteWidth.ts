// The width of a site's content. Components that span the whole screen are wider.
import type { DataItem, RendererModel } from '../../page/records'

/** Phones zoom the page so that this many pixels fit on the screen. */
export const MOBILE_WIDTH = 320

export const isFacebookSite = ({ siteInfo }: Pick<RendererModel, 'siteInfo'>): boolean =>
  siteInfo.applicationType === 'HtmlFacebook'

/** The width on desktops. Sites that are shown inside Facebook have a narrow column there. */
export const desktopWidth = (
  rendererModel: Pick<RendererModel, 'siteInfo'>,
  site: DataItem | undefined | null,
): number => (isFacebookSite(rendererModel) ? 520 : site?.['renderModifiers']?.siteWidth || 980)

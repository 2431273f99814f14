// Values that are the same for every component: facts about the site, its visitor and the browser, and bound functions.
import { value, type Source } from '../../model-runtime'
import { data } from '../data'
import { experimentValue, isOpen } from '../experiments'
import { callback, currentUrl, input, isMobileView, rendererModel, serviceTopology, viewerModel } from '../inputModel'
import { effectiveRenderFlags } from '../renderFlags'
import {
  currentRootIds, isFacebookSite, isPreview, isResponsive, isTemplate, isVidEziz, masterPageData, popupPageId, primaryPageId, siteWidth,
} from '../site'
import type { SiteProps } from './rows'

const always = <T>(constant: T): Source<T> => value(() => constant)
const off = always(false)
const nothing = callback(() => undefined)
/** Calls a library function of that name. */
export const calls = (name: string, ...first: unknown[]) => callback((site, ...args: unknown[]) => site.$call(name, ...first, ...args))
/** A function that gives the value as it is when it is called. */
export const getter = <T>(source: Source<T>) => callback(site => site.$read(source))

const themeData = value($ => $(data.theme_data, 'THEME_DATA'))
const fields = (prefix: string, source: Source<any>, names: string): SiteProps =>
  Object.fromEntries(names.split(' ').map(name => [`${prefix}${name}`, value($ => name.split('.').reduce((found, step) => found?.[step], $(source)))]))

export const siteProps: SiteProps = {
  isInSSR: value($ => Boolean($(input('ssrModel'))?.isInSSR)),
  isPreviewMode: isPreview,
  isViewerMode: value($ => !$(isPreview)),
  isMobileView,
  isQAMode: input('isQA'),
  isDebugMode: off,
  isTemplate,
  isFacebookSite,
  'FeskSite.isVidEziz': isVidEziz,
  siteWidth,
  currentUrl,
  primaryPageId,
  currentUrlPageId: primaryPageId,
  'Component.currentUrlPageId': primaryPageId,
  currentPopupId: popupPageId,
  'RendererModel.isResponsive': isResponsive,
  ...fields('RendererModel.', rendererModel, 'languageCode geo metaSiteId clientSpecMap useSandboxInHTMLComp userId siteMetaData.contactInfo'),
  ...fields('ServiceTopology.', serviceTopology, 'scriptsLocationMap staticMediaUrl staticAudioUrl staticVideoUrl adaptiveVideoDomain staticHTMLComponentUrl scriptsDomainUrl'),
  ...fields('PublicModel.', viewerModel, 'externalBaseUrl siteRevision'),
  ...fields('RenderFlags.', effectiveRenderFlags, 'componentViewMode renderFixedPositionContainers isPlayingAllowed hideSiteBackground isZoomAllowed isExternalNavigationAllowed siteScale allowSiteOverflow'),
  'Theme.colors': value($ => $(themeData)?.['color']),
  'Theme.colorsMap': value($ => $(themeData)?.['color']),
  'Theme.THEME_DATA': themeData,
  'Fonts.fontsMap': value($ => $(themeData)?.['font']),
  'Container.defaultContentArea': value($ => ({ alignment: 0.5, width: $(siteWidth) })),
  pageMinHeightDefault: value($ => ($(isMobileView) ? 200 : 500)),
  isVisualFocusEnabled: value($ => $(masterPageData)?.['accessibilitySettings']?.visualFocusDisabled === false),
  'Layout.isMeshLayoutMechanism': off,
  isExperimentOpen: callback((site, name: string) => site.$read(isOpen, name) ?? false),
  getExperimentValue: callback((site, name: string) => site.$read(experimentValue, name)),
  getRootIdsWhichShouldBeRendered: getter(currentRootIds),
  passClickEvent: nothing,
  'Layout.registerReLayoutPending': calls('registerReLayoutPendingForComp'),
}

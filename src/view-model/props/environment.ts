// Props about the device, the browser, the window and its events.
import { value } from '../../model-runtime'
import { setCompData, setCompProps, setCompState } from '../data/runtimeRequests'
import {
  devicePixelRatio,
  everydayBrowserFlags,
  invertedZoomRatio,
  isMobileDevice,
  isTablet,
  orientationZoomFix,
  siteZoomRatio,
} from '../input/browser'
import { input } from '../input/inputModel'
import { isResponsive, siteWidth } from '../site/site'
import { compData, compRootId } from '../structure/component'
import { activateModeById, deactivateModeById } from '../structure/modes'
import { quvAdsHeight } from '../styles/layoutContext'
import {
  type ComponentProps,
  fields,
  getter,
  getters,
  handler,
  nothing,
  operations,
  type SiteProps,
  same,
} from './rows'

const siteState = input('SiteRootAspect')

export const environmentProps = {
  'Device.isMobileDevice': isMobileDevice,
  'Device.devicePixelRatio': devicePixelRatio,
  'Device.isTabletDevice': getter(isTablet),
  'Mobile.siteZoomRatio': siteZoomRatio,
  'Mobile.invertedZoomRatio': invertedZoomRatio,
  'Mobile.orientationZoomFix': orientationZoomFix,
  ...fields('BrowserFlags.', everydayBrowserFlags, 'fixedSiteBackground cssFiltersSupported'),
  ...getters('BrowserFlags.', everydayBrowserFlags, 'highlightAnchorsInMenu'),

  'Utils.logger': value($ => $(input('LoggerAspect'))?.logger),
  'Utils.logging.performance.now': handler('now'),

  'SiteAspects.anchorChangeEvent': operations({
    registerToAnchorChange: 'registerComponentToAnchorChange',
    unregisterToAnchorChange: 'unregisterComponentToAnchorChange',
  }),
  setCustomClickOccurred: handler('setCustomClickOccurred', true),
  resetCustomClickOccurred: handler('setCustomClickOccurred', false),
  'FeskSite.getCustomClickOccurred': getter(value($ => Boolean($(input('FeskSiteAspect'))?.customClickOccurred))),
  'SiteRoot.siteRootAriaHidden': value($ => Boolean($(siteState)?.siteRootAriaHidden)),
  'SiteRoot.siteRootStyle': value($ => {
    const top = $(quvAdsHeight)
    if ($(isResponsive)) return { top }
    const hidden = $(siteState)?.siteRootHidden ? { height: 0, overflowY: 'hidden' } : {}
    return { width: '100%', minWidth: `${$(siteWidth)}px`, paddingBottom: 0, top, ...hidden }
  }),

  'Layout.registerReLayoutPending': handler('registerReLayoutPendingForComp'),
  'Layout.registerLayoutFunc': handler('registerLayoutFuncForNode'),
  // Pictures are page elements that stop loading by themselves when they leave.
  'Images.onImageUnmount': nothing,
  'Modes.activateModeById': activateModeById,
  'Modes.deactivateModeById': deactivateModeById,
  'DAL.setCompData': setCompData,
  'DAL.setCompProps': setCompProps,
  'DAL.setCompState': setCompState,
  'DAL.removeCompState': setCompState,
  ...same(
    nothing,
    'Modes.switchModesByIds Page.markVisitedPage Scrollable.registerToInnerScroll Scrollable.unregisterInnerScroll',
    'RenderRealtimeConfig.previewTooltipCallback',
  ),
} satisfies SiteProps

const windowScroll = operations(['scrollSiteTo', 'registerToScroll', 'unregisterToScroll'])
/** The scroll functions for components in a popup, which scrolls by itself. */
const popupScroll = operations({
  scrollSiteTo: 'scrollSiteTo',
  registerToScroll: 'registerToPopupScroll',
  unregisterToScroll: 'unregisterToPopupScroll',
})
export const environmentCompProps = {
  'SiteAspects.windowScrollEvent': (id, $) =>
    $(compData(compRootId(id, $) ?? '', $)?.['isPopup'] ? popupScroll : windowScroll),
} satisfies ComponentProps

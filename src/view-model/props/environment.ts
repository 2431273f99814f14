// The device, the browser, the window and its events.
import { value } from '../../model-runtime'
import { handleBehavior } from '../behaviors'
import {
  browserFlags, detectedBrowser, deviceQuestions, devicePixelRatio, invertedZoomRatio, isAndroidOldBrowser, isDesktopDevice, isMobileDevice, isTablet,
  isTouchDevice, orientationZoomFix, siteZoomRatio,
} from '../browser'
import { callbacks, input } from '../inputModel'
import { activateModeById, deactivateModeById } from '../modes'
import { setCompData, setCompProps, setCompState } from '../runtimeRequests'
import { innerDimensions, isPortrait, quvAdsHeight, screenSize, screenWidth, windowSize } from '../screen'
import { isResponsive, siteWidth } from '../site'
import { always, calls, fields, getter, getters, nothing, off, operations, type ComponentProps, type SiteProps } from './rows'

const session = input('quvBiSession')
const siteState = input('SiteRootAspect')

export const environmentProps: SiteProps = {
  'Device.isMobileDevice': isMobileDevice,
  'Device.isTouchDevice': isTouchDevice,
  'Device.devicePixelRatio': devicePixelRatio,
  'Device.isTabletDevice': getter(isTablet),
  'Device.isDesktopDevice': getter(isDesktopDevice),
  'Mobile.siteZoomRatio': siteZoomRatio,
  'Mobile.invertedZoomRatio': invertedZoomRatio,
  'Mobile.orientationZoomFix': orientationZoomFix,
  'Mobile.mobileZoom': invertedZoomRatio,
  'mobile.isAndroidOldBrowser': isAndroidOldBrowser,
  ...fields('mobile.', deviceQuestions, 'isZoomed isZoomedIn mobileZoomByScreen cannotHideIframeWithinRoundedCorners getInvertedZoomRatio'),
  'mobile.isPortrait': getter(isPortrait),
  'mobile.isLandscape': getter(value($ => !$(isPortrait))),

  'Browser.browser': value($ => $(detectedBrowser).browser),
  isGoogleBot: value($ => Boolean($(detectedBrowser).os.googleBot)),
  ...fields(
    'BrowserFlags.', browserFlags,
    'fixedSiteBackground fixedBackgroundColorBackdrop cssFiltersSupported cssClipPathSupported cssVariablesSupported useDropShadowFilterOnVideo cssFeatureQueriesSupported',
  ),
  ...getters(
    'BrowserFlags.', browserFlags,
    'ios forceOverflowScroll animateTinyMenuIcon highlightAnchorsInMenu positionFixedShouldBeAbsoluteAtPageBottom mixBlendModeSupported ' +
      'webglCrossOriginSupported webglVideoTextureSupported clipParallaxWithWebkitClipPath',
  ),

  screenSize,
  getScreenWidth: getter(screenWidth),
  getScreenHeight: getter(value($ => $(windowSize).height)),
  getScrollBarWidth: getter(value($ => ($(detectedBrowser).browser.firefox ? 0 : Math.max($(innerDimensions).width - $(windowSize).width, 0)))),
  '__DangerousDorvoTypes.getWindowInnerHeight': getter(value($ => $(innerDimensions).height)),
  isSiteBusy: getter(off),

  'Accessibility.prefersReducedMotion': value($ => Boolean($(input('AccessibilityAspect'))?.prefersReducedMotion)),
  'Utils.logger': value($ => $(input('LoggerAspect'))?.logger),
  'Utils.logging.performance.now': calls('now'),
  ...fields('', session, 'viewerSessionId'),
  biVisitorId: value($ => $(session)?.visitorId),
  reportBeatEvent: input('reportBeatEvent'),
  reportBI: calls('reportBI'),
  'CommonConfig.getAll': getter(value($ => $(input('commonConfig')) ?? {})),
  animations: always(null),
  'Animations.animationProperties': off,

  'SiteAspects.windowClickEventAspect': operations({
    registerToDocumentClickEvent: 'registerToDocumentClickEventById', unRegisterToDocumentClickEvent: 'unRegisterToDocumentClickEvent',
  }),
  'SiteAspects.windowFocusEvents': operations({ registerToFocusEvent: 'registerToFocusEvent', unregisterFromFocusEvent: 'unregisterToFocusEvent' }),
  'SiteAspects.windowTouchEvents': operations({
    registerToWindowTouchEvent: 'registerToWindowTouchEvent', unregisterFromWindowTouchEvent: 'unregisterFromWindowTouchEvent',
  }),
  'SiteAspects.windowKeyboardEvent': operations(
    Object.fromEntries(
      ('registerToKeyDown registerToKeyUp registerToEscapeKey registerToArrowLeftKey registerToArrowRightKey registerToKeyDownWithFocus ' +
        'propagateKeyDownSpecificKeyEvent propagateKeyboardEvent unRegisterKeys unRegisterKeyDown unRegisterKeyUp unRegisterAll')
        .split(' ')
        .map(name => [name, name]),
    ),
  ),
  'SiteAspects.windowScrollEvent': operations({ scrollSiteTo: 'scrollSiteTo', registerToScroll: 'registerToScroll', unregisterToScroll: 'unregisterToScroll' }),

  forceBackground: calls('dangerouslyForceBackground'),
  disableForcedBackground: calls('dangerouslyDisableForcedBackground'),
  setCustomClickOccurred: calls('setCustomClickOccurred', true),
  resetCustomClickOccurred: calls('setCustomClickOccurred', false),
  'FeskSite.getCustomClickOccurred': getter(value($ => Boolean($(input('FeskSiteAspect'))?.customClickOccurred))),
  'SiteRoot.siteRootAriaHidden': value($ => Boolean($(siteState)?.siteRootAriaHidden)),
  'SiteRoot.siteRootStyle': value($ => {
    const top = $(quvAdsHeight)
    if ($(isResponsive)) return { top }
    const hidden = $(siteState)?.siteRootHidden ? { height: 0, overflowY: 'hidden' } : {}
    return { width: '100%', minWidth: `${$(siteWidth)}px`, paddingBottom: 0, top, ...hidden }
  }),

  'Layout.registerReLayoutPending': calls('registerReLayoutPendingForComp'),
  'Layout.registerLayoutFunc': nothing,
  'Layout.reLayoutIfPending': nothing,
  'Scrollable.registerToInnerScroll': nothing,
  'Scrollable.unregisterInnerScroll': nothing,
  'Images.onImageUnmount': nothing,
  'Repeater.setDisplayedOnlyCompsTemplateId': calls('setRepeaterToTemplateItem'),
  'Repeater.clearDisplayedOnlyCompsTemplateId': calls('setRepeaterToTemplateItem'),
  'InlinePopup.open': calls('updateOpenedInlinePopupId'),
  'InlinePopup.close': calls('updateOpenedInlinePopupId', null),
  'HtmlPostMessage.registerComponent': calls('setHtmlComponentWindow'),
  'HtmlPostMessage.unRegisterComponent': calls('setHtmlComponentWindow'),
  'Behaviors.handleBehavior': handleBehavior,
  'Modes.activateModeById': activateModeById,
  'Modes.deactivateModeById': deactivateModeById,
  'Modes.switchModesByIds': nothing,
  'Modes.triggerFakeModeChange': nothing,
  'DAL.setCompData': setCompData,
  'DAL.setCompProps': setCompProps,
  'DAL.setCompState': setCompState,
  'DAL.removeCompState': setCompState,
  'RenderRealtimeConfig.previewTooltipCallback': nothing,
  'RenderRealtimeConfig.shouldShowComponentOnTop': off,
  'RenderRealtimeConfig.shouldHideComponent': off,
  'RenderRealtimeConfig.shouldHideTextComponent': off,
  'RenderRealtimeConfig.componentOpacity': always(null),
  passClickEvent: nothing,
}

export const environmentCompProps: ComponentProps = {
  'DocumentClickEvent.registerToDocumentClickEvent': callbacks((site, id) => site.$call('registerToDocumentClickEventById', id)),
  'DocumentClickEvent.unRegisterToDocumentClickEvent': callbacks((site, id) => site.$call('unRegisterToDocumentClickEvent', id)),
}

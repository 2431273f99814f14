// Rare props about the visitor's device and browser.
import { createMobileDeviceAnalyzer } from '../../../helpers/visitor/mobileDeviceAnalyzer'
import { value } from '../../../model-runtime'
import { detectedBrowser, isAndroidOldBrowser, isTouchDevice, windowObject } from '../../input/browser'
import { browserFlags } from '../../input/browserFlags'
import { input } from '../../input/inputModel'
import { isPortrait } from '../../site/screen'
import { isInSSR } from '../../site/site'
import { fields, getter, getters, type SiteProps } from '../rows'

/** Functions of the device analyzer. They give the state at the time of the call. */
const deviceQuestions = value($ => {
  // During server rendering there is no window to ask, so the analyzer has to answer from the
  // request model alone.
  const window = $(isInSSR) ? undefined : $(windowObject)
  // A missing request model becomes an empty object, so the analyzer gets an object in either
  // case.
  const device = createMobileDeviceAnalyzer($(input('requestModel')) ?? {}, window)
  // These keys must match the names listed for `fields` in deviceProps, which picks them out one
  // by one. The functions are taken off the device object, so they can't rely on being called as
  // its methods.
  return {
    isZoomed: device.isZoomed,
    isZoomedIn: device.isZoomedIn,
    mobileZoomByScreen: device.getMobileZoomByScreenProperties,
    cannotHideIframeWithinRoundedCorners: device.cannotHideIframeWithinRoundedCorners,
    getInvertedZoomRatio: device.getInvertedZoomRatio,
  }
})

/**
 * Some rows are plain values and others are functions that return the value, and components depend
 * on which they get: isTouchDevice is the value itself, but isDesktopDevice has to be called.
 * Flags listed under `fields` are handed over as they are, and those under `getters` as functions.
 * Landscape is simply "not portrait", so one of the two is true at any time.
 */
export const deviceProps = {
  'Device.isTouchDevice': isTouchDevice,
  'Device.isDesktopDevice': getter(value($ => !$(isTouchDevice))),
  'mobile.isAndroidOldBrowser': isAndroidOldBrowser,
  ...fields(
    'mobile.',
    deviceQuestions,
    'isZoomed isZoomedIn mobileZoomByScreen cannotHideIframeWithinRoundedCorners getInvertedZoomRatio',
  ),
  'mobile.isPortrait': getter(isPortrait),
  'mobile.isLandscape': getter(value($ => !$(isPortrait))),
  'Browser.browser': value($ => $(detectedBrowser).browser),
  isGoogleBot: value($ => Boolean($(detectedBrowser).os.googleBot)),
  ...fields(
    'BrowserFlags.',
    browserFlags,
    'fixedBackgroundColorBackdrop cssClipPathSupported cssVariablesSupported useDropShadowFilterOnVideo',
    'cssFeatureQueriesSupported',
  ),
  ...getters(
    'BrowserFlags.',
    browserFlags,
    'ios forceOverflowScroll animateTinyMenuIcon positionFixedShouldBeAbsoluteAtPageBottom mixBlendModeSupported',
    'webglCrossOriginSupported webglVideoTextureSupported clipParallaxWithWebkitClipPath',
  ),
  'Accessibility.prefersReducedMotion': value($ => Boolean($(input('AccessibilityAspect'))?.prefersReducedMotion)),
} satisfies SiteProps

// What the visitor's device and browser are, and what they can do.
import { detectBrowser, getBrowserFlags } from '../../helpers/visitor/browser'
import type { MobileDeviceAnalyzer } from '../../helpers/visitor/mobileDeviceAnalyzer'
import { value } from '../../model-runtime'
import { isOpen } from './experiments'
import { input, isMobileView } from './inputModel'

/** The browser window. Nothing where the model runs without a page. */
export const windowObject = value($ => ($(input('getWindowObject')) as (() => Window | undefined) | undefined)?.())

const analyzer = value($ => $(input('mobileDeviceAnalyzer')) as MobileDeviceAnalyzer | undefined)
export const isMobileDevice = value($ => Boolean($(analyzer)?.isMobileDevice()))
export const devicePixelRatio = value($ => $(analyzer)?.getDevicePixelRatio() ?? 1)
export const isAndroidOldBrowser = value($ => Boolean($(analyzer)?.isAndroidOldBrowser()))
export const siteZoomRatio = value($ => $(analyzer)?.getSiteZoomRatio() ?? 1)
export const invertedZoomRatio = value($ => $(analyzer)?.getInvertedZoomRatio() ?? 1)
export const orientationZoomFix = value($ => $(analyzer)?.getOrientationZoomFixRation() ?? 1)
/** The analyzer's own functions: they answer for the moment of the call. */
export const deviceQuestions = value($ => {
  const device = $(analyzer)
  return device && {
    isZoomed: device.isZoomed,
    isZoomedIn: device.isZoomedIn,
    mobileZoomByScreen: device.getMobileZoomByScreenProperties,
    cannotHideIframeWithinRoundedCorners: device.cannotHideIframeWithinRoundedCorners,
    getInvertedZoomRatio: device.getInvertedZoomRatio,
  }
})

const userAgent = input('requestModel/userAgent')
export const detectedBrowser = value($ => detectBrowser($(userAgent)))
export const browserFlags = value($ =>
  getBrowserFlags($(detectedBrowser), {
    sv_tpaMobileViewportFix: $(isOpen, 'sv_tpaMobileViewportFix') ?? false,
    bv_meshForGoogleBots: $(isOpen, 'bv_meshForGoogleBots') ?? false,
  }),
)

export const isTablet = value($ => {
  const { os, browser } = $(detectedBrowser)
  return Boolean($(analyzer)?.isTabletDevice()) || Boolean(os.tablet && !browser.ie)
})
export const isTouchDevice = value($ => $(isTablet) || $(isMobileDevice))
export const isDesktopDevice = value($ => !$(isTouchDevice))

/** Graphics contexts are scarce on phones. */
export const webglContextLimit = value($ => ($(isMobileView) || $(isMobileDevice) ? 6 : 14))

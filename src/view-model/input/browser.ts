// The visitor's device and browser, and what they support.
import { detectBrowser, getBrowserFlags } from '../../helpers/visitor/browser'
import type { MobileDeviceAnalyzer } from '../../helpers/visitor/mobileDeviceAnalyzer'
import { value } from '../../model-runtime'
import { isOpen } from './experiments'
import { input } from './inputModel'

/** The browser window, or `undefined` where the model runs without a page. */
export const windowObject = value($ => ($(input('getWindowObject')) as (() => Window | undefined) | undefined)?.())

export const analyzer = value($ => $(input('mobileDeviceAnalyzer')) as MobileDeviceAnalyzer | undefined)
export const isMobileDevice = value($ => Boolean($(analyzer)?.isMobileDevice()))
export const devicePixelRatio = value($ => $(analyzer)?.getDevicePixelRatio() ?? 1)
export const isAndroidOldBrowser = value($ => Boolean($(analyzer)?.isAndroidOldBrowser()))
export const siteZoomRatio = value($ => $(analyzer)?.getSiteZoomRatio() ?? 1)
export const invertedZoomRatio = value($ => $(analyzer)?.getInvertedZoomRatio() ?? 1)
export const orientationZoomFix = value($ => $(analyzer)?.getOrientationZoomFixRation() ?? 1)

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

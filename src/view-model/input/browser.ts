// The visitor's device and browser, and what they support.

import { detectBrowser, everydayFlags, isKnown } from '../../helpers/visitor/browser'
import type { Device } from '../../helpers/visitor/device'
import { value } from '../../model-runtime'
import { isOpen } from './experiments'
import { input } from './inputModel'

/** The browser window, or `undefined` where the model runs without a page. */
export const windowObject = value($ => ($(input('getWindowObject')) as (() => Window | undefined) | undefined)?.())

/** Tests of the model have no device. */
const device = value($ => $(input('device')) as Device | undefined)
export const isMobileDevice = value($ => Boolean($(device)?.isMobileDevice()))
export const devicePixelRatio = value($ => $(device)?.getDevicePixelRatio() ?? 1)
export const isAndroidOldBrowser = value($ => Boolean($(device)?.isAndroidOldBrowser()))
export const siteZoomRatio = value($ => $(device)?.getSiteZoomRatio() ?? 1)
export const invertedZoomRatio = value($ => $(device)?.getInvertedZoomRatio() ?? 1)
export const orientationZoomFix = value($ => $(device)?.getOrientationZoomFixRation() ?? 1)

const userAgent = input('requestModel/userAgent')
export const detectedBrowser = value($ => detectBrowser($(userAgent)))
/** What everyday pages ask of the browser. `browserFlags.ts` has all flags. */
export const everydayBrowserFlags = value(
  ($): Partial<ReturnType<typeof everydayFlags>> =>
    isKnown($(detectedBrowser)) ? everydayFlags($(detectedBrowser), $(isOpen, 'bv_meshForGoogleBots')) : {},
)

export const isTablet = value($ => {
  const { os, browser } = $(detectedBrowser)
  return Boolean($(device)?.isTabletDevice()) || Boolean(os.tablet && !browser.ie)
})
export const isTouchDevice = value($ => $(isTablet) || $(isMobileDevice))

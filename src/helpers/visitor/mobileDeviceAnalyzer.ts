// Answers all questions about the device, also those that few components and only external packages have.
import { createDevice } from './device'
import type { DeviceRequest, DeviceWindow, SizeOf } from './deviceKind'

/**
 * Zoom factors are results of divisions, so two that differ by less than this count as equal.
 */
const SAME_ZOOM = 0.0001
const SITE_WIDTH = 320

/**
 * Adds further answers to those of createDevice. The window is absent on the server, so each
 * method that reads it here has a fallback.
 */
export function createMobileDeviceAnalyzer(request: DeviceRequest, window?: DeviceWindow, sizeOf?: SizeOf) {
  const device = createDevice(request, window, sizeOf)
  const { isPortrait, isPortraitByScreenSize, isMobileDevice, getZoom, getInitZoom } = device
  const agent = (request.userAgent ?? '').toLowerCase()

  // Packs the version into one number that can be compared: 537.36 becomes 537 * 10000 + 36 * 100
  // = 5373600. Missing parts count as 0, and an agent without WebKit gives undefined.
  const webkitVersion = (): number | undefined => {
    const found = /applewebkit\/([\d.]+)/.exec(agent)?.[1]
    const [major = 0, minor = 0, patch = 0] = found?.split('.').map(Number) ?? []
    return found === undefined ? undefined : major * 10_000 + minor * 100 + patch
  }

  return {
    ...device,
    isLandscape: () => !isPortrait(),
    isAppleMobileDevice: () => /iphone|ipod|ipad|macintosh/.test(agent),
    // Infinity makes an agent without a WebKit version fail the comparison, so it counts as able.
    cannotHideIframeWithinRoundedCorners: () => (webkitVersion() ?? Infinity) < 5_370_000,
    getScreenDimensions: () => {
      const { width = 0, availWidth = 0, height = 0, availHeight = 0 } = window?.screen ?? {}
      return { width, availWidth, height, availHeight }
    },
    getWindowScreenWidth: () => window?.screen.width ?? 0,
    getWindowInnerWidth: () => window?.innerWidth ?? 0,
    // True for zooming in and out alike, while isZoomedIn needs a zoom above the initial one.
    isZoomed: () => Math.abs(getZoom() - getInitZoom()) >= SAME_ZOOM,
    isZoomedIn: () => getZoom() > getInitZoom() + SAME_ZOOM,
    getZoomRatioForNonOptimizedSites: () => (window ? window.innerWidth / SITE_WIDTH : 1),
    // The short side of the screen divided by the long one, for phones whose screen is wider than
    // high: 800 by 480 gives 0.6. Everything else gets 1.
    getMobileZoomByScreenProperties: () => {
      if (!window || !isMobileDevice() || isPortraitByScreenSize()) return 1
      const { width, height } = window.screen
      return Math.min(width, height) / Math.max(width, height)
    },
    isWindowUnavailable: () => !window,
  }
}

/** Whether the device is a tablet that pretends to be a desktop computer. */
export const isIpadIOS13 = (window: Window & { MSStream?: unknown }): boolean =>
  window.navigator.platform === 'MacIntel' && window.navigator.maxTouchPoints > 1 && !window.MSStream
/**
 * An iPad that presents itself as a Mac is known by its touch points, without a look at the
 * version. Otherwise the user agent must name it, as in 'iPhone; CPU iPhone OS 13_2'.
 */
export const isIOS13Device = (window: Window): boolean =>
  isIpadIOS13(window) || /iP(hone|od|ad).*OS 13/.test(window.navigator.userAgent)

// Answers all questions of the viewer about the device: its kind, the zoom of the page, and the limits of old browsers.
import { createDeviceKind, type DeviceRequest, type DeviceWindow, type SizeOf } from './deviceKind'

const SAME_ZOOM = 0.0001
const SITE_WIDTH = 320

export type MobileDeviceAnalyzer = ReturnType<typeof createMobileDeviceAnalyzer>

export function createMobileDeviceAnalyzer(request: DeviceRequest, window?: DeviceWindow, sizeOf?: SizeOf) {
  const kind = createDeviceKind(request, window, sizeOf)
  const { isPortrait, isPortraitByScreenSize, isMobileDevice, isMSMobileDevice, getScreenWidth } = kind
  const agent = (request.userAgent ?? '').toLowerCase()

  const isAndroidMobileDevice = (): boolean => agent.includes('android')
  const isNewChromeOnAndroid = (): boolean => {
    const version = /chrome ?\/ ?(\d+)/.exec(agent)?.[1]
    return isAndroidMobileDevice() && Number(version) >= 29
  }
  const webkitVersion = (): number | undefined => {
    const found = /applewebkit\/([\d.]+)/.exec(agent)?.[1]
    const [major = 0, minor = 0, patch = 0] = found?.split('.').map(Number) ?? []
    return found === undefined ? undefined : major * 10_000 + minor * 100 + patch
  }

  const getZoom = (): number => (window ? getScreenWidth() / window.innerWidth : 1)
  const getInitZoom = (): number => (window ? getScreenWidth() / window.document.documentElement.clientWidth : 1)

  return {
    ...kind,
    isLandscape: () => !isPortrait(),
    isAppleMobileDevice: () => /iphone|ipod|ipad|macintosh/.test(agent),
    isAndroidMobileDevice,
    isNewChromeOnAndroid,
    isAndroidOldBrowser: () => isAndroidMobileDevice() && !isNewChromeOnAndroid() && !agent.includes('opr'),
    cannotHideIframeWithinRoundedCorners: () => (webkitVersion() ?? Infinity) < 5_370_000,
    getScreenDimensions: () => {
      const { width = 0, availWidth = 0, height = 0, availHeight = 0 } = window?.screen ?? {}
      return { width, availWidth, height, availHeight }
    },
    getWindowScreenWidth: () => window?.screen.width ?? 0,
    getWindowInnerWidth: () => window?.innerWidth ?? 0,
    getDevicePixelRatio: () => {
      if (!window || !isMSMobileDevice()) return window?.devicePixelRatio
      const { screen, document } = window
      return Math.round(screen.availWidth / (screen.width || document.documentElement.clientWidth))
    },
    getInitZoom,
    getZoom,
    isZoomed: () => Math.abs(getZoom() - getInitZoom()) >= SAME_ZOOM,
    isZoomedIn: () => getZoom() > getInitZoom() + SAME_ZOOM,
    getInvertedZoomRatio: () => 1 / getZoom(),
    getOrientationZoomFixRation: () => getInitZoom() / getZoom(),
    getSiteZoomRatio: () => (window ? SITE_WIDTH / getScreenWidth() : 1),
    getZoomRatioForNonOptimizedSites: () => (window ? window.innerWidth / SITE_WIDTH : 1),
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
export const isIOS13Device = (window: Window): boolean =>
  isIpadIOS13(window) || /iP(hone|od|ad).*OS 13/.test(window.navigator.userAgent)

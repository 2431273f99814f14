// Phone, tablet or desktop; which way it is held, and how far the page is zoomed. Each operation works without its object.
import { knownSize } from './knownDevices'

/**
 * Upper bound for the short side of a phone, so 599 passes and 600 does not. The tablet test takes
 * the same number as the lowest long side it accepts.
 */
const PHONE_LIMIT = 600
const TABLET_LIMIT = 1280
/**
 * Both zooms are quotients, so they are compared with a tolerance and not for equality.
 */
const SAME_ZOOM = 0.0001
const SITE_WIDTH = 320

interface Request {
  userAgent?: string | undefined
  deviceType?: string | undefined
}
type DeviceWindow = Window & {
  isStreaming?: boolean
  rendererModel?: { previewMode?: boolean }
  DocumentTouch?: new () => unknown
}

export type MobileDeviceAnalyzer = ReturnType<typeof createMobileDeviceAnalyzer>

/** Server and browser must agree on the first page: when the server rendered it, the device type that it saw decides. */
export function createMobileDeviceAnalyzer({ userAgent = '', deviceType = '' }: Request, window?: DeviceWindow) {
  const agent = userAgent.toLowerCase()
  const type = deviceType.toLowerCase()
  // The lookup gets the agent in its given case; the tests below use the lower-cased copy.
  const known = knownSize(userAgent)
  const isSSSR = (): boolean => Boolean(window?.isStreaming)
  // While this holds, the phone and tablet tests answer from the device type alone and measure
  // nothing, which keeps the browser's first answer equal to the server's.
  const isDecidedByServer = (): boolean => !window || isSSSR()

  const isTopWindow = (() => {
    try {
      return window !== undefined && window.self === window.top
    } catch {
      return false
    }
  })()

  const isMSMobileDevice = (): boolean => agent.includes('iemobile')
  const isAndroidMobileDevice = (): boolean => agent.includes('android')
  // Without a window the answer is portrait. A square window counts as landscape, because the
  // height must be greater.
  const isPortraitByScreenSize = (): boolean => !window || window.innerHeight > window.innerWidth
  const isPortrait = (): boolean => {
    // Inside a frame the orientation of the screen says nothing about the shape of the frame, so
    // the inner size decides there. It also decides where the browser offers no orientation
    // object.
    const orientation = isTopWindow ? window?.screen.orientation : undefined
    if (!window || !orientation) return isPortraitByScreenSize()
    return orientation.type ? orientation.type.startsWith('portrait') : [0, 180].includes(orientation.angle)
  }

  const size = (): { width: number; height: number } | undefined => {
    // No size turns into NaN in the two getters below. Comparisons with NaN are false, so in the
    // browser an empty agent is neither phone nor tablet, and isZoomed is false too.
    if (!window || !userAgent) return undefined
    const { screen, document } = window
    if (isMSMobileDevice()) {
      const { clientWidth, clientHeight } = document.documentElement
      return { width: screen.width || clientWidth, height: screen.height || clientHeight }
    }
    if (known) return known
    // Some browsers keep width and height fixed when the device turns. Sorting the sides first
    // makes the result follow isPortrait: a 390 by 844 screen held sideways gives width 844 and
    // height 390.
    const [short, long] = [Math.min(screen.width, screen.height), Math.max(screen.width, screen.height)]
    return isPortrait() ? { width: short, height: long } : { width: long, height: short }
  }
  const getScreenWidth = (): number => size()?.width ?? NaN
  const getScreenHeight = (): number => size()?.height ?? NaN

  const isTouchScreen = (): boolean => {
    if (!window) return ['smartphone', 'tablet'].includes(type)
    const { DocumentTouch, document } = window
    return 'ontouchstart' in window || (DocumentTouch !== undefined && document instanceof DocumentTouch)
  }
  const isWindowsTablet = (): boolean => (window?.navigator.userAgent ?? '').toLowerCase().includes('windows')
  const isMobileDevice = (): boolean => {
    if (isDecidedByServer()) return type === 'smartphone'
    // Picks the short side in either position: 390 by 844 is tested with 390 both upright and
    // sideways.
    return (isPortrait() ? getScreenWidth() : getScreenHeight()) < PHONE_LIMIT && (isTouchScreen() || isMSMobileDevice())
  }
  const isTabletDevice = (): boolean => {
    if (isDecidedByServer()) return type === 'tablet'
    const long = isPortrait() ? getScreenHeight() : getScreenWidth()
    const isTabletSize = long >= PHONE_LIMIT && long <= TABLET_LIMIT
    // The phone test must come in here, since a phone of 390 by 844 has a long side within the
    // tablet range. The window is certain to exist, because the server branch has returned without
    // one.
    return isTabletSize && !isMobileDevice() && !window!.rendererModel?.previewMode && isTouchScreen() && !isWindowsTablet()
  }

  const isNewChromeOnAndroid = (): boolean => {
    // With no Chrome in the agent the version is undefined, its number is NaN, and the comparison
    // gives false.
    const version = /chrome ?\/ ?(\d+)/.exec(agent)?.[1]
    return isAndroidMobileDevice() && Number(version) >= 29
  }
  // Folds up to three parts into one comparable number: 537.36 becomes 5,373,600 and 536.26.17
  // becomes 5,362,617. Missing parts count as 0.
  const webkitVersion = (): number | undefined => {
    const found = /applewebkit\/([\d.]+)/.exec(agent)?.[1]
    const [major = 0, minor = 0, patch = 0] = found?.split('.').map(Number) ?? []
    return found === undefined ? undefined : major * 10_000 + minor * 100 + patch
  }

  // A screen 390 wide that shows 195 units of the page gives 2. getInitZoom divides by the layout
  // width instead, which pinching leaves alone, so the two differ once the user zooms.
  const getZoom = (): number => (window ? getScreenWidth() / window.innerWidth : 1)
  const getInitZoom = (): number => (window ? getScreenWidth() / window.document.documentElement.clientWidth : 1)

  return {
    isMobileDevice,
    isTabletDevice,
    isTouchScreen,
    isPortrait,
    isLandscape: () => !isPortrait(),
    isPortraitByScreenSize,
    isAppleMobileDevice: () => /iphone|ipod|ipad|macintosh/.test(agent),
    isMSMobileDevice,
    isAndroidMobileDevice,
    isWindowsTablet,
    isNewChromeOnAndroid,
    isAndroidOldBrowser: () => isAndroidMobileDevice() && !isNewChromeOnAndroid() && !agent.includes('opr'),
    // True below WebKit 537. An agent without a WebKit version counts as infinitely new and gives
    // false.
    cannotHideIframeWithinRoundedCorners: () => (webkitVersion() ?? Infinity) < 5_370_000,
    getScreenWidth,
    getScreenHeight,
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
    // The screen width cancels out, which leaves inner width divided by layout width: 0.4 at the
    // start and 0.8 now give 0.5.
    getOrientationZoomFixRation: () => getInitZoom() / getZoom(),
    getSiteZoomRatio: () => (window ? SITE_WIDTH / getScreenWidth() : 1),
    getZoomRatioForNonOptimizedSites: () => (window ? window.innerWidth / SITE_WIDTH : 1),
    getMobileZoomByScreenProperties: () => {
      // Anything but a phone in landscape keeps 1. A 390 by 844 phone held sideways gives about
      // 0.46.
      if (!window || !isMobileDevice() || isPortraitByScreenSize()) return 1
      const { width, height } = window.screen
      return Math.min(width, height) / Math.max(width, height)
    },
    isWindowUnavailable: () => !window,
    isTopWindow: () => isTopWindow,
    isSSSR,
  }
}

/** Tablets that say they are a desktop computer. */
export const isIpadIOS13 = (window: Window & { MSStream?: unknown }): boolean =>
  window.navigator.platform === 'MacIntel' && window.navigator.maxTouchPoints > 1 && !window.MSStream
export const isIOS13Device = (window: Window): boolean =>
  isIpadIOS13(window) || /iP(hone|od|ad).*OS 13/.test(window.navigator.userAgent)

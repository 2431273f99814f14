// Tells phones, tablets and desktops apart, and how the device is held. The functions don't use `this`, so they can be
// passed alone.
import type { knownSize } from './knownDevices'

const PHONE_LIMIT = 600
const TABLET_LIMIT = 1280

export interface DeviceRequest {
  userAgent?: string | undefined
  deviceType?: string | undefined
}
export type DeviceWindow = Window & {
  isStreaming?: boolean
  rendererModel?: { previewMode?: boolean }
  DocumentTouch?: new () => unknown
}

export type DeviceKind = ReturnType<typeof createDeviceKind>

/**
 * Returns the real size of old phones that report a wrong one. Our code doesn't run on them, so only external
 * packages pass this function.
 */
export type SizeOf = typeof knownSize

/**
 * If the server rendered the page, the device type that the server saw decides: the first render in the browser must
 * give the same result.
 */
export function createDeviceKind(
  { userAgent = '', deviceType = '' }: DeviceRequest,
  window?: DeviceWindow,
  sizeOf?: SizeOf,
) {
  const agent = userAgent.toLowerCase()
  const type = deviceType.toLowerCase()
  const known = sizeOf?.(userAgent)
  const isSSSR = (): boolean => Boolean(window?.isStreaming)
  const isDecidedByServer = (): boolean => !window || isSSSR()

  const isTopWindow = (() => {
    try {
      return window !== undefined && window.self === window.top
    } catch {
      return false
    }
  })()

  const isMSMobileDevice = (): boolean => agent.includes('iemobile')
  const isPortraitByScreenSize = (): boolean => !window || window.innerHeight > window.innerWidth
  const isPortrait = (): boolean => {
    const orientation = isTopWindow ? window?.screen.orientation : undefined
    if (!window || !orientation) return isPortraitByScreenSize()
    return orientation.type ? orientation.type.startsWith('portrait') : [0, 180].includes(orientation.angle)
  }

  const size = (): { width: number; height: number } | undefined => {
    if (!window || !userAgent) return undefined
    const { screen, document } = window
    if (isMSMobileDevice()) {
      const { clientWidth, clientHeight } = document.documentElement
      return { width: screen.width || clientWidth, height: screen.height || clientHeight }
    }
    if (known) return known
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
    return (
      (isPortrait() ? getScreenWidth() : getScreenHeight()) < PHONE_LIMIT && (isTouchScreen() || isMSMobileDevice())
    )
  }
  const isTabletDevice = (): boolean => {
    if (isDecidedByServer()) return type === 'tablet'
    const long = isPortrait() ? getScreenHeight() : getScreenWidth()
    const isTabletSize = long >= PHONE_LIMIT && long <= TABLET_LIMIT
    return (
      isTabletSize && !isMobileDevice() && !window!.rendererModel?.previewMode && isTouchScreen() && !isWindowsTablet()
    )
  }

  return {
    isMobileDevice,
    isTabletDevice,
    isTouchScreen,
    isPortrait,
    isPortraitByScreenSize,
    isMSMobileDevice,
    isWindowsTablet,
    getScreenWidth,
    getScreenHeight,
    isTopWindow: () => isTopWindow,
    isSSSR,
  }
}

// What every page asks about the device: its kind, the zoom of the page, and the limits of old browsers.
import { createDeviceKind, type DeviceRequest, type DeviceWindow, type SizeOf } from './deviceKind'

const SITE_WIDTH = 320

export type Device = ReturnType<typeof createDevice>

export function createDevice(request: DeviceRequest, window?: DeviceWindow, sizeOf?: SizeOf) {
  const kind = createDeviceKind(request, window, sizeOf)
  const { isMSMobileDevice, getScreenWidth } = kind
  const agent = (request.userAgent ?? '').toLowerCase()

  const isAndroidMobileDevice = (): boolean => agent.includes('android')
  // Without a Chrome version in the text, `Number(undefined)` is NaN, and the comparison is false.
  const isNewChromeOnAndroid = (): boolean => {
    const version = /chrome ?\/ ?(\d+)/.exec(agent)?.[1]
    return isAndroidMobileDevice() && Number(version) >= 29
  }
  // A screen width of 400 over a window of 200 gives a zoom of 2. Without a user agent the screen
  // width is NaN, and so is the zoom.
  const getZoom = (): number => (window ? getScreenWidth() / window.innerWidth : 1)
  const getInitZoom = (): number => (window ? getScreenWidth() / window.document.documentElement.clientWidth : 1)

  return {
    ...kind,
    isAndroidMobileDevice,
    isNewChromeOnAndroid,
    isAndroidOldBrowser: () => isAndroidMobileDevice() && !isNewChromeOnAndroid() && !agent.includes('opr'),
    // Rounds to a whole number for these phones: 720 over 480 is 1.5 and gives 2. A screen width
    // of 0 is replaced by the document's.
    getDevicePixelRatio: () => {
      if (!window || !isMSMobileDevice()) return window?.devicePixelRatio
      const { screen, document } = window
      return Math.round(screen.availWidth / (screen.width || document.documentElement.clientWidth))
    },
    getInitZoom,
    getZoom,
    getInvertedZoomRatio: () => 1 / getZoom(),
    // The screen width cancels out, which leaves the window's inner width divided by the
    // document's client width.
    getOrientationZoomFixRation: () => getInitZoom() / getZoom(),
    getSiteZoomRatio: () => (window ? SITE_WIDTH / getScreenWidth() : 1),
  }
}

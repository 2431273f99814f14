// Checks which devices count as phones and tablets.
import { expect, test } from 'vitest'
import { knownSize } from './knownDevices'
import { createMobileDeviceAnalyzer } from './mobileDeviceAnalyzer'

/**
 * A made-up device. Width and height are those of the screen held upright, also when isHeldUpright
 * is false.
 */
interface Device {
  width: number
  height: number
  isHeldUpright?: boolean
  isTouch?: boolean
  userAgent?: string
  more?: object
}

/**
 * Turning the device swaps the inner sizes of the window but not those of the screen. Without
 * touch, the key ontouchstart is absent, not just null. The fields in `more` are spread last, so
 * they can replace the ones above.
 */
function analyzerOf({ width, height, isHeldUpright = true, isTouch = true, userAgent = 'a browser', more }: Device) {
  const window = {
    innerWidth: isHeldUpright ? width : height,
    innerHeight: isHeldUpright ? height : width,
    screen: { width, height, orientation: { type: isHeldUpright ? 'portrait-primary' : 'landscape-primary' } },
    navigator: { userAgent },
    document: { documentElement: { clientWidth: width } },
    ...(isTouch && { ontouchstart: null }),
    ...more,
  }
  // Both self and top point back to the window itself, as in a page that isn't inside a frame.
  const top = Object.assign(window, { self: window, top: window })
  return createMobileDeviceAnalyzer({ userAgent, deviceType: 'Smartphone' }, top as never, knownSize)
}

// The request says 'Smartphone' in each row, so the rows that expect a tablet or desktop show that
// the window outweighs it. The last row is the opposite: with isStreaming set, a screen of 1920 by
// 1080 still counts as a phone. The phone with the wrong size reports the same 800 by 1280 as the
// largest tablet, and only knownSize, which finds 480 by 800 for GT-I9100, makes it a phone.
test.each<[string, Device, 'phone' | 'tablet' | 'desktop']>([
  ['a phone in landscape format', { width: 480, height: 800, isHeldUpright: false }, 'phone'],
  ['the largest tablet', { width: 800, height: 1280 }, 'tablet'],
  ['one pixel more than the largest tablet', { width: 800, height: 1281 }, 'desktop'],
  ['a tablet in the preview', { width: 800, height: 1280, more: { rendererModel: { previewMode: true } } }, 'desktop'],
  ['a Windows tablet', { width: 800, height: 1280, userAgent: 'Windows NT' }, 'desktop'],
  ['a small window without touch', { width: 480, height: 800, isTouch: false }, 'desktop'],
  [
    'a phone that reports a wrong screen size',
    { width: 800, height: 1280, userAgent: 'Android; GT-I9100 Build' },
    'phone',
  ],
  ['a page that the server rendered for a phone', { width: 1920, height: 1080, more: { isStreaming: true } }, 'phone'],
])('%s', (_, device, expected) => {
  const { isMobileDevice, isTabletDevice } = analyzerOf(device)
  expect(isMobileDevice() ? 'phone' : isTabletDevice() ? 'tablet' : 'desktop').toBe(expected)
})

// Without a window there is nothing to measure: the zoom is 1, and the screen width is NaN rather
// than 0.
test('on the server, the request decides', () => {
  const { isMobileDevice, isTabletDevice, getZoom, isZoomed, getScreenWidth } = createMobileDeviceAnalyzer({
    deviceType: 'Smartphone',
  })
  expect([isMobileDevice(), isTabletDevice(), getZoom(), isZoomed(), getScreenWidth()]).toEqual([
    true,
    false,
    1,
    false,
    NaN,
  ])
})

// The first agent has WebKit 536.26, which is below the limit of 537, and the second has 537.36,
// which is above it. The third names no WebKit version and so counts as new.
test.each([
  ['Android Chrome/28.0 AppleWebKit/536.26', true, true],
  ['Android Chrome/30.0 AppleWebKit/537.36', false, false],
  ['Android OPR/20', false, false],
])('%s: old browser %s, iframes without rounded corners %s', (userAgent, isOld, isSquare) => {
  const analyzer = createMobileDeviceAnalyzer({ userAgent })
  expect([analyzer.isAndroidOldBrowser(), analyzer.cannotHideIframeWithinRoundedCorners()]).toEqual([isOld, isSquare])
})

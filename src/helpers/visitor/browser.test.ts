// Checks what we know about a browser from its user agent.
import { expect, test } from 'vitest'
import { detectBrowser, meetsVersion } from './browser'
import { getBrowserFlags } from './browserFlags'

/**
 * The device and version stand where the patterns for systems look, with "_" in the version as in
 * "12_1", which `detectBrowser` turns into "12.1". The default browser text says version 10.0 for
 * any system, which doesn't disturb the grid flag, because on iOS the system's version decides it.
 */
const iOS = (device: string, version: string, browser = 'Version/10.0 Mobile/14C92 Safari/602.1') =>
  `Mozilla/5.0 (${device}; CPU OS ${version} like Mac OS X) AppleWebKit/602.3.12 (KHTML, like Gecko) ${browser}`
/**
 * The text ends in "Safari" for each browser, but the pattern for Safari also wants "Version/", so
 * these texts don't count as Safari.
 */
const desktop = (browser: string) =>
  `Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) ${browser} Safari/537.36`

// Each row names just the flags that matter to it. The iPad that calls itself a Mac gets Safari
// 10.15.7 from its system, and 15 against the 1 of "10.1" is enough for grids. The old iPhone has
// 10.2, which is below 10.3.
test.each([
  [
    'Chrome on a desktop',
    desktop('Chrome/80.0.1'),
    {
      fixedSiteBackground: true,
      cssGridSupported: true,
      webpImageSupported: true,
      animateRevealScrubAction: false,
      ios: false,
    },
  ],
  [
    'the new Edge counts as Chrome',
    desktop('Chrome/120.0.0.0 Edg/120.0'),
    { mixBlendModeSupported: true, webpImageSupported: true },
  ],
  [
    'the old Edge',
    desktop('Chrome/64.0 Edge/17.17134'),
    { mixBlendModeSupported: false, animateParallaxScrubAction: true },
  ],
  [
    'an iPad with Safari',
    iOS('iPad', '12_1'),
    { fixedSiteBackground: true, highlightAnchorsInMenu: true, cssGridSupported: true },
  ],
  [
    'an iPad with Chrome',
    iOS('iPad', '12_1', 'CriOS/80.0 Mobile/15E148 Safari/604.1'),
    { highlightAnchorsInMenu: false },
  ],
  [
    'an application on an iPhone, or a page on its home screen',
    iOS('iPhone', '17_5', 'Mobile/15E148 [FBAN/FBIOS;FBAV/465.0]'),
    { cssGridSupported: true, cssFiltersSupported: true, clipParallaxWithWebkitClipPath: true },
  ],
  [
    'an application on an iPad that calls itself a Mac',
    'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 (KHTML, like Gecko)',
    { cssGridSupported: true, fixedSiteBackground: true },
  ],
  [
    'a television set',
    'Mozilla/5.0 (SMART-TV; LINUX; Tizen 9.0) AppleWebKit/537.36 (KHTML, like Gecko) 120.0.6099.5/9.0 TV Safari/537.36',
    { cssGridSupported: true, webpImageSupported: true },
  ],
  ['an old iPhone without CSS grids', iOS('iPhone', '10_2'), { cssGridSupported: false, forceOverflowScroll: true }],
])('%s', (_, userAgent, expected) => {
  expect(getBrowserFlags(detectBrowser(userAgent))).toMatchObject(expected)
})
// "Mobile" anywhere in the text rules out the tablet pattern. The phone pattern then takes the
// first "Android", which gives version 14. The second one is followed by a bracket and would give
// no version.
test('an application that names Android once more is still on a phone', () => {
  const browser = 'Version/4.0 Chrome/125.0.0.0 Mobile Safari/537.36 Instagram 334.0 Android (34/14; 480dpi)'
  const { os } = detectBrowser(`Mozilla/5.0 (Linux; Android 14; SM-S911B; wv) AppleWebKit/537.36 ${browser}`)
  expect(os).toEqual({ android: true, phone: true, version: '14' })
})
// Each of the 250,000 "iPad" could start a search for an "OS" that never comes, so the work would
// grow with the square of the length. `firstOf` therefore searches only the first 1000 characters.
test('a text of any length takes no time', () => expect(detectBrowser('iPad'.repeat(250_000)).os).toEqual({}))
test('an unknown browser has no flags', () => expect(getBrowserFlags(detectBrowser('curl/8'))).toEqual({}))

// The first part that differs decides. "10.0.1" against "10.1" gives 0, -1 and 1, so the -1 makes
// it too old. "10" against "10.3" compares one part, finds no difference and passes.
test.each([
  ['10.0.1', '10.1', false],
  ['10', '10.3', true],
  ['10.1', '10.1', true],
  ['11', '10.3', true],
  [undefined, '10', false],
])('%s against %s: %s', (version, wanted, expected) => {
  expect(meetsVersion(version, wanted)).toBe(expected)
})

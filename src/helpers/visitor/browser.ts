// Detects the visitor's browser from its user agent text, and what every page asks of it. `browserFlags.ts` has all else.
export interface DetectedBrowser {
  os: Partial<Record<System, true>> & { version?: string }
  browser: Partial<Record<'chrome' | 'firefox' | 'safari' | 'ie' | 'edge', true>> & { version?: string }
}
type System = 'ios' | 'ipad' | 'iphone' | 'android' | 'mac' | 'windows' | 'tablet' | 'phone' | 'googleBot'

const systems: [RegExp, DetectedBrowser['os']][] = [
  [/iPad.*?OS ([\d_]+)/, { ios: true, ipad: true, tablet: true }],
  [/iP(?:hone|od).*?OS ([\d_]+)/, { ios: true, iphone: true, phone: true }],
  // Applications may name the system once more behind the browser's text, so all of it is searched.
  [/^(?!.*Mobile).*?Android ?([\d.]*)/, { android: true, tablet: true }],
  [/Android ?([\d.]*)/, { android: true, phone: true }],
  [/Mac OS X ([\d_.]+)/, { mac: true }],
  [/Windows NT ([\d.]+)/, { windows: true }],
]
// The order matters: browsers also name those further down in their text. Edge on Chromium counts as Chrome.
const browsers: [RegExp, DetectedBrowser['browser']][] = [
  [/(?:MSIE |Trident.*rv:)([\d.]+)/, { ie: true }],
  [/Edge\/([\d.]+)/, { edge: true }],
  [/(?:Firefox|FxiOS)\/([\d.]+)/, { firefox: true }],
  // Some television sets write only its version.
  [/(?:(?:Chrome|CriOS|Chromium)\/|Gecko\) )([\d.]+)/, { chrome: true }],
  [/Version\/([\d.]+).*Safari/, { safari: true }],
  // Pages on Apple's home screen and within applications don't name their browser, which is as old as the system.
  [/OS (?:X )?([\d_.]+).*AppleWebKit/, { safari: true }],
]

function firstOf<T extends object>(table: readonly [RegExp, T][], userAgent: string): T & { version?: string } {
  for (const [pattern, flags] of table) {
    // Anybody may send a server as much as he likes, and the patterns would take long for it.
    const found = pattern.exec(userAgent.slice(0, 1000))
    if (found) return { ...flags, ...(found[1] && { version: found[1].replaceAll('_', '.') }) }
  }
  return {} as T
}

export const detectBrowser = (userAgent = ''): DetectedBrowser => ({
  os: { ...firstOf(systems, userAgent), ...(/Googlebot/i.test(userAgent) && { googleBot: true as const }) },
  browser: firstOf(browsers, userAgent),
})

export const majorVersion = (version: string | undefined): number => Number.parseInt(version ?? '', 10) || 0

/** Whether a version is at least the wanted one. Only the parts that it has are compared: "10" also meets "10.3". */
export function meetsVersion(version: string | undefined, wanted: string): boolean {
  if (!version) return false
  const wants = wanted.split('.')
  const differences = version.split('.').map((part, index) => Number(part) - Number(wants[index] ?? 0))
  return (differences.find(Boolean) ?? 0) >= 0
}

/** Whether the browser is one that we know. The flags of others are all off. */
export const isKnown = ({ browser }: DetectedBrowser): boolean => Object.keys(browser).length > 0

/** Unknown systems, such as Linux, count as desktops. `hasGridsForBots` is for the first robot that knew grids. */
export function everydayFlags({ os, browser }: DetectedBrowser, hasGridsForBots = false) {
  const { chrome = false, safari = false, ie = false, edge = false } = browser
  const { ipad = false, iphone = false, tablet = false, phone = false } = os
  const isMicrosoft = ie || edge
  return {
    highlightAnchorsInMenu: !(ipad && chrome),
    fixedSiteBackground: (!tablet && !phone) || (ipad && safari) || (isMicrosoft && tablet),
    cssGridSupported: isCssGridSupported({ os, browser }, hasGridsForBots),
    cssFiltersSupported: !isMicrosoft,
    fixOverflowScrollEdges: iphone || safari,
  }
}

const firstWithGrid = { chrome: '57', firefox: '52', ie: '10', safari: '10.1' } as const

function isCssGridSupported({ os, browser }: DetectedBrowser, hasGridsForBots: boolean): boolean {
  if (hasGridsForBots && os.googleBot && browser.chrome && majorVersion(browser.version) === 41) return true
  if (os.ios) return meetsVersion(os.version, '10.3')
  const known = (Object.keys(firstWithGrid) as (keyof typeof firstWithGrid)[]).find(name => browser[name])
  return !known || meetsVersion(browser.version, firstWithGrid[known])
}

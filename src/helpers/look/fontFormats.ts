// Finds out which format of font files a browser reads, and the style sheet with fonts in that format.
import { type DetectedBrowser, meetsVersion } from '../visitor/browser'

/** The first versions that read each format. The best format comes first. */
const formats = ['woff2', 'woff', 'ttf', 'svg'] as const
type Format = (typeof formats)[number]
type FirstVersions = Partial<Record<Format, string>>
const support: { browser: 'chrome' | 'safari'; system: 'android' | 'mac' | 'iphone'; first: FirstVersions }[] = [
  { browser: 'chrome', system: 'android', first: { woff2: '66', woff: '66', ttf: '66' } },
  { browser: 'chrome', system: 'mac', first: { woff2: '36', woff: '5', ttf: '4' } },
  { browser: 'safari', system: 'iphone', first: { woff2: '10.2', woff: '5.1', ttf: '4.3', svg: '3.2' } },
  { browser: 'safari', system: 'mac', first: { woff2: '12', woff: '5.1', ttf: '3.1', svg: '3.2' } },
]

/** The best format for a browser. `null` means that we don't know the browser, `undefined` that it is too old. */
export function getBrowserFontSupport(
  browser: DetectedBrowser['browser'],
  os: DetectedBrowser['os'],
): Format | null | undefined {
  const row = support.find(({ browser: name, system }) => browser[name] && os[system])
  return row ? formats.find(format => row.first[format] && meetsVersion(browser.version, row.first[format])) : null
}

/** The style sheet for each format. Other browsers use "languages", which has all formats. */
export const languageSheets: Readonly<Record<string, string>> = {
  woff2: 'languages-woff2',
  woff: 'languages-woff',
  ttf: 'languages-truetype',
}

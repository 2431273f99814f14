// Fonts as packages from outside ask for them. Our own code takes the functions of `fonts.ts`.
import { joinURL } from './address'
import { meetsVersion, type DetectedBrowser } from './browser'
import { getColor } from './colors'
import { fontsMetaData, type FontMetadata } from './fontList'
import * as fonts from './fonts'
import { own } from './records'
import { settings } from './settings'
import { themeFontsCss } from './themeCss'

interface Topology {
  scriptsDomainUrl?: string
  publicStaticsUrl?: string
}
interface FontSite {
  getFontsMap(): readonly string[]
  getDataByQuery(query: string, pageId: string, map: string): { usedFonts?: readonly string[] } | undefined
}

const storedSheets = ({ scriptsDomainUrl }: Topology, documentType: string): string[] =>
  Object.values(fonts.storedFontSheets(scriptsDomainUrl, documentType))
const getMetadata = (families: readonly string[]): FontMetadata[] =>
  families.flatMap(family => own(fontsMetaData, family) ?? [])

/** The theme's families, then those of the texts. */
const getPageUsedFontsList = (site: FontSite): string[] => {
  const { usedFonts = [] } = site.getDataByQuery('masterPage', 'masterPage', 'document_data') ?? {}
  return [...new Set([...site.getFontsMap().map(fonts.getFontFamily), ...usedFonts])]
}

function getGoogleFontsUrl(records: readonly FontMetadata[], subsets: readonly string[] = []): string | undefined {
  const families = records.map(({ cdnName }) => (cdnName ? `${cdnName}:n,b,i,bi|` : '')).join('')
  if (!families) return undefined
  return `${settings.fontService}?family=${families}${subsets.length ? `&subset=${subsets.join(',')}` : ''}`
}

/** The first versions that read each format. The best format comes first. */
const formats = ['woff2', 'woff', 'ttf', 'svg'] as const
type Format = (typeof formats)[number]
type FirstVersions = Partial<Record<Format, string>>
const support: { browser: 'chrome' | 'safari'; system: 'android' | 'mac' | 'iphone'; first: FirstVersions }[] = [
  { browser: 'chrome', system: 'android', first: { woff2: '66', woff: '66', ttf: '66' } },
  { browser: 'chrome', system: 'mac', first: { woff2: '36', woff: '5', ttf: '4' } },
  { browser: 'safari', system: 'iphone', first: { woff2: '10.2', woff: '5.1', ttf: '4.3', svg: '3.2' } },
  { browser: 'safari', system: 'mac', first: { woff: '5.1', ttf: '3.1', svg: '3.2' } },
]

/** `null` for a browser that nobody looked at, nothing for one that is too old. */
function getBrowserFontSupport(
  browser: DetectedBrowser['browser'],
  os: DetectedBrowser['os'],
): Format | null | undefined {
  const row = support.find(({ browser: name, system }) => browser[name] && os[system])
  return row ? formats.find(format => row.first[format] && meetsVersion(browser.version, row.first[format])) : null
}

const languageSheets: Readonly<Record<string, string>> = {
  woff2: 'languages-woff2',
  woff: 'languages-woff',
  ttf: 'languages-truetype',
}

export const fontUtils = {
  getMetadata,
  getPageUsedFontsList,
  getPageFontsMetaData: (site: FontSite) => getMetadata(getPageUsedFontsList(site)),
  getGoogleFontsUrl,
  getCssUrls: (documentType: string, { scriptsDomainUrl }: Topology) => ({
    googleFonts: fonts.getGoogleFontsUrl(fonts.selectableFonts(documentType), fonts.languageSubsets) ?? '',
    ...fonts.storedFontSheets(scriptsDomainUrl, documentType),
  }),
  getQuvStoredFontsCssUrls: storedSheets,
  getQuvHelveticaUrl: ({ publicStaticsUrl = '' }: Topology) => joinURL(publicStaticsUrl, 'css/Helvetica/fontFace.css'),
  getFontClassName: fonts.getFontClassName,
  getBrowserFontSupport,
  getStyleWithSpecificFontFaces({ scriptsDomainUrl }: Topology, id: string, format: string): string | null {
    const sheet = id === 'languages' ? own(languageSheets, format) : undefined
    return sheet ? fonts.getMediaUrl(scriptsDomainUrl, `user-site-fonts/v8/${sheet}.css`) : null
  },
  parseFontStr: fonts.parseFontStr,
  parseStyleFont: (text: string, themeFonts: readonly string[]) =>
    fonts.parseFontStr(fonts.resolveFont(text, themeFonts)),
  getFontFamily: fonts.getFontFamily,
  getFontFallback: fonts.getFontFallback,
  getFontFamilyWithFallbacks: fonts.getFontFamilyWithFallbacks,
  getQuvStoredFontsCssUrlsWithParams: (scriptsDomainUrl: string, documentType: string) =>
    storedSheets({ scriptsDomainUrl }, documentType),
  getCurrentSelectablefontsWithParams: (documentType: string) => [
    {
      lang: 'all',
      fonts: fonts.selectableFonts(documentType).map(fontFamily => ({ fontFamily, ...fontsMetaData[fontFamily]! })),
    },
  ],
  getFontsUrlWithParams: (
    families: readonly string[] | null | false | undefined,
    documentType: string,
    characterSets?: string[],
  ) => fonts.getGoogleFontsUrl(families || fonts.selectableFonts(documentType), characterSets) ?? '',
  getThemeFontsCss: themeFontsCss,
  fontToCSSWithColor: (text: string, themeFonts: readonly string[], themeColors: readonly string[]) => {
    const { color } = fonts.parseFontStr(fonts.resolveFont(text, themeFonts)) ?? {}
    return `${fonts.fontToCSSWithoutColor(text, themeFonts)}${color ? `color:${getColor(themeColors, color)};` : ''}`
  },
  getFontFamilyPermissions: fonts.getFontFamilyPermissions,
}

// Font functions for external packages. Our own code uses `helpers/look/fonts.ts` directly.
import { joinURL } from '../helpers/addresses/address'
import { getColor } from '../helpers/look/colors'
import { fallbackOf } from '../helpers/look/fontFallbacks'
import { getBrowserFontSupport, languageSheets } from '../helpers/look/fontFormats'
import { type FontMetadata, metadataOf } from '../helpers/look/fontList'
import * as sheets from '../helpers/look/fontSheets'
import * as fonts from '../helpers/look/fonts'
import { themeFontsCss } from '../helpers/look/themeCss'
import { rareSettings } from '../helpers/rareSettings'
import { own } from '../helpers/records'

interface Topology {
  scriptsDomainUrl?: string
  publicStaticsUrl?: string
}
/**
 * The part of a site that we read here: the fonts of its theme, and the data record that lists the
 * fonts of its texts.
 */
interface FontSite {
  getFontsMap(): readonly string[]
  getDataByQuery(query: string, pageId: string, map: string): { usedFonts?: readonly string[] } | undefined
}

const storedSheets = ({ scriptsDomainUrl }: Topology, documentType: string): string[] =>
  Object.values(sheets.storedFontSheets(scriptsDomainUrl, documentType))
/**
 * A family without metadata is left out, so the result can be shorter than the list and its
 * positions don't match.
 */
const getMetadata = (families: readonly string[]): FontMetadata[] =>
  families.flatMap(family => metadataOf(family) ?? [])

/** The font families of a site: first those of its theme, then those that its texts use. */
const getPageUsedFontsList = (site: FontSite): string[] => {
  // If the record or its list is missing, the fonts of the theme are the whole answer.
  const { usedFonts = [] } = site.getDataByQuery('masterPage', 'masterPage', 'document_data') ?? {}
  // The set drops repeats and keeps the first position: a theme with A and B and texts with B and
  // C give A, B, C.
  return [...new Set([...site.getFontsMap().map(fonts.getFontFamily), ...usedFonts])]
}

function getGoogleFontsUrl(records: readonly FontMetadata[], subsets: readonly string[] = []): string | undefined {
  // Asks for four styles of each family. Records with the names `Lato` and `Arvo` give
  // `Lato:n,b,i,bi|Arvo:n,b,i,bi|`; a record without `cdnName` adds nothing.
  const families = records.map(({ cdnName }) => (cdnName ? `${cdnName}:n,b,i,bi|` : '')).join('')
  // Without any such family there is nothing to request, so the caller gets no address.
  if (!families) return undefined
  // The subsets are joined by commas, as in `&subset=latin,greek`, and the parameter is left out
  // if there are none.
  return `${rareSettings.fontService}?family=${families}${subsets.length ? `&subset=${subsets.join(',')}` : ''}`
}

/**
 * The class that gives a text its theme font, such as "font_8". We take the last such class of the first tag with one.
 */
const getFontClassName = (markup: string): string | undefined =>
  [...markup.matchAll(/<[^<>]*class="([^"]*)"/g)]
    .map(([, classes]) => classes!.match(/\bfont_\d+\b/g)?.at(-1))
    .find(Boolean)

export const fontUtils = {
  getMetadata,
  getPageUsedFontsList,
  getPageFontsMetaData: (site: FontSite) => getMetadata(getPageUsedFontsList(site)),
  getGoogleFontsUrl,
  // Puts the address for all selectable fonts of this document type beside the stored sheets,
  // which keep their own keys.
  getCssUrls: (documentType: string, { scriptsDomainUrl }: Topology) => ({
    googleFonts: sheets.getGoogleFontsUrl(sheets.selectableFonts(documentType), sheets.languageSubsets) ?? '',
    ...sheets.storedFontSheets(scriptsDomainUrl, documentType),
  }),
  getQuvStoredFontsCssUrls: storedSheets,
  getQuvHelveticaUrl: ({ publicStaticsUrl = '' }: Topology) => joinURL(publicStaticsUrl, 'css/Helvetica/fontFace.css'),
  getFontClassName,
  getBrowserFontSupport,
  // Only the id `languages` has sheets here. Any other id, or a format that the table doesn't
  // list, gives null.
  getStyleWithSpecificFontFaces({ scriptsDomainUrl }: Topology, id: string, format: string): string | null {
    const sheet = id === 'languages' ? own(languageSheets, format) : undefined
    return sheet ? fonts.getMediaUrl(scriptsDomainUrl, `user-site-fonts/v8/${sheet}.css`) : null
  },
  parseFontStr: fonts.parseFontStr,
  // The text is resolved against the theme before it is parsed; `parseFontStr` above takes its
  // text as it is.
  parseStyleFont: (text: string, themeFonts: readonly string[]) =>
    fonts.parseFontStr(fonts.resolveFont(text, themeFonts)),
  getFontFamily: fonts.getFontFamily,
  getFontFallback: fallbackOf,
  getFontFamilyWithFallbacks: fonts.getFullFontFamily,
  // Same result as `getQuvStoredFontsCssUrls`, for callers that have the bare domain and no
  // topology object.
  getQuvStoredFontsCssUrlsWithParams: (scriptsDomainUrl: string, documentType: string) =>
    storedSheets({ scriptsDomainUrl }, documentType),
  getCurrentSelectablefontsWithParams: sheets.selectableFontsByLanguage,
  // Null, false and undefined stand for all selectable fonts of the document type. An empty list
  // is truthy, so it does not fall back to them and is passed on as it is.
  getFontsUrlWithParams: (
    families: readonly string[] | null | false | undefined,
    documentType: string,
    characterSets?: string[],
  ) => sheets.getGoogleFontsUrl(families || sheets.selectableFonts(documentType), characterSets) ?? '',
  getThemeFontsCss: themeFontsCss,
  fontToCSSWithColor: (text: string, themeFonts: readonly string[], themeColors: readonly string[]) => {
    // The text is parsed here only for its colour. If it can't be parsed, the empty object leaves
    // the colour undefined and the rule is written without one.
    const { color } = fonts.parseFontStr(fonts.resolveFont(text, themeFonts)) ?? {}
    // The colour goes through the theme's colours first, and its declaration follows those of the
    // font.
    return `${fonts.fontToCSSWithoutColor(text, themeFonts)}${color ? `color:${getColor(themeColors, color)};` : ''}`
  },
  // Undefined for a family without metadata.
  getFontFamilyPermissions: (family: string) => metadataOf(family)?.permissions,
}

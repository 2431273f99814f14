// The site's theme: its colours and fonts, as components and applications see them.
import { pickItems, record, value } from '../model-runtime'
import { parseColor, toHex } from '../coreUtils/colors'
import { getFontFamilyWithFallbacks, parseFontStr } from '../coreUtils/fonts'
import { data } from './data'
import { currentRootIds } from './site'

/**
 * Reads one record, THEME_DATA in the theme_data map, and derives the colours and fonts from it.
 * Without that record both lists are empty, so what is computed from them needs no check of its
 * own. Positions in the lists become parts of names such as font_3 or color_11, so an entry that
 * moves gets another name. The theme items are chosen separately, by the pages that are shown.
 */
interface ThemeData {
  color?: string[]
  font?: string[]
}
export const themeData = value($ => $(data.theme_data, 'THEME_DATA') as (ThemeData & { id: string; type: string }) | undefined)
export const themeColors = value($ => $(themeData)?.color ?? [])
export const themeFonts = value($ => $(themeData)?.font ?? [])

/** All items of the pages that are shown. */
export const themeItems = record($ => {
  const pageIds: unknown[] = $(currentRootIds)
  return pickItems($(data.theme_data), item => pageIds.includes(item.metaData?.['pageId']))
})

const presetNames = [
  'Title', 'Menu', 'Page-title', 'Heading-XL', 'Heading-L', 'Heading-M', 'Heading-S', 'Body-L', 'Body-M', 'Body-S', 'Body-XS',
]
export interface TextPreset {
  editorKey: string
  lineHeight: string
  style: string
  weight: string
  size: string
  fontFamily: string
  value: string
}
function textPreset(text: string | undefined, editorKey: string): TextPreset {
  const { lineHeight = '', style = '', variant = '', weight = '', size = '', family = '' } = parseFontStr(text) ?? {}
  // The variant goes into this text only, since TextPreset has no field for it.
  const css = `font:${style} ${variant} ${weight} ${size}/${lineHeight} ${getFontFamilyWithFallbacks(family)};`
  return { editorKey, lineHeight, style, weight, size, fontFamily: family.toLowerCase(), value: css }
}
/**
 * The place of a name picks its font: Heading-XL is at 3, so it takes the fourth font and the key
 * font_3.
 */
export const siteTextPresets = record($ =>
  Object.fromEntries(presetNames.map((name, index) => [name, textPreset($(themeFonts)[index], `font_${index}`)])),
)

const editorNames = ['white/black', 'black/white', 'primery-1', 'primery-2', 'primery-3']
const isSiteColor = (index: number): boolean => (index >= 1 && index <= 5) || (index >= 11 && index <= 35)
export const hexOf = (text: string): string => {
  const color = text.includes(',') ? parseColor(text) : undefined
  return color ? toHex(color) : text
}
/**
 * The index is the one in the whole theme list, so names keep their gaps: color_5 is followed by
 * color_11. Index 1 gets the reference white/black, and 11, which is past the editor's names, gets
 * color-1.
 */
export const siteColors = value($ =>
  $(themeColors).flatMap((text, index) =>
    isSiteColor(index) ? [{ name: `color_${index}`, value: hexOf(text), reference: editorNames[index - 1] ?? `color-${index - 10}` }] : [],
  ),
)

// The theme in the form that applications get: its text styles under the names that the editor shows, and its colours.
import { parseColor, toHex } from '../../helpers/look/colors'
import { fontCss, type ParsedFont, parseFontStr } from '../../helpers/look/fonts'
import { record, value } from '../../model-runtime'
import { themeColors, themeFonts } from './theme'

const presetNames = [
  'Title',
  'Menu',
  'Page-title',
  'Heading-XL',
  'Heading-L',
  'Heading-M',
  'Heading-S',
  'Body-L',
  'Body-M',
  'Body-S',
  'Body-XS',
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
const noFont: ParsedFont = { lineHeight: '', style: '', variant: '', weight: '', size: '', family: '' }
function textPreset(text: string | undefined, editorKey: string): TextPreset {
  const font = parseFontStr(text) ?? noFont
  const { lineHeight, style, weight, size, family } = font
  return {
    editorKey,
    lineHeight,
    style,
    weight,
    size,
    fontFamily: family.toLowerCase(),
    value: `font:${fontCss(font)};`,
  }
}
export const siteTextPresets = record($ =>
  Object.fromEntries(presetNames.map((name, index) => [name, textPreset($(themeFonts)[index], `font_${index}`)])),
)

/** A theme colour as hex code. Older themes store colours as "red,green,blue". */
export const hexOf = (text: string): string => {
  const color = text.includes(',') ? parseColor(text) : undefined
  return color ? toHex(color) : text
}
/** Whether a theme colour is one that owners can choose. The others are used by skins only. */
const isSiteColor = (index: number): boolean => (index >= 1 && index <= 5) || (index >= 11 && index <= 35)
export const siteColors = value($ =>
  $(themeColors).flatMap((text, index) => (isSiteColor(index) ? [{ name: `color_${index}`, value: hexOf(text) }] : [])),
)

const editorNames = ['white/black', 'black/white', 'primery-1', 'primery-2', 'primery-3']
/** The colours with the names that the editor uses for them. */
export const namedSiteColors = value($ =>
  $(siteColors).map(color => {
    const index = Number(color.name.slice('color_'.length))
    return { ...color, reference: editorNames[index - 1] ?? `color-${index - 10}` }
  }),
)

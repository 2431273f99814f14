// The colours, fonts and numbers that the site's designer chose for an application. They are stored as style
// properties: the colour "title" is `param_color_title`.
import { parseColor } from '../../helpers/look/colors'
import { cssNumber, cssText } from '../../helpers/look/css'
import { getGoogleFontsUrl } from '../../helpers/look/fontSheets'
import { fontCss, getFullFontFamily, getUploadedFontFaceStyles, parseFontStr } from '../../helpers/look/fonts'
import { own } from '../../helpers/records'
import { dictionary, mapValues, type Read } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { serviceTopology } from '../input/inputModel'
import { characterSets } from '../site/site'
import { compTheme } from '../structure/component'
import { compTypes } from '../structure/structure'
import { themeColors } from './theme'
import { hexOf, siteTextPresets, type TextPreset } from './themePresets'

/**
 * Turns the `param_` properties of a style into records of colours, numbers, booleans and fonts.
 * `styleParamsOf` splits each key into kind and name and lets the matching entry of `kinds` write
 * the value; colours are looked up in the theme's list and fonts in the text presets.
 * `styleParamsFor` takes both from the site, and needs the finished fonts before it can collect
 * the families to load. `compStyleParams` does this for the style of each component.
 */
interface FontParam {
  fontStyleParam?: boolean
  fontParam?: boolean
  preset?: string
  family?: string
  size?: number
  style?: { bold?: boolean; italic?: boolean; underline?: boolean }
  value?: string
  cssFontFamily?: string
  fontFamily?: string
}
interface Theme {
  properties: Record<string, unknown>
  colors: readonly string[]
  presets: Record<string, TextPreset>
}
interface StyleParams {
  colors: Record<string, { themeName?: string; value?: string }>
  numbers: Record<string, number>
  booleans: Record<string, boolean>
  fonts: Record<string, FontParam | null>
}

const kinds: Record<string, (params: StyleParams, name: string, given: any, theme: Theme) => void> = {
  color: (params, name, given, theme) => void (params.colors[name] = colorOf(name, given, theme)),
  number: (params, name, given) => void (params.numbers[name] = Number(given)),
  // Text other than `false` counts as yes, even `0` and empty text.
  boolean: (params, name, given) =>
    void (params.booleans[name] = typeof given === 'boolean' ? given : given !== 'false'),
  font: (params, name, given, { presets }) => void (params.fonts[name] = fontOf(given, presets)),
}

/**
 * A reference is an index into the theme: `color_2` reads `colors[2]`. If there is no such entry,
 * the result has only the `themeName`, without a `value`.
 */
function colorOf(name: string, given: any, { properties, colors }: Theme): StyleParams['colors'][string] {
  if (!given) return {}
  if (typeof given === 'object') {
    return { value: given.value?.cssColor ?? given.value?.color?.value ?? given.value?.rgba }
  }
  if (!String(given).startsWith('color_')) return { value: given }
  const ofTheme = colors[Number(String(given).slice('color_'.length))]
  if (!ofTheme) return { themeName: given }
  // The opacity is compared as text because 0 is a valid one: `'0'` is truthy, the number 0 is
  // not. So `255,0,0` with opacity 0 becomes `rgba(255,0,0,0)`, and without an opacity `hexOf`
  // gives `#FF0000`.
  const alpha = String(properties[`alpha-param_color_${name}`] ?? '')
  const color = alpha ? parseColor(ofTheme) : undefined
  return {
    themeName: given,
    value: color ? `rgba(${[color.red, color.green, color.blue, Number(alpha)].join(',')})` : hexOf(ofTheme),
  }
}

const italicOf = (isItalic: boolean | undefined): string => (isItalic ? 'italic' : 'normal')
const boldOf = (isBold: boolean | undefined): string => (isBold ? 'bold' : 'normal')
const underline = (isUnderlined: boolean | undefined): string => (isUnderlined ? 'text-decoration:underline;' : '')

/**
 * The flags in the parsed value decide: `fontStyleParam` leads to a whole `font:` rule,
 * `fontParam` to separate rules for the family and its style. Without either, the value is
 * returned as parsed, which is null for invalid JSON.
 */
function fontOf(given: unknown, presets: Theme['presets']): FontParam | null {
  const font = parsed(given)
  if (font?.fontStyleParam) return styledFont(font, presets)
  if (!font?.fontParam) return font
  const { family = '', style = {}, preset, cssFontFamily, value: name } = font
  if (preset !== 'None') {
    // `value` comes in as the name of the font and goes out as CSS. The name therefore moves to
    // `family`, where `familiesFor` looks for it.
    const css = `font-family:${cssText((cssFontFamily ?? name ?? '').replaceAll("''", "'"))};`
    return {
      ...font,
      size: 0,
      style: { bold: false, italic: false, underline: false },
      ...(name !== undefined && { family: name }),
      value: css,
    }
  }
  const names = getFullFontFamily(family)
  return {
    ...font,
    value:
      `font-family:${names};font-style:${italicOf(style.italic)};font-weight:${boldOf(style.bold)};` +
      `${underline(style.underline)}`,
  }
}

function styledFont(font: FontParam & { theme?: boolean }, presets: Theme['presets']): FontParam {
  const { preset = '', family = '', size = 0, style = {} } = font
  if (preset === 'Custom') {
    // The line is a quarter higher than the font, rounded down to whole pixels: size 15 gives
    // `15px/18px`.
    const height = cssNumber(size)
    const sizes = `${height}px/${Math.floor(height * 1.25)}px`
    const css = `font:${italicOf(style.italic)} normal ${boldOf(style.bold)} ${sizes} ${getFullFontFamily(family)};`
    return { ...font, value: css + underline(style.underline) }
  }
  // With `theme`, `preset` holds a font string rather than the name of a preset. If it can't be
  // parsed, the same text is still tried as a name below.
  const ofTheme = font.theme ? parseFontStr(preset) : undefined
  if (ofTheme) {
    // `parseInt` drops the unit and any fraction, so that `size` and the size in the CSS are the
    // same whole number.
    const whole = Number.parseInt(ofTheme.size, 10)
    const css = `font:${fontCss({ ...ofTheme, size: `${whole}px`, family: ofTheme.family.toLowerCase() })};`
    return { ...font, size: whole, style: styleOf(ofTheme), value: css }
  }
  // A preset that the site doesn't know leaves the font as it was given.
  const known = own(presets, preset)
  return known
    ? {
        ...font,
        size: Number.parseInt(known.size, 10),
        fontFamily: known.fontFamily,
        style: styleOf(known),
        value: known.value,
      }
    : font
}
/**
 * Only the exact words count: a weight of `700` gives `bold: false`.
 */
const styleOf = ({ weight, style }: { weight: string; style: string }) => ({
  bold: weight === 'bold',
  italic: style === 'italic',
  underline: false,
})

function parsed(given: unknown): (FontParam & { theme?: boolean }) | null {
  try {
    return typeof given === 'string' ? JSON.parse(given) : (given as FontParam)
  } catch {
    return null
  }
}

export function styleParamsOf(theme: Theme): StyleParams {
  const params: StyleParams = {
    colors: dictionary(),
    numbers: dictionary(),
    booleans: dictionary(),
    fonts: dictionary(),
  }
  for (const [key, given] of Object.entries(theme.properties)) {
    // The kind ends at the next underscore and the name keeps the rest: `param_number_a_b` is the
    // number `a_b`. Keys such as `alpha-param_color_bg` don't match, since they don't start with
    // `param_`; `colorOf` reads them together with their colour.
    const [, kind, name] = /^param_([^_]+)_(.*)/.exec(key) ?? []
    if (kind !== undefined && name !== undefined) own(kinds, kind)?.(params, name, given, theme)
  }
  return params
}

/** The families of these choices, and of the site's texts. */
export function familiesFor($: Read, { fonts }: Pick<StyleParams, 'fonts'>): string[] {
  const all: Record<string, Pick<FontParam, 'family' | 'fontFamily'> | null> = { ...fonts, ...$(siteTextPresets) }
  // An empty `family` gives way to `fontFamily`. Fonts that are null or have neither add nothing,
  // and a repeated family is kept once, at its first place.
  return [...new Set(Object.values(all).flatMap(font => font?.family || font?.fontFamily || []))]
}

/** The choices in a style, with the style sheets that load their fonts. */
export function styleParamsFor($: Read, style: DataItem | null) {
  const presets = $(siteTextPresets)
  const params = styleParamsOf({ properties: style?.['style']?.properties ?? {}, colors: $(themeColors), presets })
  const families = familiesFor($, params)
  return {
    ...params,
    googleFontsCssUrl: getGoogleFontsUrl(families, $(characterSets)) ?? '',
    uploadFontFaces: getUploadedFontFaceStyles(families, $(serviceTopology).mediaRootUrl),
  }
}
export const compStyleParams = mapValues(compTypes, (_, id, $) => styleParamsFor($, compTheme(id, $)))

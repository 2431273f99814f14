// The theme's colours and fonts as CSS classes, like "color_11", "backcolor_18" and "font_7". Formatted texts use them.
import { parseColor, resolveColor, toRgba } from './colors'
import { fontToCSSWithoutColor, parseFontStr } from './fonts'

const colorCss = (text: string | undefined): string => {
  const color = text ? parseColor(text) : undefined
  return color ? toRgba(color) : ''
}

export const themeColorsCss = (colors: readonly string[]): string =>
  colors
    .flatMap((text, slot) => {
      // A slot without a colour adds no rules, but later slots keep their numbers: `['', '#fff']`
      // gives only `.color_1` and `.backcolor_1`.
      const color = colorCss(text)
      return color ? [`.color_${slot} {color:${color};}`, `.backcolor_${slot} {background-color:${color};}`] : []
    })
    .join('\n')

export const themeFontsCss = (fonts: readonly string[], colors: readonly string[]): string =>
  fonts
    .flatMap((font, slot) => {
      if (!font) return []
      const color = colorCss(resolveColor(parseFontStr(font)?.color ?? '', colors))
      // The font text ends with its own semicolon, so the colour can follow directly. Without one,
      // '' adds nothing.
      return `.font_${slot} {font:${fontToCSSWithoutColor(font)}${color && `color:${color};`}}`
    })
    .join('\n')

// The colours, stroke and shadow that the site's owner chose for a drawing.
import type { Style } from '../../layout/baseStyle'
import { getColor, parseColor, toRgba } from './colors'

type Fields = Readonly<Record<string, unknown>>
export interface ShapeSettings {
  shapeStyle?: Fields
  /** A colour for each of `color1`, `color2` …: a CSS colour or a reference to the theme. */
  overrideColors?: Readonly<Record<string, string>>
  shadow?: { x?: number; y?: number; blurRadius?: number; color?: string; opacity?: number }
}
interface Request {
  type: string
  /** The properties of the component's style. */
  style: Fields
  settings: ShapeSettings
  themeColors: readonly string[]
}

/** What the style properties are called in the drawing's settings. */
const words: Readonly<Record<string, string>> = {
  'alpha-fillcolor': 'opacity',
  'alpha-stroke': 'strokeOpacity',
  enablestroke: 'enableStroke',
  fillcolor: 'fill',
  stroke: 'stroke',
  strokewidth: 'strokeWidth',
  opacity: 'opacity',
}
const defaults = { strokeWidth: 4, opacity: 1, stroke: '#5E97FF', strokeOpacity: 1, enableStroke: false }
export const DEFAULT_FILL = '#242323'

const [bothWays, acrossOnly, downOnly] = ['-1, -1', '-1, 1', '1, -1'].map(scale => ({ transform: `scale(${scale})` }))
export const flips: Readonly<Record<string, Style>> = {
  both: bothWays!,
  xy: bothWays!,
  horizontal: acrossOnly!,
  y: acrossOnly!,
  vertical: downOnly!,
  x: downOnly!,
}

export const strokeWidthOf = ({ enableStroke, strokeWidth }: Fields): number =>
  enableStroke && enableStroke !== 'false' ? Number.parseInt(String(strokeWidth || 1), 10) || 0 : 0

export function displayStyle({ type, style, settings, themeColors }: Request): Style {
  const own = Object.fromEntries(
    Object.entries(style).flatMap(([name, value]) => (words[name] ? [[words[name], value]] : [])),
  )
  const { shapeStyle = {}, overrideColors, shadow } = settings
  const wanted: Fields = { ...defaults, ...shapeStyle, fill: overrideColors?.['color1'] ?? DEFAULT_FILL, ...own }
  const colorOf = (name: string): string => getColor(themeColors, String(wanted[name]))
  const cast = shadow && { filter: shadowOf(shadow, themeColors) }
  if (type !== 'shape') {
    const opacity = [own['opacity'], shapeStyle['opacity'], 1].find(value => typeof value === 'number') as number
    return { opacity, ...(type === 'tint' && { fill: colorOf('fill') }), ...cast }
  }
  return {
    fill: colorOf('fill'),
    fillOpacity: Number.parseFloat(String(wanted['opacity'])),
    stroke: colorOf('stroke'),
    strokeOpacity: Number.parseFloat(String(wanted['strokeOpacity'])),
    strokeWidth: strokeWidthOf(wanted),
    ...cast,
  }
}

function shadowOf(shadow: NonNullable<ShapeSettings['shadow']>, themeColors: readonly string[]): string {
  const { x = 0, y = 0, blurRadius = 0, color = '#000', opacity } = shadow
  const found = parseColor(getColor(themeColors, color)) ?? { red: 0, green: 0, blue: 0, alpha: 1 }
  const tone = toRgba({ ...found, alpha: opacity ?? found.alpha })
  return `drop-shadow(${Number(x)}px ${Number(y)}px ${Number(blurRadius)}px ${tone})`
}

/**
 * CSS rules for the numbered colours. Entries without a valid number and colour are left out, as they could contain
 * any text.
 */
export const colorsOf = ({ overrideColors = {} }: ShapeSettings, themeColors: readonly string[]): string[] =>
  Object.entries(overrideColors).flatMap(([name, wanted]) => {
    const [, index] = /^color(\d+)$/.exec(name) ?? []
    const color = parseColor(getColor(themeColors, wanted))
    return index && color ? `svg [data-color="${index}"] {fill: ${toRgba(color)};}\n` : []
  })

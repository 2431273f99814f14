// Colours: theme references and CSS texts, read once and written in the two forms that styles use.
import colorString from 'color-string'

export interface Color {
  red: number
  green: number
  blue: number
  alpha: number
}

const known = new Map<string, Color | undefined>()

/** Older themes hold bare channels: "255,0,0". */
export const normalizeColorStr = (text: string): string => (text.includes(',') && !text.includes('(') ? `rgba(${text})` : text)

/** Any CSS colour. Nothing for a text that is none. */
export function parseColor(text: string): Color | undefined {
  if (!known.has(text)) known.set(text, read(normalizeColorStr(text)))
  return known.get(text)
}

function read(text: string): Color | undefined {
  const found = colorString.get(text.trim()) ?? colorString.get(text.trim().replace(/^rgba?\(([^)]*)\)$/, 'rgb($1)'))
  if (!found) return undefined
  const [red = 0, green = 0, blue = 0, alpha = 1] = channelsOf[found.model](found.value)
  return { red, green, blue, alpha }
}

const channelsOf: Record<'rgb' | 'hsl' | 'hwb', (value: number[]) => number[]> = { rgb: value => value, hsl: fromHsl, hwb: fromHwb }

/** A pure hue with shares of white and black. */
function fromHwb([hue = 0, white = 0, black = 0, alpha = 1]: number[]): number[] {
  const whole = Math.max(100, white + black)
  const pure = fromHsl([hue, 100, 50]).slice(0, 3)
  return [...pure.map(channel => Math.round((channel * (whole - white - black) + 255 * white) / whole)), alpha]
}

function fromHsl([hue = 0, saturation = 0, lightness = 0, alpha = 1]: number[]): number[] {
  const [s, l] = [saturation / 100, lightness / 100]
  const channel = (n: number): number => {
    const k = (n + hue / 30) % 12
    return Math.round(255 * (l - s * Math.min(l, 1 - l) * Math.max(-1, Math.min(k - 3, 9 - k, 1))))
  }
  return [channel(0), channel(8), channel(4), alpha]
}

export const toHex = ({ red, green, blue }: Color): string =>
  `#${[red, green, blue].map(channel => Math.round(channel).toString(16).padStart(2, '0').toUpperCase()).join('')}`

/** A colour that nobody sees is "transparent". */
export const toRgba = ({ red, green, blue, alpha }: Color): string =>
  alpha === 0 ? 'transparent' : `rgba(${[red, green, blue].map(Math.round).join(', ')}, ${alpha})`

export const isThemeColor = (text: string): boolean => text.includes('color_')

/** Follows "color_11", also inside brackets or braces, to the theme's list. */
export function resolveColor(text: string, themeColors: readonly string[] = []): string {
  if (!isThemeColor(text)) return text
  const slot = Number.parseInt(text.replace(/[[\]{}]/g, '').split('_')[1] ?? '', 10)
  return themeColors[slot] ?? text
}

/** The theme's own text for a slot, as it is stored. */
export const getColorValue = (theme: { color?: readonly string[] }, text: string): string => theme.color?.[Number(text.split('_')[1])] ?? text

export function getColor(themeColors: readonly string[], text: string, alpha?: number): string {
  const resolved = resolveColor(text, themeColors)
  const color = resolved === 'none' ? undefined : parseColor(resolved)
  if (!color) return 'transparent'
  return toRgba(alpha === undefined || Number.isNaN(alpha) ? color : { ...color, alpha })
}

export function getHexColor(themeColors: readonly string[], text: string): string {
  const color = parseColor(resolveColor(text, themeColors))
  return color ? toHex(color) : '#000000'
}

/** Scales how bright it is, and leaves the hue. */
export const withBrightness = ({ red, green, blue, alpha }: Color, factor: number): Color => {
  const brightest = Math.max(red, green, blue, 1)
  const scale = Math.min(factor, 255 / brightest)
  return { red: red * scale, green: green * scale, blue: blue * scale, alpha }
}

// Colours: theme references and CSS texts, read once and written in the two forms that styles use.

export interface Color {
  red: number
  green: number
  blue: number
  alpha: number
}

const known = new Map<string, Color | undefined>()

/** Older themes hold bare channels: "255,0,0". */
export const normalizeColorStr = (text: string): string =>
  text.includes(',') && !text.includes('(') ? `rgba(${text})` : text

/** Any CSS colour. Nothing for a text that is none. */
export function parseColor(text: string): Color | undefined {
  if (!known.has(text)) {
    const color = normalizeColorStr(text.trim())
    known.set(text, read(color) ?? read(asBrowserWrites(color)))
  }
  return known.get(text)
}

/** "#abc", "#aabbcc", "rgb(1, 2, 3)" and "rgba(1, 2, 3, 0.5)". Sites store hardly any others. */
function read(text: string): Color | undefined {
  if (text === 'transparent') return { red: 0, green: 0, blue: 0, alpha: 0 }
  const [, short, long] = /^#(?:([\da-f]{3})|([\da-f]{6}))$/i.exec(text) ?? []
  const pairs = (short?.replace(/./g, '$&$&') ?? long)?.match(/../g)
  const numbers = /^rgba?\((.*)\)$/i.exec(text)?.[1] ?? ''
  const channels = pairs ? pairs.map(pair => Number.parseInt(pair, 16)) : numbers.split(',').map(Number)
  if (channels.length < 3 || channels.some(Number.isNaN)) return undefined
  const [red, green, blue] = channels.map(channel => Math.min(255, Math.max(0, channel))) as [number, number, number]
  return { red, green, blue, alpha: channels[3] ?? 1 }
}

/** A canvas writes each colour in one of these forms, and leaves alone what is none. */
function asBrowserWrites(text: string): string {
  const context = typeof document === 'undefined' ? null : document.createElement('canvas').getContext('2d')
  if (!context) return ''
  const [first, second] = ['#000000', '#ffffff'].map(before => {
    context.fillStyle = before
    context.fillStyle = text
    return context.fillStyle
  })
  return first === second ? first! : ''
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
export const getColorValue = (theme: { color?: readonly string[] }, text: string): string =>
  theme.color?.[Number(text.split('_')[1])] ?? text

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

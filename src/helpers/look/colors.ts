// Reads colours, which may be CSS texts or references to the theme, and writes them as hex or rgba.
export interface Color {
  red: number
  green: number
  blue: number
  alpha: number
}

/** The colours that were read so far, by their texts. The server adds the names of colours. */
export const knownColors = new Map<string, Color | undefined>()

/** Older themes store only the numbers: "255,0,0". */
export const normalizeColorStr = (text: string): string =>
  text.includes(',') && !text.includes('(') ? `rgba(${text})` : text

/** Reads any CSS colour. Other texts give `undefined`. */
export function parseColor(text: string): Color | undefined {
  if (!knownColors.has(text)) {
    const color = normalizeColorStr(text.trim())
    knownColors.set(text, read(color) ?? read(asBrowserWrites(color)))
  }
  return knownColors.get(text)
}

/** Reads the forms that sites usually store: "#abc", "#aabbcc", "rgb(1, 2, 3)" and "rgba(1, 2, 3, 0.5)". */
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

/**
 * Lets the browser translate all other colours into these forms. A canvas does that, and ignores texts that are no
 * colour: then the two tries keep their different first values.
 */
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

/** The colour in rgba form, or "transparent" if it is invisible. */
export const toRgba = ({ red, green, blue, alpha }: Color): string =>
  alpha === 0 ? 'transparent' : `rgba(${[red, green, blue].map(Math.round).join(', ')}, ${alpha})`

export const isThemeColor = (text: string): boolean => text.includes('color_')

/** Looks up a reference like "color_11" or "[color_11]" in the theme. Other texts stay as they are. */
export function resolveColor(text: string, themeColors: readonly string[] = []): string {
  if (!isThemeColor(text)) return text
  const slot = Number.parseInt(text.replace(/[[\]{}]/g, '').split('_')[1] ?? '', 10)
  return themeColors[slot] ?? text
}

/** The theme's text for a colour reference, as it is stored. */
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

/** Makes a colour brighter or darker by a factor, without changing its hue. */
export const withBrightness = ({ red, green, blue, alpha }: Color, factor: number): Color => {
  const brightest = Math.max(red, green, blue, 1)
  const scale = Math.min(factor, 255 / brightest)
  return { red: red * scale, green: green * scale, blue: blue * scale, alpha }
}

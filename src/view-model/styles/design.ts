// Turns a design item (border, corners and shadow from the site's designer) into inline style.

interface Length {
  value: number
  unit: string
}
interface Rgba {
  red: number
  green: number
  blue: number
  alpha: number
}
type Sides<T> = Partial<Record<'top' | 'right' | 'bottom' | 'left', T>>

export interface BoxShadow {
  inset?: boolean
  offsetX: Length
  offsetY: Length
  blurRadius: Length
  spreadRadius: Length
  color: Rgba
}
interface CssStyle {
  cssBorder?: { width?: Sides<string | Length>; style?: Sides<string>; color?: Sides<Rgba> } | null
  cssBorderRadius?: Partial<Record<'topLeft' | 'topRight' | 'bottomRight' | 'bottomLeft', Length>> | null
  cssBoxShadow?: BoxShadow[] | null
}
export type DesignStyle = Partial<
  Record<
    'borderWidth' | 'borderStyle' | 'borderColor' | 'borderRadius' | 'boxShadow' | 'overflow' | 'isolation',
    string
  >
>

/** Values from the document are turned into numbers, so that nothing else gets into the style. */
const number = (value: unknown): number => Number(value) || 0
const length = (given: Length | undefined): string =>
  (given &&
    (number(given.value) === 0 ? '0' : `${number(given.value)}${String(given.unit).replace(/[^a-z%]/gi, '')}`)) ??
  ''
const width = (given: string | Length | undefined): string => (typeof given === 'string' ? given : length(given))
const color = (given: Rgba | undefined): string =>
  given ? `rgba(${[given.red, given.green, given.blue, given.alpha].map(number).join(', ')})` : ''

const inOrder = <K extends string, T>(
  record: Partial<Record<K, T>> | undefined,
  keys: readonly K[],
  write: (value: T) => string,
): string =>
  keys
    .flatMap(key => (record?.[key] === undefined ? [] : [write(record[key]!)]))
    .filter(Boolean)
    .join(' ')

const sides = ['top', 'right', 'bottom', 'left'] as const
const corners = ['topLeft', 'topRight', 'bottomRight', 'bottomLeft'] as const

const shadow = ({ inset, offsetX, offsetY, blurRadius, spreadRadius, color: shade }: BoxShadow): string =>
  [inset ? 'inset' : '', ...[offsetX, offsetY, blurRadius, spreadRadius].map(length), color(shade)]
    .filter(Boolean)
    .join(' ')

function renderDesign({ cssBorder, cssBorderRadius, cssBoxShadow }: CssStyle): DesignStyle {
  return {
    ...(cssBorder && {
      borderWidth: inOrder(cssBorder.width, sides, width),
      borderStyle: inOrder(cssBorder.style, sides, String),
      borderColor: inOrder(cssBorder.color, sides, color),
    }),
    ...(cssBorderRadius && { borderRadius: inOrder(cssBorderRadius, corners, length) }),
    ...(cssBoxShadow && { boxShadow: cssBoxShadow.map(shadow).join(', ') }),
  }
}

export function containerStyle(cssStyle: CssStyle | undefined): DesignStyle {
  if (typeof cssStyle !== 'object' || cssStyle === null) return {}
  const design = renderDesign(cssStyle)
  // Some browsers cut off a playing video at round corners only if its container has its own layer. With `transform`, a
  // picture would no longer stay in place in the window.
  return { ...design, overflow: 'hidden', ...(design.borderRadius && { isolation: 'isolate' }) }
}

// The look that timelines give to elements, and that stays: a value each for place, size, angle and opacity. These stand in
// the element's styles, so who takes them away gives it its own look again.

/** Sizes, and the room around and inside an element. */
const lengths = [
  'width',
  'height',
  'marginTop',
  'marginLeft',
  'paddingTop',
  'paddingRight',
  'paddingBottom',
  'paddingLeft',
] as const
type Length = (typeof lengths)[number]
export type Lengths = { [Name in Length]?: number | undefined }
interface Values extends Lengths {
  x?: number | undefined
  y?: number | undefined
  scaleX?: number | undefined
  scaleY?: number | undefined
  rotation?: number | undefined
  opacity?: number | undefined
  /** From 1 on, the element can't be seen. */
  isHidden?: number | undefined
}
export type Field = keyof Values

interface Property {
  read(numbers: readonly number[], css: string): Values
  /** What changes nothing needs no style. */
  css(values: Values): string
}
const px = (length: number | undefined): string => (length === undefined ? '' : `${length}px`)
const each = <Value>(valueOf: (name: Length) => Value): Record<Length, Value> =>
  Object.fromEntries(lengths.map(name => [name, valueOf(name)])) as Record<Length, Value>
const properties = {
  ...each((name): Property => ({ read: ([length = 0]) => ({ [name]: length }), css: values => px(values[name]) })),
  translate: { read: ([x = 0, y = 0]) => ({ x, y }), css: ({ x = 0, y = 0 }) => (x || y ? `${px(x)} ${px(y)}` : '') },
  scale: {
    read: ([scaleX = 1, scaleY = scaleX]) => ({ scaleX, scaleY }),
    css: ({ scaleX = 1, scaleY = 1 }) => (scaleX === 1 && scaleY === 1 ? '' : `${scaleX} ${scaleY}`),
  },
  rotate: { read: ([rotation = 0]) => ({ rotation }), css: ({ rotation }) => (rotation ? `${rotation}deg` : '') },
  opacity: { read: ([opacity = 1]) => ({ opacity }), css: ({ opacity = '' }) => String(opacity) },
  visibility: {
    read: (_, css) => ({ isHidden: Number(css === 'hidden') }),
    css: ({ isHidden = 0 }) => (isHidden >= 1 ? 'hidden' : ''),
  },
} satisfies Record<string, Property>
type Name = keyof typeof properties

const names: Readonly<Record<Field, Name>> = {
  ...{ x: 'translate', y: 'translate', scaleX: 'scale', scaleY: 'scale', rotation: 'rotate' },
  ...{ opacity: 'opacity', isHidden: 'visibility' },
  ...each(name => name),
}
export const isLasting = (field: string): field is Field => field in names

const valuesIn = (name: Name, css: string): Values =>
  properties[name].read((css.match(/-?[\d.]+(?:e-?\d+)?/g) ?? []).map(Number), css)

/** Rules of the page may say more than the element's styles. But what passes over it isn't its own look. */
const sources: Partial<Record<Name, (element: HTMLElement) => string>> = {
  opacity: element =>
    element.style.opacity || (element.getAnimations().length ? '' : getComputedStyle(element).opacity),
  ...each(name => (element: HTMLElement) => getComputedStyle(element)[name]),
}
export function lookOf(element: HTMLElement, field: Field): number {
  const name = names[field]
  return valuesIn(name, sources[name]?.(element) ?? element.style[name])[field]!
}
/** Without this, browsers move words by whole pixels, and slow ones jerk. But words that grow would be blurred by it. */
export function smoothen({ style }: HTMLElement, field: Field, isMoving: boolean): void {
  if (names[field] === 'translate') style.willChange = isMoving && !style.scale ? 'translate' : ''
}
/** Without a value, the element gets back its own. */
export function giveLook({ style }: HTMLElement, field: Field, value?: number): void {
  const name = names[field]
  style[name] = properties[name].css({ ...valuesIn(name, style[name]), [field]: value })
}

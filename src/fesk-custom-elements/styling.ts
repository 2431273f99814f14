// Functions with which our custom elements write styles and attributes.
import type { Styles } from '../helpers/pictures'

const unitless = new Set(['columnCount', 'columns', 'fontWeight', 'lineHeight', 'opacity', 'zIndex', 'zoom'])
const hyphenated = (name: string): string => name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`)

type Values = Readonly<Record<string, string | number | undefined>>

/** Sets styles. Numbers become pixels, except for custom properties. A value of `undefined` removes the property. */
export function setStyle({ style }: HTMLElement | SVGElement, values: Values): void {
  for (const [name, value = ''] of Object.entries(values)) {
    const isCustom = name.startsWith('--')
    const isLength = typeof value === 'number' && !isCustom && !unitless.has(name)
    style.setProperty(isCustom ? name : hyphenated(name), isLength ? `${value}px` : String(value))
  }
}

export function setAttributes(element: Element, attributes: Styles = {}): void {
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, String(value))
}

// The functions with which layout functions of external packages change elements. They name the element by its id.
type Nodes = Readonly<Record<string, HTMLElement | undefined>>
type Values = Readonly<Record<string, any>>
interface Attribute {
  ns: string
  attribute: string
  value: string
}

/** The properties whose numbers have no unit. All other numbers are pixels. */
const unitless = new Set([
  'opacity',
  'zIndex',
  'z-index',
  'flex',
  'flexGrow',
  'fontWeight',
  'lineHeight',
  'order',
  'zoom',
])
const cssName = (name: string): string =>
  name.startsWith('--') ? name : name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`)

/** What can be changed of an element, and how. */
export const writers = {
  css(node: HTMLElement, values: Values): void {
    for (const [name, value] of Object.entries(values)) {
      node.style.setProperty(
        cssName(name),
        typeof value === 'number' && !unitless.has(name) ? `${value}px` : String(value ?? ''),
      )
    }
  },
  attr(node: HTMLElement, values: Values): void {
    for (const [name, value] of Object.entries(values)) {
      if (value === null || value === undefined) node.removeAttribute(name)
      else node.setAttribute(name, String(value))
    }
  },
  attrNS(node: HTMLElement, attributes: readonly Attribute[] | Readonly<Record<string, Attribute>>): void {
    for (const { ns, attribute, value } of Object.values(attributes)) node.setAttributeNS(ns, attribute, value)
  },
  data(node: HTMLElement, values: Values): void {
    for (const [name, value] of Object.entries(values)) {
      node.dataset[name.replace(/-(.)/g, (_, letter) => letter.toUpperCase())] = String(value)
    }
  },
  events: (node: HTMLElement, handlers: Values): void => void Object.assign(node, handlers),
}
const titles = { css: 'css', attr: 'attributes', attrNS: 'attributesNS', data: 'data', events: 'events' } as const

export type Patchers = Readonly<Record<keyof typeof writers, (id: string, values: any) => void>>

export const createDOMPatchers = (nodes: Nodes): Patchers =>
  Object.fromEntries(
    Object.entries(writers).map(([name, write]) => [
      name,
      (id: string, values: any): void => {
        const node = nodes[id]
        if (node) return write(node, values)
        console.error(
          `Cannot find node with id {${id}} to patch ${titles[name as keyof typeof titles]}. ` +
            "Either the node doesn't exist, or it was never measured, or it was measured under a different id.",
        )
      },
    ]),
  ) as unknown as Patchers

/** The elements of a document by id. Each one is looked up when it is read. */
export const nodesById = (document: Document): Nodes =>
  new Proxy({}, { get: (_, id) => (typeof id === 'string' ? (document.getElementById(id) ?? undefined) : undefined) })

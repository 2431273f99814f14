// Finds the parts of a component that an animation names, and their elements.

interface Component {
  readonly props: { readonly id?: string }
  readonly refs: Readonly<Record<string, unknown>>
}
/** The name of a part, a path of names through nested components, or an element. */
type Reference = string | readonly string[] | Element
export type References = Reference | readonly Reference[]

function partAt(component: Component, reference: Reference): unknown {
  if (reference instanceof Element) return reference
  const path = typeof reference === 'string' ? [reference] : reference
  return path.reduce<unknown>((part, name) => (part as Component | undefined)?.refs?.[name], component)
}
export const partsNamed = (component: Component, references: References): unknown[] =>
  (Array.isArray(references) ? references : [references]).flatMap(reference => partAt(component, reference) ?? [])

const elementOf = (part: unknown): Element | null =>
  part instanceof Element ? part : document.getElementById((part as Component).props?.id ?? '')
export const elementsOf = (parts: readonly unknown[]): HTMLElement[] =>
  parts.flatMap(part => (elementOf(part) as HTMLElement | null) ?? [])

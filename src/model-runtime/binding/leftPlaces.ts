// Forgets the places of components that have left the page.
import type { Component, VNode } from 'preact'
import { bindingOf, type Site } from './binding'

/** An element with three fields of the component library: what it has drawn inside, its component, and whose it is. */
type Drawn = VNode<any> & { __k?: unknown; __c?: Component & { __v?: VNode } }

export function forgetPlaces(site: Pick<Site, '$read'>, ids: readonly string[]): void {
  const { places } = bindingOf(site)
  for (const id of ids) if (!places.get(id)?.isTaken) places.delete(id)
  for (const { element, frame } of places.values()) [element, frame].forEach(release)
}

/**
 * The library draws copies of an element that it has drawn before. The first one would keep everything that was inside
 * it then.
 */
function release(element: Drawn | undefined): void {
  if (element?.__c && element.__c.__v !== element) element.__k = undefined
}

// Helpers for components that features add to the page.
import type { AddedComponent } from '../joints'

export type { AddedComponent }
export type AddedComponents = Record<string, AddedComponent>

/** Marks added components with the name of their feature in place of a page id. */
export const ownedBy = (feature: string, components: AddedComponents): AddedComponents =>
  Object.fromEntries(
    Object.entries(components).map(([id, { structure, props }]) => [
      id,
      { structure: { ...structure, id, metaData: { pageId: feature } }, ...(props && { props }) },
    ]),
  )

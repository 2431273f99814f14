// Components that features add to the page, and the element that holds those without a place of their own.
import type { AddedComponent } from '../joints'

export type { AddedComponent }
export type AddedComponents = Record<string, AddedComponent>

/** The nodes of a feature carry its name in place of a page id. */
export const ownedBy = (feature: string, components: AddedComponents): AddedComponents =>
  Object.fromEntries(
    Object.entries(components).map(([id, { structure, props }]) => [
      id,
      { structure: { ...structure, id, metaData: { pageId: feature } }, ...(props && { props }) },
    ]),
  )

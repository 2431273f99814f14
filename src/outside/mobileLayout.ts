// Finds the order in which a page's components follow each other in a single column. External packages need it to turn
// desktop pages into mobile pages.
import { getSnugLayout, splitToFragments } from '../layout/anchors/fragments'
import type { DocumentStructure } from '../page/records'

type Node = Pick<DocumentStructure, 'id' | 'layout' | 'components' | 'children'>

/**
 * Sorts row by row, and within a row column by column. Components that can't be separated into rows or columns keep
 * their order.
 */
function sortSiblings<T extends Node>(nodes: readonly T[]): readonly T[] {
  if (nodes.length < 2) return nodes
  const columnsOf = (row: readonly T[]) =>
    row.length > 1 ? splitToFragments(row, 'x').map(({ comps }) => comps) : [row]
  return splitToFragments(nodes, 'y').flatMap(({ comps }) =>
    columnsOf(comps).flatMap(column => (column.length > 1 ? nodes.filter(node => column.includes(node)) : column)),
  )
}

/** For each container, the ids of its children from top to bottom. */
function getComponentsOrder(node: Node): Record<string, string[]> {
  const children = node.components ?? node.children
  if (!children) return {}
  return Object.assign({ [node.id]: sortSiblings(children).map(({ id }) => id) }, ...children.map(getComponentsOrder))
}

export const mobileLayoutUtils = {
  splitToFragments,
  sortSiblings,
  getComponentsOrder,
  getSnugLayout(nodes?: readonly Node[]) {
    const box = getSnugLayout(nodes)
    return box && { ...box, rotationInDegrees: 0 }
  },
  translateComponents(nodes: readonly Node[], dx = 0, dy = 0): void {
    for (const { layout } of nodes) {
      if (layout) Object.assign(layout, { x: (layout.x ?? 0) + dx, y: (layout.y ?? 0) + dy })
    }
  },
}

// The order in which components follow each other in one column, for packages that turn desktop pages into mobile ones.
import { getSnugLayout, splitToFragments } from '../layout/anchors/fragments'
import type { DocumentStructure } from '../page/records'

type Node = Pick<DocumentStructure, 'id' | 'layout' | 'components' | 'children'>

/** Row by row, and column by column within a row. What overlaps both ways stays in its order. */
function sortSiblings<T extends Node>(nodes: readonly T[]): readonly T[] {
  if (nodes.length < 2) return nodes
  const columnsOf = (row: readonly T[]) => (row.length > 1 ? splitToFragments(row, 'x').map(({ comps }) => comps) : [row])
  return splitToFragments(nodes, 'y').flatMap(({ comps }) =>
    columnsOf(comps).flatMap(column => (column.length > 1 ? nodes.filter(node => column.includes(node)) : column)),
  )
}

/** The ids of the children of each container, top to bottom. */
function getComponentsOrder(node: Node): Record<string, string[]> {
  const children = node.components ?? node.children
  if (!children) return {}
  return Object.assign({ [node.id]: sortSiblings(children).map(({ id }) => id) }, ...children.map(getComponentsOrder))
}

export const mobileLayoutUtils = {
  splitToFragments, sortSiblings, getComponentsOrder,
  getSnugLayout(nodes?: readonly Node[]) {
    const box = getSnugLayout(nodes)
    return box && { ...box, rotationInDegrees: 0 }
  },
  translateComponents(nodes: readonly Node[], dx = 0, dy = 0): void {
    for (const { layout } of nodes) if (layout) Object.assign(layout, { x: (layout.x ?? 0) + dx, y: (layout.y ?? 0) + dy })
  },
}

// Which components a repeater copies.
import { own } from '../../helpers/records'
import { REPEATER_COMP_TYPE } from '../../model-runtime/constants'
import type { StructureNode } from '../../page/records'
import type { Nodes } from './pageStructure'

/** All components of a repeater's template. An inner repeater belongs to it, but not what that repeater holds. */
export function templatesOf(repeater: StructureNode, nodes: Nodes): string[] {
  const found = new Set(repeater.components)
  // The loop also visits the ids that are added to the set on the way.
  for (const id of found) {
    const node = own(nodes, id)
    if (node?.componentType !== REPEATER_COMP_TYPE) node?.components?.forEach(child => found.add(child))
  }
  return [...found].filter(id => own(nodes, id))
}

// While components are dragged in the editor, only the anchors to these components are created again. All others stay.
import { mergeRecords } from '../../model-runtime/kernel/dictionary'
import type { Anchors } from './anchor'
import { type AnchorsRequest, createChildrenAnchors } from './createAnchors'

export function renewAnchorsTo(locked: readonly string[], before: Anchors, request: AnchorsRequest): Anchors {
  const anchors = mergeRecords(before)
  for (const id of locked) {
    const node = request.nodes[id]
    if (!node) continue
    const now = mergeRecords(
      node.parent ? createChildrenAnchors(node.parent, request) : {},
      createChildrenAnchors(id, request),
    )
    for (const [from, list] of Object.entries(now)) {
      const renewed = list?.find(({ targetComponent }) => targetComponent === id)
      if (renewed) {
        anchors[from] = [...(anchors[from] ?? []).filter(({ targetComponent }) => targetComponent !== id), renewed]
      }
    }
  }
  return anchors
}

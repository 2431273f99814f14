// A line takes the room of its stroke, and at least as much as a finger finds.
import type { Layouter } from '../../layout/layouter'

const SMALLEST = 5

export const lineLayout: Layouter = {
  types: ['wysiwyg.viewer.components.FiveGridLine'],
  width: 'larger',
  height: 'larger',
  parts: ['line'],
  measure({ id, node, measures }) {
    const stroke = measures.height[`${id}line`] ?? 0
    measures.height[id] = Math.max(SMALLEST, Number.parseInt(node.dataset['borderWidth'] ?? '', 10) || 0, stroke)
    measures.minHeight[id] = stroke
  },
}

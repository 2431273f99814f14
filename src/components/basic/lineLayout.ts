// The layout of lines: a line is as high as its stroke, and at least 5 pixels.
import type { Layouter } from '../../layout/layouter'

const SMALLEST = 5

export const lineLayout: Layouter = {
  types: ['wysiwyg.viewer.components.FiveGridLine'],
  width: 'larger',
  height: 'larger',
  parts: ['line'],
  foresee: true,
  measure({ id, node, measures }) {
    const stroke = measures.height[`${id}line`] ?? 0
    measures.height[id] = Math.max(SMALLEST, Number.parseInt(node.dataset['borderWidth'] ?? '', 10) || 0, stroke)
    measures.minHeight[id] = stroke
  },
}

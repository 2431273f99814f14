// Decorative lines are as high as their stroke, which the browser measures. The server reads it from the style sheets, or
// what is below a line with a shadow or several strokes would move when the viewer arrives.
import type { Layouter } from '../../layout/layouter'
import type { LayoutRequest } from '../../layout/run'
import type { Declarations } from './texts/sheets'

const LINE = 'wysiwyg.viewer.components.FiveGridLine'

/** The layouters of a page, with one more for lines, which measures the stroke for the next one. */
export function withStrokes(
  layouters: LayoutRequest['layouters'],
  declared: (element: Element) => Declarations,
): LayoutRequest['layouters'] {
  const strokes: Layouter = {
    types: [LINE],
    foresee({ id, part, measures }, textHeight) {
      const line = part('line')
      if (!line) return
      const { height = '' } = declared(line)
      const own = height.endsWith('px') ? Number.parseFloat(height) : 0
      // Its borders, and the strokes inside.
      measures.height[`${id}line`] = Math.round(own + (textHeight(line, measures.width[id]!) ?? 0))
    },
  }
  return new Map([...layouters, [LINE, [strokes, ...(layouters.get(LINE) ?? [])]]])
}

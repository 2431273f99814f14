// A text box is as high as its text, or as wide where the text is vertical. The owner may want it larger than that.
import type { ComponentInLayout, Layouter } from '../../layout/layouter'

// Pages have hundreds of texts, and `dataset` takes five times as long.
const isVertical = ({ node }: ComponentInLayout): boolean => node.getAttribute('data-vertical-text') === 'true'

export const richTextLayout: Layouter = {
  types: ['wysiwyg.viewer.components.WRichText'],
  width: 'larger',
  height: 'larger',

  measure(component) {
    const { id, node, measures } = component
    const [content, stored, size, smallest] = isVertical(component)
      ? [node.offsetWidth, 'data-min-width', measures.width, measures.minWidth] as const
      : [node.offsetHeight, 'data-min-height', measures.height, measures.minHeight] as const
    const wanted = Number(node.getAttribute(stored)) || 0
    smallest[id] = Math.max(wanted, content)
    if (wanted || node.getAttribute('data-packed') === 'true') size[id] = smallest[id]
  },

  // It grows with its text before anybody has measured it.
  keeps: component => (isVertical(component) ? undefined : 'height'),
}

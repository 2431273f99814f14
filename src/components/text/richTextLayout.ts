// A text box is as high as its text, or as wide where the text is vertical. The owner may want it larger than that.
import type { ComponentInLayout, Layouter } from '../../layout/layouter'

const isVertical = ({ node }: ComponentInLayout): boolean => node.dataset['verticalText'] === 'true'

export const richTextLayout: Layouter = {
  types: ['wysiwyg.viewer.components.WRichText'],
  width: 'larger',
  height: 'larger',

  measure(component) {
    const { id, node, measures } = component
    const { packed, minWidth, minHeight } = node.dataset
    const [content, stored, size, smallest] = isVertical(component)
      ? [node.offsetWidth, minWidth, measures.width, measures.minWidth]
      : [node.offsetHeight, minHeight, measures.height, measures.minHeight]
    const wanted = Number(stored) || 0
    smallest[id] = Math.max(wanted, content)
    if (packed === 'true' || wanted) size[id] = smallest[id]
  },

  // It grows with its text before anybody has measured it.
  keeps: component => (isVertical(component) ? undefined : 'height'),
}

// The layout of text boxes: a box is at least as high as its text, or as wide if the text is vertical.
import type { ComponentInLayout, Layouter } from '../../layout/layouter'

// `getAttribute` is five times as fast as `dataset`, which matters with hundreds of texts on a page.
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

  // The box grows with its text by itself, so the layout needn't write its height.
  keeps: component => (isVertical(component) ? undefined : 'height'),
}

// The layout of text boxes: a box is at least as high as its text, or as wide if the text is vertical.
import type { ComponentInLayout, Layouter } from '../../layout/layouter'

// `getAttribute` is five times as fast as `dataset`, which matters with hundreds of texts on a page.
const isVertical = ({ node }: ComponentInLayout): boolean => node.getAttribute('data-vertical-text') === 'true'

/** Some boxes end with their text, whatever was designed. */
function fitContent(component: ComponentInLayout, content: number): void {
  const { id, node, measures } = component
  const [stored, size, smallest] = isVertical(component)
    ? [node.getAttribute('data-min-width'), measures.width, measures.minWidth]
    : [node.getAttribute('data-min-height'), measures.height, measures.minHeight]
  const wanted = Number(stored) || 0
  smallest[id] = Math.max(wanted, content)
  if (wanted || node.getAttribute('data-packed') === 'true') size[id] = smallest[id]
}

export const richTextLayout: Layouter = {
  types: ['wysiwyg.viewer.components.WRichText'],
  width: 'larger',
  height: 'larger',

  measure(component) {
    const { node } = component
    fitContent(component, isVertical(component) ? node.offsetWidth : node.offsetHeight)
  },
  foresee(component, textHeight) {
    const {
      id,
      node,
      measures: { height, width },
    } = component
    if (isVertical(component) || !width[id]) return
    const content = textHeight(node, width[id])
    if (content === undefined) return
    height[id] = Math.max(height[id] ?? 0, Math.round(content))
    fitContent(component, Math.round(content))
  },

  // The box grows with its text by itself, so the layout needn't write its height.
  keeps: component => (isVertical(component) ? undefined : 'height'),
}

// The layout of fields with options.
import { type Layouter, setStyle } from '../../layout/layouter'
import { foreseeLabelled, measureLabelled } from './labels'

/** Makes the field high enough for its text, its arrow and its label. */
export const comboBoxLayout: Layouter<{ minHeight: number; height: number; width: number } | undefined> = {
  types: ['wysiwyg.viewer.components.inputs.ComboBoxInput'],

  measure(component) {
    const { id, node, part, measures } = component
    const select = part('collection')
    if (!select) return undefined
    const { lineHeight, borderTopWidth } = getComputedStyle(select)
    const icon = part('icon')?.getBoundingClientRect().height
    const label = part('label')?.offsetHeight ?? 0
    const minHeight =
      Math.max(wholeNumber(lineHeight), icon === undefined ? 0 : icon + 16) + 2 * wholeNumber(borderTopWidth) + label
    const height = Math.max(measureLabelled(component) ?? select.offsetHeight, minHeight)
    const width = Math.max(node.offsetWidth, select.offsetWidth)
    measures.minHeight[id] = minHeight
    measures.height[id] = height
    measures.width[id] = width
    return { minHeight, height, width }
  },
  foresee: foreseeLabelled,
  patch: ({ node }, found) => found && setStyle(node, found),
}
const wholeNumber = (text: string): number => Number.parseInt(text, 10) || 0

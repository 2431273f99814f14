// Leaves the bar's position to its skin.
import { type Layouter, setStyle } from '../../layout/layouter'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`

/**
 * An empty value clears an inline declaration, where "0" would set one.
 */
const unplaced = { top: '', left: '', width: '', height: '' }

export const barLayouts: readonly Layouter[] = [
  {
    types: ['QuickActionBar', 'MobileActionsMenu'].map(widget),
    width: 'element',
    height: 'element',
    parts: ['actionsContainer'],
    // Records the widest action text, but 0 while the list is closed. Widths of "40px", "83.5px"
    // and "auto" give 83.5, because "auto" parses to NaN and counts as 0. The leading 0 also keeps
    // an empty list from giving -Infinity.
    measure({ id, node, measures }) {
      const texts = node.dataset['isOpen'] === 'true' ? [...node.querySelectorAll('[data-quick-action="text"]')] : []
      measures.width[`${id}maxTextWidth`] = Math.max(
        0,
        ...texts.map(text => Number.parseFloat(getComputedStyle(text).width) || 0),
      )
    },
    patch: ({ node }) => setStyle(node, unplaced),
  },
  {
    types: [widget('QuickActionBarItem')],
    width: 'element',
    height: 'element',
    patch: ({ node }) => setStyle(node, unplaced),
  },
]

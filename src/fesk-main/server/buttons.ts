// Buttons are at least as large as their labels, which can be longer than designed where they are translated. The browser
// measures them. The server knows the letters of the site's fonts, or the words would stick out until the viewer arrives.
import { memoize } from 'es-toolkit'
import { type Layouter, setStyle } from '../../layout/layouter'
import type { LayoutRequest } from '../../layout/run'
import type { LabelSize } from './texts'

const BUTTON = 'wysiwyg.viewer.components.SiteButton'

/** The layouters of a page, with one more for buttons. */
export function withLabels(layouters: LayoutRequest['layouters'], sizeOf: LabelSize): LayoutRequest['layouters'] {
  // On phones, a label gets another line before it reaches the edge of the window.
  const sizeOfLabel = memoize((label: HTMLElement) =>
    sizeOf(label, Number.parseFloat(label.style.maxWidth) || Infinity),
  )
  const labels: Layouter = {
    types: [BUTTON],
    foresee({ id, node, part, measures }) {
      const label = part('label')
      const needed = label && sizeOfLabel(label)
      for (const side of ['width', 'height'] as const) {
        const length = Math.round(needed?.[side] ?? 0)
        // Some buttons are as large as what is around them.
        if (length <= measures[side][id]! || !/px$/.test(node.style[side])) continue
        measures[side][id] = length
        setStyle(node, { [side]: length })
      }
    },
  }
  return new Map([...layouters, [BUTTON, [...(layouters.get(BUTTON) ?? []), labels]]])
}

// Buttons are at least as wide as their labels, which can be longer than designed where they are translated. The browser
// measures them. The server knows the letters of the site's fonts, or the words would stick out until the viewer arrives.
import { type Layouter, setStyle } from '../../layout/layouter'
import type { LayoutRequest } from '../../layout/run'

const BUTTON = 'wysiwyg.viewer.components.SiteButton'

/** The layouters of a page, with one more for buttons. */
export function withLabels(
  layouters: LayoutRequest['layouters'],
  lineWidth: (label: Element) => number | undefined,
): LayoutRequest['layouters'] {
  const labels: Layouter = {
    types: [BUTTON],
    foresee({ id, node, part, measures }) {
      const label = part('label')
      // Some buttons are as wide as what is around them.
      if (!label || !/px$/.test(node.style.width)) return
      // On phones, a label gets another line before it reaches the edge of the window.
      const room = Number.parseFloat(label.style.maxWidth) || Infinity
      const width = Math.min(room, Math.round(lineWidth(label) ?? 0))
      if (width <= measures.width[id]!) return
      measures.width[id] = width
      setStyle(node, { width })
    },
  }
  return new Map([...layouters, [BUTTON, [...(layouters.get(BUTTON) ?? []), labels]]])
}

// Buttons are at least as large as their labels, which can be longer than designed where they are translated. The browser
// measures them. The server knows the letters of the site's fonts, or the words would stick out until the viewer arrives.
import { memoize } from 'es-toolkit'
import { layOutButton } from '../../components/basic/siteButtonLayout'
import { type Layouter, setStyle } from '../../layout/layouter'
import { isStretchedHorizontally } from '../../layout/place'
import type { LayoutRequest } from '../../layout/run'
import type { LabelSize } from './texts'

const BUTTON = 'wysiwyg.viewer.components.SiteButton'

/** The layouters of a page, with one more for buttons. */
export function withLabels(layouters: LayoutRequest['layouters'], sizeOf: LabelSize): LayoutRequest['layouters'] {
  const sizeOfLabel = memoize((label: HTMLElement) => {
    // On phones, a label gets another line before it reaches the edge of the window.
    const room = Number.parseFloat(label.style.maxWidth) || Infinity
    const size = sizeOf(label, room)
    return size && { room, width: Math.round(size.width), height: Math.round(size.height) }
  })
  const labels: Layouter = {
    types: [BUTTON],
    foresee({ id, node, layout, part, measures }) {
      const label = part('label')
      const size = label && sizeOfLabel(label)
      if (!size) return
      const { align = '', margin } = node.dataset
      // Some buttons are as large as what is around them.
      const lengthOf = (side: 'width' | 'height'): number | undefined =>
        /px$/.test(node.style[side]) ? Number.parseFloat(node.style[side]) : undefined
      const found = layOutButton({
        designed: { width: lengthOf('width') ?? measures.width[id]!, height: measures.height[id]! },
        minHeight: 0,
        keepsWidth: false,
        isStretched: isStretchedHorizontally(layout),
        isFlex: true,
        align,
        margin: Number(margin ?? 0),
        label: { text: '', ...size, sideMargins: 0, verticalPadding: 0 },
      })
      for (const side of ['width', 'height'] as const) {
        const length = found.root[side]
        if (length === undefined || lengthOf(side) === undefined) continue
        measures[side][id] = length
        setStyle(node, { [side]: length })
      }
      setStyle(node, { minWidth: found.root.minWidth })
      setStyle(label, found.label)
    },
  }
  return new Map([...layouters, [BUTTON, [...(layouters.get(BUTTON) ?? []), labels]]])
}

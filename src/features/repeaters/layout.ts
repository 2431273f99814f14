// The layout of repeaters: each card gets the height of the tallest one in its row, and the repeater ends with its last
// row.
import { keepsDistance } from '../../layout/anchors/anchor'
import type { ComponentInLayout, Layouter } from '../../layout/layouter'
import { REPEATER_COMP_TYPE } from '../../model-runtime/constants'
import type { RepeaterNode } from './copies'
import { distancesOf, itemsPerRow } from './rows'

const repeater: Layouter = {
  types: [REPEATER_COMP_TYPE],
  foresee: true,
  width: 'element',
  height: 'element',
  inside({ structure, measures, site }, { measureTree, makeRoom }) {
    for (const card of structure.components ?? []) {
      measureTree(card)
      measures.minHeight[card] = 0
      measures.height[card] = site.node(card)?.layout?.height ?? 0
      makeRoom(card)
    }
  },
  measure({ id, structure, measures, site }) {
    const { height, minHeight, width, injectedAnchors, custom } = measures
    // Its element may still have the height of the cards that were there before.
    const { heightWithoutItems } = structure as RepeaterNode
    if (site.mechanism !== 'mesh' && heightWithoutItems !== undefined) height[id] = heightWithoutItems
    const cards = (structure.components ?? []).filter(card => height[card] !== undefined)
    if (site.mechanism === 'mesh' || !cards.length) return
    const { horizontal, vertical } = distancesOf(site.item(structure, 'propertyQuery'))
    const perRow = itemsPerRow(width[id] ?? 0, site.node(cards[0]!)?.layout?.width ?? 0, horizontal)
    let top = 0
    for (let first = 0; first < cards.length; first += perRow) {
      const row = cards.slice(first, first + perRow)
      const tallest = Math.max(...row.map(card => height[card]!))
      const isLast = first + perRow >= cards.length
      for (const card of row) {
        custom[card] = { top }
        minHeight[card] = tallest
        injectedAnchors[card] = isLast ? keepsDistance('BOTTOM_PARENT', card, id, 0) : []
      }
      top += tallest + (isLast ? 0 : vertical)
    }
    height[id] = top
    measures.containerHeightMargin[id] = 0
  },
}

const isCard = ({ structure, site }: ComponentInLayout): boolean =>
  site.node(structure.parent ?? '')?.componentType === REPEATER_COMP_TYPE

/** Cards are measured after their repeater, which has worked out their heights and tops. */
const card: Layouter = {
  types: ['wysiwyg.viewer.components.MediaContainer', 'mobile.core.components.Container'],
  foresee: true,
  measure(component) {
    const { id, measures, site } = component
    if (site.mechanism === 'mesh' || !isCard(component)) return
    measures.height[id] = measures.minHeight[id] || measures.height[id]
    measures.top[id] = measures.custom[id]?.['top']
  },
}

export const repeaterLayouts: readonly Layouter[] = [repeater, card]

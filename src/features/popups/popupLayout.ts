// Lets the box of a popup grow with its content, and keeps its alignment.
import { type Layouter, measureEdges, setStyle } from '../../layout/layouter'
import { type Docking, dockedStyle } from './PopupContainer'

/** The height for which the box was placed. At first, it is the designed height. */
const placedHeights = new WeakMap<HTMLElement, number | undefined>()

export const popupLayout: Layouter = {
  types: ['wysiwyg.viewer.components.PopupContainer'],
  height: 'larger',
  childrenFirst: true,
  parts: ['inlineContent'],

  measure: measureEdges,

  patch({ id, node, structure, measures, site }) {
    const height = measures.height[id]!
    if (site.mechanism !== 'anchors' || height === (placedHeights.get(node) ?? structure.layout?.height)) return
    placedHeights.set(node, height)
    setStyle(node, {
      marginTop: dockedStyle({ ...site.item(structure, 'propertyQuery') } as Docking, height)['marginTop'],
    })
  },
}

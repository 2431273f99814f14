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

  measure(component) {
    measureEdges(component)
    // Components that lay themselves out ask how much room their page has.
    const { id, measures, structure } = component
    const root = `ROOT_${structure.metaData?.pageId}`
    measures.width[root] = measures.width[id]
    measures.left[root] = measures.left[id]
  },

  patch({ id, node, structure, measures, site }) {
    const height = measures.height[id]!
    if (site.mechanism !== 'anchors' || height === (placedHeights.get(node) ?? structure.layout?.height)) return
    placedHeights.set(node, height)
    setStyle(node, {
      marginTop: dockedStyle({ ...site.item(structure, 'propertyQuery') } as Docking, height)['marginTop'],
    })
  },
}

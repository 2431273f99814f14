// Gives drawers the height of the window, and keeps them and fixed buttons below the banner of free sites.
import { type ComponentInLayout, type Layouter, setStyle } from '../../layout/layouter'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const isFullHeight = ({ layout: { docked } }: ComponentInLayout): boolean => Boolean(docked?.top && docked.bottom)
const isFixedOnPhones = ({ layout, site }: ComponentInLayout): boolean =>
  site.isMobileView && Boolean(layout.fixedPosition)

export const popupLayouts: readonly Layouter[] = [
  {
    types: [widget('MenuContainer')],
    height: 'element',
    parts: ['container', 'inlineContentParent', 'inlineContent', 'overlay'],
    measure(component) {
      const { id, node, measures } = component
      delete measures.shrinkableContainer[id]
      delete measures.minHeight[id]
      if (isFullHeight(component)) {
        measures.height[id] = measures.minHeight[id] = measures.height['screen'] ?? 0
        measures.shrinkableContainer[id] = true
      }
      if (component.layout.docked?.left && component.layout.docked.right && node.clientWidth)
        measures.width[id] = node.clientWidth
      // With grids, the drawer is in a layer over the window.
      return (node.offsetParent as HTMLElement | null)?.offsetTop ?? 0
    },
    patch(component, layerTop) {
      if (!isFullHeight(component)) return
      // Below a fixed header's banner, the drawer itself begins lower.
      const { id, measures, site } = component
      const marginTop = Math.max(0, site.bannerHeight - (measures.top[id] ?? 0) - layerTop)
      setStyle(component.part('inlineContent'), { marginTop })
    },
  },
  {
    types: ['MenuToggle', 'InlinePopupToggle'].map(widget),
    measure(component) {
      if (isFixedOnPhones(component)) component.measures.top[component.id] = component.layout.y
    },
    patch(component) {
      if (isFixedOnPhones(component)) setStyle(component.node, { marginTop: component.site.bannerHeight })
    },
  },
]

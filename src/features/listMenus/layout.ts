// Makes vertical menus as large as their entries. Nested lists open downwards, or upwards near the bottom of the
// window.
import { asHighAsContent } from '../../layout/contentHeight'
import { type Layouter, setStyle } from '../../layout/layouter'
import { EXPANDABLE, TINY, VERTICAL } from './types'

const verticalMenuLayout: Layouter<number> = {
  types: [VERTICAL],
  parts: ['menuContainer'],
  measure({ id, measures }) {
    const [width, height] = [measures.width[`${id}menuContainer`], measures.height[`${id}menuContainer`]]
    if (width && height) {
      measures.width[id] = width
      measures.height[id] = height
    }
    return window.scrollY
  },
  patch({ id, node, measures, site }, scrolled) {
    if (site.isMobileView) return
    const top = (measures.absoluteTop[id] ?? 0) - scrolled
    const isHigh = Math.floor((measures.height['screen'] ?? 0) / 2) > top
    node.dataset['openDirection'] = `subMenuOpenDir-${isHigh ? 'down' : 'up'}`
  },
}

/** A closed menu is as high as its button. It keeps below the banner of free sites. */
const tinyMenuLayout: Layouter<boolean> = {
  types: [TINY],
  parts: ['menuButton', 'menuItems', 'menuContainer'],
  measure({ id, measures }) {
    const header = document.getElementById('SITE_HEADER')
    measures.height[id] = measures.height[`${id}menuButton`] ?? measures.height[id]
    return Boolean(header) && getComputedStyle(header!).position === 'fixed'
  },
  patch({ layout, part, site }, isHeaderFixed) {
    const room = layout.fixedPosition && !isHeaderFixed ? site.bannerHeight : 0
    setStyle(part('menuButton'), { marginTop: room })
    setStyle(part('menuContainer'), { paddingTop: site.bannerHeight || '' })
  },
}

export const listMenuLayouts: readonly Layouter[] = [
  verticalMenuLayout,
  tinyMenuLayout,
  { types: [EXPANDABLE], width: 'element' },
  asHighAsContent([EXPANDABLE]),
]

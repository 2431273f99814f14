// Makes vertical menus as large as their entries. Nested lists open downwards, or upwards near the bottom of the
// window, and at the side that the owner has chosen, unless only the other one has room.
import { asHighAsContent } from '../../layout/contentHeight'
import { type ComponentInLayout, type Layouter, setStyle } from '../../layout/layouter'
import { EXPANDABLE, HIGHEST_PAGE_LIST, TINY, VERTICAL } from './types'

const ROW = 44
/** The room that the skin leaves between two entries. */
const gapOf = (skin = ''): number => (/Separated|Ribbons/.test(skin) ? 6 : skin.includes('Separators') ? 1 : 0)

/** The entries can be higher than designed, so that a finger finds them, and some skins leave room between them. */
const foreseeEntries: Layouter['foresee'] = ({ id, node, part, structure, measures }) => {
  const count = part('menuContainer')?.children.length
  const row = Number.parseFloat(node.style.getPropertyValue('--row')) || ROW
  if (count) measures.height[id] = count * row + (count - 1) * gapOf(structure.skin)
}

const limitPageList = ({ id, measures }: ComponentInLayout): void => {
  measures.height[id] = Math.min(measures.height[id] ?? 0, HIGHEST_PAGE_LIST)
}

/** The menu's place in the window, and the room beside it. */
export interface AroundMenu {
  top: number
  width: number
  room: Record<string, number>
  screenHeight: number
}
export function aroundMenu(node: HTMLElement): AroundMenu {
  const { top, left, right, width } = node.getBoundingClientRect()
  const room = { left, right: document.documentElement.clientWidth - right }
  return { top, width, room, screenHeight: window.innerHeight }
}
export function turnLists(node: HTMLElement, { top, width, room, screenHeight }: AroundMenu): void {
  // A list is at least as wide as the menu, and so is one beside it.
  const needed = width * (node.querySelector('ul ul ul') ? 2 : 1)
  const { openSide = 'right' } = node.dataset
  const otherSide = openSide === 'left' ? 'right' : 'left'
  node.dataset['opensTo'] = room[openSide]! < needed && room[otherSide]! >= needed ? otherSide : openSide
  node.dataset['openDirection'] = `subMenuOpenDir-${Math.floor(screenHeight / 2) > top ? 'down' : 'up'}`
}
/** A list that would end outside the window moves along its entry, as far as that takes. */
export function keepInWindow(list: HTMLElement): void {
  list.style.translate = ''
  const { top, bottom } = list.getBoundingClientRect()
  const shift = Math.max(-top, Math.min(0, document.documentElement.clientHeight - bottom))
  if (shift) list.style.translate = `0 ${shift}px`
}

const verticalMenuLayout: Layouter<{ scrolled: number; around: AroundMenu } | undefined> = {
  types: [VERTICAL],
  parts: ['menuContainer'],
  foresee(component, textHeight) {
    if (component.site.isMobileView) limitPageList(component)
    else foreseeEntries(component, textHeight)
  },
  measure(component) {
    const { id, node, measures, site } = component
    if (site.isMobileView) return void limitPageList(component)
    const [width, height] = [measures.width[`${id}menuContainer`], measures.height[`${id}menuContainer`]]
    if (width && height) {
      measures.width[id] = width
      measures.height[id] = height
    }
    return { scrolled: window.scrollY, around: aroundMenu(node) }
  },
  patch({ id, node, measures }, found) {
    if (!found) return
    const top = (measures.absoluteTop[id] ?? 0) - found.scrolled
    turnLists(node, { ...found.around, top, width: measures.width[id] ?? 0 })
  },
}

/** A closed menu is as high as its button. It keeps below the banner of free sites, and so does a list over the window. */
const tinyMenuLayout: Layouter<boolean> = {
  types: [TINY],
  parts: ['menuButton', 'menuItems', 'menuContainer'],
  measure({ id, measures }) {
    const header = document.getElementById('SITE_HEADER')
    measures.height[id] = measures.height[`${id}menuButton`] ?? measures.height[id]
    return Boolean(header) && getComputedStyle(header!).position === 'fixed'
  },
  patch({ layout, node, part, site }, isHeaderFixed) {
    const room = layout.fixedPosition && !isHeaderFixed ? site.bannerHeight : 0
    setStyle(part('menuButton'), { marginTop: room })
    const coversWindow = node.dataset['classic'] === 'false'
    setStyle(part('menuContainer'), { paddingTop: (coversWindow && site.bannerHeight) || '' })
  },
}

export const listMenuLayouts: readonly Layouter[] = [
  verticalMenuLayout,
  tinyMenuLayout,
  { types: [EXPANDABLE], width: 'element', foresee: foreseeEntries },
  asHighAsContent([EXPANDABLE]),
]

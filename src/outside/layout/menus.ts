// The layout of horizontal and vertical menus, for packages that draw one themselves. Ours are laid out by the same
// functions.
import { listMenuLayouts } from '../../features/listMenus/layout'
import { VERTICAL } from '../../features/listMenus/types'
import { fitMenu, partsOf } from '../../fesk-custom-elements'
import { type Layouter, setStyle } from '../../layout/layouter'
import { layoutOf } from './layoutOf'

const HORIZONTAL = 'wysiwyg.viewer.components.menus.DropDownMenu'

function fit(menu: HTMLElement): (() => void) | undefined {
  const parts = partsOf(menu)
  return parts && menu.offsetWidth ? fitMenu(menu, parts, () => fit(menu)?.()) : undefined
}
const rowLayout: Layouter<(() => void) | undefined> = {
  types: [HORIZONTAL],
  measure: ({ node, site }) => (site.isMobileView ? undefined : fit(node)),
  patch({ node }, write) {
    if (!write) return
    write()
    // Packages cut their menu off until its buttons fit. The list opens outside of it.
    setStyle(node, { overflowX: 'visible' })
  },
}

/** On phones a menu is one list to choose from, which fills it. */
const listOnPhones = (type: string, name: string): Layouter => ({
  types: [type],
  measure({ id, measures: { width, height }, site }) {
    if (!site.isMobileView) return
    width[id + name] = width[id]
    height[id + name] = height[id]
  },
  patch({ id, measures: { width, height }, part, site }) {
    if (site.isMobileView) setStyle(part(name), { width: width[id + name], height: height[id + name] })
  },
})

/** Packages hand over the window first. On a server there is none. */
function withWindow({ measure, patch }: ReturnType<typeof layoutOf>) {
  return {
    measure(window: Window | undefined, ...given: Parameters<typeof measure>): void {
      if (window) measure(...given)
    },
    patch,
  }
}

export const menuLayout = {
  dropDown: withWindow(layoutOf(HORIZONTAL, [rowLayout, listOnPhones(HORIZONTAL, 'navContainer')])),
  vertical: withWindow(layoutOf(VERTICAL, [...listMenuLayouts, listOnPhones(VERTICAL, 'menuContainer')])),
}

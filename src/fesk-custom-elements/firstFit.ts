// A small script in pages that the server has drawn. It fits the buttons of menus before the browser shows them. The
// menu's own code loads later, and would move the buttons visibly.
import { fitButtons } from './menuButtons'

/**
 * The server calls this in a script after each menu. The script removes itself, because the viewer expects no element
 * there.
 */
function fitMenu(): void {
  const script = document.currentScript
  const menu = script?.previousElementSibling
  script?.remove()
  const row = menu instanceof HTMLElement && document.getElementById(`${menu.id}itemsContainer`)
  if (!row || !menu.offsetWidth) return
  // Tells the page's styles that the buttons have their widths.
  menu.dataset['fitted'] = ''
  fitButtons(menu, row, [...row.children] as HTMLElement[]).write()
}

Object.assign(window, { fitMenu })

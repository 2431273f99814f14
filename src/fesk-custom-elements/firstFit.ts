// A small script in the page itself, for pages whose markup the server has drawn. It fits each menu before the browser
// shows it. The menu's own element comes later, and would move the buttons under the visitor's eyes.
import { fitButtons } from './menuButtons'

/** The server calls this in a script right behind each menu. The script removes itself: the viewer knows none there. */
function fitMenu(): void {
  const script = document.currentScript
  const menu = script?.previousElementSibling
  script?.remove()
  const row = menu instanceof HTMLElement && document.getElementById(`${menu.id}itemsContainer`)
  if (!row || !menu.offsetWidth) return
  // The page's styles no longer help to spread the buttons.
  menu.dataset['fitted'] = ''
  fitButtons(menu, row, [...row.children] as HTMLElement[]).write()
}

Object.assign(window, { fitMenu })

// What gets the focus, the place that an address names, and the next page of a text come into view below a header that
// stays in the window.
import { decoded } from '../../helpers/addresses/address'
import { haveOwnScriptsRun } from '../../helpers/visitor/documentWaits'
import { coveredHeight } from '../../place/covered'
import { leaveRoom } from '../../place/room'
import { moveWindow } from '../../place/window'

export const keepClearOfHeader = (window: Window): void =>
  window.addEventListener(
    'keydown',
    ({ key, target }) => {
      const isWriting = key !== 'Tab' && (target as Element).closest?.('header :is(input, textarea)')
      // Who writes in a header that sticks sees his letters. The browser would scroll up for each of them.
      if (isWriting) leaveRoom(window, 0)
      else if (/^(Tab|Page.+| )$/.test(key)) leaveRoom(window)
    },
    true,
  )

/** Shows the place that the address names below the header. */
export function openPlace(window: Window): void {
  const { document } = window
  const element = document.getElementById(decoded(window.location.hash.slice(1)))
  // Without the server's markup, the browser hasn't found the place. In the markup it looks only after the last of the
  // owner's scripts, and then it needs the room, too. Who has scrolled on since stays where he is. A line more or less
  // above the place is no scrolling: Safari doesn't follow when texts there get other heights.
  const wasThere = window.scrollY || (window.clientSideRender === false && haveOwnScriptsRun(document))
  if (!element?.getClientRects().length) return
  // The server's page may have made room for the header already.
  const room = Number.parseFloat(getComputedStyle(element).scrollMarginTop) || 0
  const { top } = element.getBoundingClientRect()
  if (wasThere && Math.abs(top - room) > 30) return
  leaveRoom(window)
  moveWindow(window, { top: window.scrollY + top - coveredHeight(window) })
}

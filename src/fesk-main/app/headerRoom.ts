// A header that stays in the window covers what is below it. The browser knows nothing of this when it scrolls by itself:
// to what gets the focus, to the place that an address names, and by a window's height.
import { decoded } from '../../helpers/addresses/address'
import { haveOwnScriptsRun } from '../../helpers/visitor/documentWaits'
import { coveredHeight } from '../../place/covered'
import { moveWindow } from '../../place/window'

const SHEET = 'header-room'
/** What stands in the banner of free sites, and in headers that stay. Pages may have headers of their own, and not all of those do. */
const insideHeaders = (window: Window): string =>
  [...window.document.querySelectorAll('#QUV_ADS, #SITE_CONTAINER header[id]')]
    .filter(header => /fixed|sticky/.test(window.getComputedStyle(header).position))
    .map(({ id }) => `#${CSS.escape(id)} *`)
    .join()

/** Called before the browser scrolls, because another window or page may have another header. */
function leaveRoom(window: Window, room = coveredHeight(window)): void {
  const { document } = window
  document.documentElement.style.scrollPaddingTop = room ? `${room}px` : ''
  // The server's page has made room for the place in the address alone. Together it would be twice as much.
  // What stands in such a header is always in view, but the browser would scroll for it, too. Lists that scroll inside
  // the header take this back, or their entries would stay hidden above the list's edge.
  const rule = room
    ? `${insideHeaders(window)}{scroll-margin-top:-${room}px;scroll-padding-top:${room}px}:target{scroll-margin-top:0}`
    : ''
  const sheet = document.getElementById(SHEET) ?? document.createElement('style')
  if (sheet.textContent === rule) return
  sheet.id = SHEET
  sheet.textContent = rule
  document.head.append(sheet)
}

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

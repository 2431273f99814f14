// A header that stays in the window covers what is below it. The browser knows nothing of this when it moves the window by
// itself, and would also hold on to a text behind the header.
import { coveredHeight } from './covered'

const SHEET = 'header-room'
/** What stands in the banner of free sites, and in headers that stay. Pages may have headers of their own, and not all of those do. */
const insideHeaders = (window: Window): string =>
  [...window.document.querySelectorAll('#QUV_ADS, #SITE_CONTAINER header[id]')]
    .filter(header => /fixed|sticky/.test(window.getComputedStyle(header).position))
    .map(({ id }) => `#${CSS.escape(id)} *`)
    .join()

/** Called before the browser may scroll, because another window or page may have another header. */
export function leaveRoom(window: Window, room = coveredHeight(window)): void {
  const { document } = window
  // The server's page has made room for the place in the address alone. Together it would be twice as much.
  // What stands in such a header is always in view, but the browser would scroll for it, too. Lists that scroll inside
  // the header take this back, or their entries would stay hidden above the list's edge.
  const rule = room
    ? `${insideHeaders(window)}{scroll-margin-top:-${room}px;scroll-padding-top:${room}px}:target{scroll-margin-top:0}`
    : ''
  const sheet = document.getElementById(SHEET) ?? document.createElement('style')
  if (sheet.textContent === rule) return
  document.documentElement.style.scrollPaddingTop = room ? `${room}px` : ''
  sheet.id = SHEET
  sheet.textContent = rule
  document.head.append(sheet)
}

// A header that stays in the window covers what is below it. The browser knows nothing of this when it scrolls by itself:
// to what gets the focus, and to the place that an address names.
import { decoded } from '../../helpers/addresses/address'
import { stickyHeight } from '../../view-model/structure/places'

/** Called before the browser scrolls, because another window or page may have another header. */
function leaveRoom(window: Window): void {
  const { document } = window
  const header = document.getElementById('SITE_HEADER')
  const isFixed = header && getComputedStyle(header).position === 'fixed'
  const room = isFixed ? header.offsetTop + header.offsetHeight : stickyHeight(window)
  document.documentElement.style.scrollPaddingTop = room ? `${room}px` : ''
}

export function keepClearOfHeader(window: Window): void {
  const { document } = window
  window.addEventListener('keydown', ({ key }) => void (key === 'Tab' && leaveRoom(window)), true)
  const element = document.getElementById(decoded(window.location.hash.slice(1)))
  // Without the server's markup, the browser hasn't found the place. Who has scrolled on since stays where he is.
  const wasThere = window.scrollY || window.clientSideRender === false
  if (!element || (wasThere && Math.abs(element.getBoundingClientRect().top) > 1)) return
  leaveRoom(window)
  element.scrollIntoView({ behavior: 'instant' })
}

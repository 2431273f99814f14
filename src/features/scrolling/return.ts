// Brings the visitor back to the place at which he had left a page.
import { unseenAbove } from '../../helpers/visitor/enlarged'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { movePlace } from './blocker'
import { holdWindow } from './windowHold'

/** After so many milliseconds the visitor reads what he sees, and wants to stay there. */
const PATIENCE = 10_000

/**
 * Scrolls to a place. If the page ends before it, this goes on while the page grows: an application may only now say how
 * long its list is. `from` is where the page stood when the visitor came. Who has scrolled since stays where he is.
 */
export function returnToPlace(this: ViewerSite, seen: number, from?: number): void {
  const window = this.$read(windowObject)
  const page = window?.document.getElementById('SITE_CONTAINER')
  if (!window || !page) return
  const place = Math.max(0, seen - unseenAbove(window))
  movePlace(this, place)
  leavePlace(window, holdWindow(this))
  const { href } = window.location
  const ending = new AbortController()
  const end = (): void => ending.abort()
  const stops = [from ?? window.scrollY]
  let height = 0
  const goOn = (): void => {
    // A list that only shows yet that it loads is lower than the page before it. Then the browser scrolls up, and back
    // as soon as it can.
    const { scrollHeight, clientHeight } = window.document.documentElement
    height = scrollHeight
    const isOurs = (stop: number) => Math.abs(window.scrollY - Math.min(stop, scrollHeight - clientHeight)) <= 1
    // The page may have begun at its top, but only the visitor goes back there.
    const known = stops.filter((stop, index) => stop || index === stops.length - 1)
    if (!known.some(isOurs) || window.location.href !== href) return end()
    // Many owners let the window glide to places (`scroll-behavior`). Who returns hasn't left.
    window.scrollTo({ top: place, behavior: 'instant' })
    if (window.scrollY > place - 1) return end()
    // On a page that is only a little shorter, its end shows most of what he saw.
    if (place - window.scrollY > window.innerHeight / 2) showFrame(window, page)
    stops.push(window.scrollY)
  }
  goOn()
  if (ending.signal.aborted) return
  const growth = new ResizeObserver(goOn)
  // An application that gets lower may leave the window without a change of the page's height.
  for (const box of [page, ...page.getElementsByTagName('quv-iframe')]) growth.observe(box)
  // Below the site, the owner's codes add reviews and comments, which come later and are in none of these boxes.
  const looking = window.setInterval(() => window.document.documentElement.scrollHeight > height && goOn(), 200)
  const timer = window.setTimeout(end, PATIENCE)
  ending.signal.addEventListener('abort', () => {
    growth.disconnect()
    window.clearInterval(looking)
    window.clearTimeout(timer)
  })
  for (const type of ['pointerdown', 'keydown'])
    window.addEventListener(type, end, { capture: true, signal: ending.signal })
}

/**
 * A gallery above the place may become as high as before only now, and then the visitor sees again what he saw. The
 * browser would keep in the window what stands there until then. It may do so once he scrolls or presses something.
 */
function leavePlace(window: Window, release: () => void): void {
  const ending = new AbortController()
  const end = (): void => {
    release()
    window.clearTimeout(timer)
    ending.abort()
  }
  const timer = window.setTimeout(end, PATIENCE)
  for (const type of ['wheel', 'pointerdown', 'keydown'])
    window.addEventListener(type, end, { capture: true, passive: true, signal: ending.signal })
}

/**
 * Browsers let frames rest that nobody sees. An application above the window could never say how long it is, so the end
 * of the last one stays in sight. Films and maps don't grow.
 */
function showFrame(window: Window, page: Element): void {
  const boxes = [...page.querySelectorAll('quv-iframe iframe')].map(frame => frame.getBoundingClientRect())
  const ends = boxes.filter(({ height, top }) => height && top < window.innerHeight).map(({ bottom }) => bottom)
  const last = Math.max(...ends)
  if (ends.length && last < 1) window.scrollBy({ top: last - window.innerHeight / 2, behavior: 'instant' })
}

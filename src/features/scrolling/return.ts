// Brings the visitor back to the place at which he had left a page.
import { unseenAbove } from '../../helpers/visitor/enlarged'
import { holdWindow } from '../../place/holders'
import { standsAt } from '../../place/remembered'
import { awaitPlace, moveWindow, scrollPlaceOf } from '../../place/window'
import { windowObject } from '../../view-model/input/browser'
import { kept, type ViewerSite } from '../../view-model/input/inputModel'
import { movePlace } from './blocker'

/** After so many milliseconds the visitor reads what he sees, and wants to stay there. */
const PATIENCE = 10_000

const returning = kept(() => ({ end: (): void => {} }))

/**
 * Scrolls to a place, and leaves the window there until the visitor does something. If the page ends before it, this goes
 * on while the page grows: an application may only now say how long its list is. And a gallery above the place may become as
 * high as before only now. `from` is where the page stood when the visitor came. Who has scrolled since stays where he is.
 */
export function returnToPlace(this: ViewerSite, seen: number, from?: number): void {
  const window = this.$read(windowObject)
  const page = window?.document.getElementById('SITE_CONTAINER')
  if (!window || !page) return
  const { document } = window
  const { documentElement: root } = document
  if (from !== undefined && !standsAt(window, from)) return
  const { href } = window.location
  const place = Math.max(0, seen - unseenAbove(window))
  let [height, stands] = [0, 0]
  const goOn = (): void => {
    if (window.location.href !== href) return end()
    height = root.scrollHeight
    moveWindow(window, { top: seen })
    // On a page that is only a little shorter, its end shows most of what he saw.
    if (place - window.scrollY > window.innerHeight / 2) showFrame(window, page)
    stands = window.scrollY
    awaitPlace(window, seen)
  }
  const growth = new ResizeObserver(goOn)
  const ending = new AbortController()
  const { signal } = ending
  const release = holdWindow(document)
  const end = (): void => {
    release()
    growth.disconnect()
    window.clearInterval(looking)
    window.clearTimeout(timer)
    ending.abort()
  }
  this.$read(returning).end()
  this.$read(returning).end = end
  movePlace(this, seen)
  // Below the site, the owner's codes add reviews and comments, which come later and are in none of these boxes.
  const looking = window.setInterval(() => root.scrollHeight > height && goOn(), 200)
  const timer = window.setTimeout(end, PATIENCE)
  goOn()
  // An application that gets lower may leave the window without a change of the page's height.
  for (const box of [page, ...page.getElementsByTagName('quv-iframe')]) growth.observe(box)
  for (const type of ['wheel', 'pointerdown', 'keydown'])
    window.addEventListener(type, end, { capture: true, passive: true, signal })
  document.addEventListener('scroll', () => [stands, place].some(stop => standsAt(window, stop)) || end(), {
    passive: true,
    signal,
  })
}

/**
 * Browsers let frames rest that nobody sees. An application above the window could never say how long it is, so the end
 * of the last one stays in sight. Films and maps don't grow.
 */
function showFrame(window: Window, page: Element): void {
  const boxes = [...page.querySelectorAll('quv-iframe iframe')].map(frame => frame.getBoundingClientRect())
  const ends = boxes.filter(({ height, top }) => height && top < window.innerHeight).map(({ bottom }) => bottom)
  const last = Math.max(...ends)
  if (ends.length && last < 1) moveWindow(window, { top: scrollPlaceOf(window) + last - window.innerHeight / 2 })
}

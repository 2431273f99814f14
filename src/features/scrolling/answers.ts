// Scrolls the window, and blocks scrolling while something covers the page.
import { unseenAbove } from '../../helpers/visitor/enlarged'
import { moveWindow, scrollPlaceOf } from '../../place/window'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { ScrollTarget } from '../../view-model/structure/places'
import type { Glide, Listener } from '.'

export {
  onHeightChanged,
  registerScrollBlockedListener,
  registerScrollingLayer,
  setSiteScrollingBlocked,
  setSiteScrollingBlockedForModal,
} from './blocker'
export { returnToPlace } from './return'

/**
 * Milliseconds after which scrolling counts as finished. Older browsers send no event, and the visitor can interrupt
 * it.
 */
const LONGEST_GLIDE = 1500

let callbackCount = 0

/** Scrolls the window. The callback runs afterwards, or at once if there is nothing to scroll. */
export function scrollSiteTo(this: ViewerSite, x: number, y: number, callback?: Listener | (() => void)): void {
  const window = this.$read(windowObject)
  if (!window) return
  const { scrollX, scrollY } = window
  moveWindow(window, { left: x, top: y, behavior: 'auto' })
  const hasMoved = window.scrollX !== scrollX || window.scrollY !== scrollY
  if (!hasMoved) (callback as (() => void) | undefined)?.()
  else if (callback) this.setCallback(String(++callbackCount), callback)
}

/** Scrolls smoothly, or at once for visitors who prefer less motion. */
export function animatedScrollTo(
  this: ViewerSite,
  { x, y, element }: ScrollTarget,
  { isAtOnce, aim, aims = 5, onUpdate, onComplete }: Glide = {},
): void {
  const window = this.$read(windowObject)
  if (!window) return
  const scroller = element ?? window
  const box = element ?? window.document.documentElement
  const unseen = element ? 0 : unseenAbove(window)
  const end = Math.max(0, Math.min(y - unseen, box.scrollHeight - (element ? box.clientHeight : window.innerHeight)))
  const isThere = (): boolean => Math.abs(end - box.scrollTop) < 1
  const isCalm = isAtOnce || this.$model.AccessibilityAspect.prefersReducedMotion
  const way: ScrollToOptions = { ...(x !== undefined && { left: x }), top: y, behavior: isCalm ? 'instant' : 'smooth' }
  // Without a movement, the browser sends no event. What grows above may move the page there as the glide begins.
  const isGliding = !isCalm && !isThere()
  if (element) element.scrollTo(way)
  else moveWindow(window, way)
  if (!isGliding) return onComplete?.()

  const arrive = () => {
    window.clearTimeout(timer)
    scroller.removeEventListener('scrollend', look)
    if (onUpdate) scroller.removeEventListener('scroll', onUpdate)
    // What changes after he has arrived moves nobody. But each advertisement on the way may have moved the place again.
    const now = aims > 0 && isThere() && aim?.()
    if (now && Math.abs(now.y - y) > 1) animatedScrollTo.call(this, now, { aim, aims: aims - 1, onUpdate, onComplete })
    else onComplete?.()
  }
  // The event can belong to an earlier jump, so the position is checked.
  const look = () => isThere() && arrive()
  const timer = window.setTimeout(arrive, LONGEST_GLIDE)
  scroller.addEventListener('scrollend', look)
  if (onUpdate) scroller.addEventListener('scroll', onUpdate)
}

export function scrollSiteBy(this: ViewerSite, x: number, y: number, callback?: () => void): void {
  const window = this.$read(windowObject)
  if (!window) return
  moveWindow(window, { left: window.scrollX + x, top: scrollPlaceOf(window) + y, behavior: 'auto' })
  if (callback) window.requestAnimationFrame(callback)
}

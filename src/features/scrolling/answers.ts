// Moves the window for a visitor who follows a link, and keeps the page still behind what covers it.
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { Glide, Listener } from '.'
import type { ScrollTarget } from '../../view-model/structure/places'

export * from './blocker'

/** Longer than any browser glides. Older ones don't tell when they have arrived, and a visitor may turn elsewhere. */
const LONGEST_GLIDE = 1500

let callbackCount = 0

/** The callback runs when the browser has scrolled, or at once where there is nothing to scroll. */
export function scrollSiteTo(this: ViewerSite, x: number, y: number, callback?: Listener | (() => void)): void {
  const window = this.$read(windowObject)
  if (!window) return
  const { scrollX, scrollY } = window
  window.scrollTo(x, y)
  const hasMoved = window.scrollX !== scrollX || window.scrollY !== scrollY
  if (!hasMoved) (callback as (() => void) | undefined)?.()
  else if (callback) this.setCallback(String(++callbackCount), callback)
}

/** The browser glides there. Visitors who like it calm are there at once. */
export function animatedScrollTo(
  this: ViewerSite,
  { y, element }: ScrollTarget,
  { isAtOnce, onUpdate, onComplete }: Glide = {},
): void {
  const window = this.$read(windowObject)
  if (!window) return
  const scroller = element ?? window
  const box = element ?? window.document.documentElement
  const end = Math.max(0, Math.min(y, box.scrollHeight - (element ? box.clientHeight : window.innerHeight)))
  const isThere = (): boolean => Math.abs(end - box.scrollTop) < 1
  const isCalm = isAtOnce || this.$model.AccessibilityAspect.prefersReducedMotion
  scroller.scrollTo({ top: y, behavior: isCalm ? 'instant' : 'smooth' })
  // Where nothing moves, the browser tells of no end.
  if (isCalm || isThere()) return onComplete?.()

  const arrive = () => {
    window.clearTimeout(timer)
    scroller.removeEventListener('scrollend', look)
    if (onUpdate) scroller.removeEventListener('scroll', onUpdate)
    onComplete?.()
  }
  // A jump just before this ends only now.
  const look = () => isThere() && arrive()
  const timer = window.setTimeout(arrive, LONGEST_GLIDE)
  scroller.addEventListener('scrollend', look)
  if (onUpdate) scroller.addEventListener('scroll', onUpdate)
}

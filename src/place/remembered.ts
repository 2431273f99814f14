// The visitor's place on a page, as the history remembers it.
import { coveredPlaceOf, returns, scrollPlaceOf } from './window'

/** Whether the window stands there, or at the end of a page that has become shorter. */
export function standsAt(window: Window, top: number): boolean {
  const covered = coveredPlaceOf(window)
  // Below a popup or a chat there is no page to scroll, so each place would seem to be its end.
  if (covered !== undefined) return Math.abs(covered - top) <= 1
  const { documentElement: root } = window.document
  return Math.abs(window.scrollY - Math.min(top, root.scrollHeight - root.clientHeight)) <= 1
}

/** Who hasn't scrolled since he came back belongs where he had been, even if the page is still too short for that. */
export function placeToRemember(window: Window): number {
  const awaited = returns.get(window)
  return awaited && standsAt(window, awaited.stands) ? awaited.place : scrollPlaceOf(window)
}

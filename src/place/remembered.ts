// The visitor's place on a page, as the history remembers it.
import { returns, scrollPlaceOf } from './window'

/** Whether the window stands there, or at the end of a page that has become shorter. */
export function standsAt({ scrollY, document: { documentElement: root } }: Window, top: number): boolean {
  return Math.abs(scrollY - Math.min(top, root.scrollHeight - root.clientHeight)) <= 1
}

/** Who hasn't scrolled since he came back belongs where he had been, even if the page is still too short for that. */
export function placeToRemember(window: Window): number {
  const awaited = returns.get(window)
  return awaited && standsAt(window, awaited.stands) ? awaited.place : scrollPlaceOf(window)
}

// Returns to the scroll position that the entry of the browser's history remembers.
import { awaitPlace, moveWindow, scrollPlaceOf } from '../../place/window'

export interface EntryState {
  latestScrollY?: number
  /**
   * What had the focus when the visitor left the page: the id of the element, or of the closest one around it that has
   * an id, a space, and the address of the link. " seen" follows if the focus showed, as it does for keys.
   */
  focusedId?: string
  /** Whether a zoomed picture is open, and the entry before this one is its page. */
  isOverPage?: boolean
}

/**
 * Restores the scroll position after a reload. The browser can't do it itself, because the page is still empty when it
 * tries. `goOn` does the rest, on a page that isn't long enough yet.
 */
export function returnToScroll(window: Window, goOn: (place: number, from: number) => void): void {
  const { latestScrollY } = (window.history.state ?? {}) as EntryState
  // Who has scrolled on the server's page already is where he wants to be.
  const isToReturn = latestScrollY && !window.startWatch?.hasScrolled
  // Reading `scrollY` makes the browser lay out the page, so it is read last, and only if necessary.
  // In the older address format the fragment names the page, and no place on it.
  if (!isToReturn || !/^(#!|$)/.test(window.location.hash)) return
  if (!window.scrollY) moveWindow(window, { top: latestScrollY })
  // Also who is there already: what grows above him now, such as advertisements, was there when he left.
  if (scrollPlaceOf(window) >= latestScrollY + 1) return
  awaitPlace(window, latestScrollY)
  goOn(latestScrollY, window.scrollY)
}

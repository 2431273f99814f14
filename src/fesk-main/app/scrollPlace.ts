// Remembers the scroll position in the entries of the browser's history.
import { awaitPlace, moveWindow, placeToRemember, scrollPlaceOf } from '../../place/window'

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

/** The page counts as at rest after so many milliseconds without a scroll event. */
const REST = 100

/**
 * Restores the scroll position after a reload. The browser can't do it itself, because the page is still empty when it
 * tries. `goOn` does the rest, on a page that isn't long enough yet.
 */
export function returnToScroll(window: Window, goOn: (place: number, from: number) => void): void {
  const { history, location } = window
  const { latestScrollY } = (history.state ?? {}) as EntryState
  // Who has scrolled on the server's page already is where he wants to be.
  const isToReturn = latestScrollY && !window.startWatch?.hasScrolled
  // Reading `scrollY` makes the browser lay out the page, so it is read last, and only if necessary.
  // In the older address format the fragment names the page, and no place on it.
  if (isToReturn && /^(#!|$)/.test(location.hash)) {
    if (!window.scrollY) moveWindow(window, { top: latestScrollY })
    // Also who is there already: what grows above him now, such as advertisements, was there when he left.
    if (scrollPlaceOf(window) < latestScrollY + 1) {
      awaitPlace(window, latestScrollY)
      goOn(latestScrollY, window.scrollY)
    }
  }
  // A listener for the page's end would keep browsers from restoring the page without a reload. Not all browsers have
  // the event "scrollend", and some refuse more than a hundred changes of the history in half a minute.
  let timer = 0
  const note = (): void => {
    clearTimeout(timer)
    // Who goes back several pages quickly may be at another one's entry by then.
    const { state } = history
    timer = window.setTimeout(
      () => state === history.state && history.replaceState({ ...state, latestScrollY: placeToRemember(window) }, ''),
      REST,
    )
  }
  window.addEventListener('scroll', note, { passive: true })
  // Who has pinched the page larger moves within the window first.
  window.visualViewport?.addEventListener('scroll', note, { passive: true })
  // Jumps to a fragment don't ask us before they leave the page's entry. The browser has scrolled before to a place that
  // the address names, and after "back" it may still be on its way elsewhere.
  if (!isToReturn) note()
}

// How far down the page the visitor was: each entry of the browser's history remembers it.

export interface EntryState {
  latestScrollY?: number
  /** A picture is open over a page, and the entry before this one is that page alone. */
  isOverPage?: boolean
}

/** The page counts as at rest after so many milliseconds without a scroll event. */
const REST = 100

/**
 * After a reload the browser wants to scroll back while the page is still empty. So the entry remembers the place, and the
 * first render returns to it.
 */
export function returnToScroll(window: Window): void {
  const { history, location } = window
  const { latestScrollY } = (history.state ?? {}) as EntryState
  // Asking where the window is scrolled to lays the whole page out: only now, when it matters.
  if (latestScrollY && !location.hash && !window.scrollY) window.scrollTo(0, latestScrollY)
  // A listener for the page's end would keep browsers from restoring the page without a reload. Not all browsers have the
  // event "scrollend", and some refuse more than a hundred changes of the history in half a minute.
  let timer = 0
  window.addEventListener('scroll', () => {
    clearTimeout(timer)
    timer = window.setTimeout(() => history.replaceState({ ...history.state, latestScrollY: window.scrollY }, ''), REST)
  }, { passive: true })
}

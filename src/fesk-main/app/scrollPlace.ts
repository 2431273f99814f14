// How far down the page the visitor was: each entry of the browser's history remembers it.

export interface EntryState {
  latestScrollY?: number
  /** A picture is open over a page, and the entry before this one is that page alone. */
  isOverPage?: boolean
}

/** In milliseconds. */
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
  // When the page goes it is too late, or costs browsers their way back without loading. Some don't tell when a scroll has ended,
  // and some refuse to write a hundred times in half a minute.
  let timer = 0
  window.addEventListener('scroll', () => {
    clearTimeout(timer)
    timer = window.setTimeout(() => history.replaceState({ ...history.state, latestScrollY: window.scrollY }, ''), REST)
  }, { passive: true })
}

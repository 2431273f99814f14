// Writes the entries of the browser's history: their addresses, and what they remember of their page.
import { toUrl } from '../../helpers/addresses/address'
import { LIGHTBOX } from '../../helpers/addresses/slashFormat'
import { showsFocus } from '../../helpers/visitor/keyFocus'
import { hasBegunToWrite } from '../../helpers/visitor/writing'
import type { NavigationInfo } from '../../page/records'
import { placeToRemember } from '../../place/remembered'
import type { EntryState } from './scrollPlace'

/**
 * A site may be open under another host than the published one, such as "www". The history takes only addresses of the
 * open host.
 */
function underThisName(address: string, { origin, protocol }: Location): string {
  const written = address.replace(/^https?:/, () => protocol)
  const url = toUrl(written)
  return url && url.origin !== origin ? origin + url.href.slice(url.origin.length) : written
}

/** Most links in texts and posts have no id. Their address tells them apart. */
function focusedIdIn({ activeElement }: Document): string {
  const seen = activeElement && showsFocus(activeElement) ? ' seen' : ''
  return `${activeElement?.closest('[id]')?.id} ${activeElement?.getAttribute('href')}${seen}`
}

interface Addresses {
  next: string
  /** The browser's address as we would write it, or it would seem to be another page's. */
  current: string
}

/**
 * Writes the next page's address to the browser's history, and returns the address that the browser then shows. The
 * entry of the page that is left remembers its scroll position and focus. The entry of a zoomed picture remembers
 * whether its page is the entry before it. Then closing the picture goes back one entry: with a second entry for the
 * page, the Back button would seem to do nothing.
 */
export function updateHistory(window: Window, page: NavigationInfo, { next, current }: Addresses): string {
  const { history, location, document } = window
  const { skipHistory, replaceHistory, imageZoom, title = '' } = page
  const written = underThisName(next, location)
  // The browser writes the home page with a "/" at its end.
  const [to, from] = [toUrl(written), toUrl(underThisName(current, location))]
  // In the older address format the fragment names the page.
  const isSamePage = to !== undefined && to.pathname === from?.pathname && !to.hash.startsWith('#!')
  const { isOverPage } = (history.state ?? {}) as EntryState
  if (replaceHistory && isOverPage && isSamePage && !imageZoom) {
    history.back()
    return to.href
  }
  const here = placeToRemember(window)
  const latestScrollY = page.leftAt ?? here
  // The same page keeps its scroll position, and another one opens at its top.
  const place = { latestScrollY: isSamePage || page.shouldDisableScrollToTop ? here : 0 }
  const state = (isOver: boolean | undefined): EntryState =>
    imageZoom && isOver ? { ...place, isOverPage: true } : place
  if (replaceHistory) history.replaceState(state(isOverPage), title, written)
  else if (!skipHistory && to?.href !== from?.href) {
    // Where he writes by now can be out of sight after "back".
    const focusedId = hasBegunToWrite(document) ? undefined : focusedIdIn(document)
    history.replaceState({ ...history.state, latestScrollY, focusedId }, document.title)
    // The picture may be open already, and only come in another language.
    history.pushState(state(isSamePage && !from?.searchParams.has(LIGHTBOX)), title, written)
  }
  return location.href
}

/** The page counts as at rest after so many milliseconds without a scroll event. */
const REST = 100

/** From now on, the entry of each page remembers where the visitor is on it. */
export function notePlace(window: Window): void {
  const { history, location, startWatch } = window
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
  // He may have scrolled before this code came. But where the address names a place, the browser itself may still be on
  // its way from there to the one that the entry remembers.
  const isOnItsWay = history.state?.latestScrollY && !startWatch?.hasScrolled && /^#[^!]/.test(location.hash)
  if (!isOnItsWay) note()
}

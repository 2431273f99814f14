// What follows when the visitor goes back or forward, when the next page is loaded, and when it can't be.
//
// After "back" and "forward" the browser shows the other entry's address at once, while the page behind it still has to
// load. So the entry of the shown page and the browser's own can differ for a while. All of this only answers the
// visitor, so it loads right after the first render.
import { loadAnew } from '../../helpers/visitor/written'
import {
  type HostInstance,
  type HostNavigationInfo,
  type HostNavigationInfos,
  isOtherPageDrawn,
} from '../../host-model'
import { navigationInfos, navigationUrl, urlAsWritten } from '../../host-model/viewer'
import { isAlike } from '../../model-runtime'
import { entryOf, type HistoryStep, placeOf, type Visit } from './history'
import { updateHistory } from './historyEntries'
import * as steps from './historySteps'
import type { EntryState } from './scrollPlace'

/** Where the browser's history stands. */
type State =
  /** There is no viewer yet, and the first page is loading. */
  | 'starting'
  /** At the entry of the page that is shown. The page of a link may be loading. */
  | 'here'
  /** At another entry, whose page is loading. */
  | 'away'
  /** The same in older browsers. They don't tell entries apart, so we can't return to that of the shown page. */
  | 'adrift'
  /** On the way back to the entry of the page that is shown, because the other one is no longer wanted. */
  | 'returning'

/** What can happen, and what we know of it. */
interface Events {
  /** "Back" or "forward" has led to another page. */
  moved: EntryState | null
  /** "Back", "forward" or a link has led to another place on the page. So does closing a zoomed picture. */
  jumped: EntryState | null
  /** The browser is at the entry of the shown page again, before the other one was loaded. */
  returned: EntryState | null
  /** The page is loaded to which "back" or "forward" has led. */
  entryReady: HostNavigationInfos
  /** A link's page is loaded. */
  linkReady: HostNavigationInfos
  /** A popup opens, or closes onto the page whose address the browser shows. */
  popupChanged: HostNavigationInfos
  /** The next page or popup can't be loaded. */
  failed: HostNavigationInfo
  /** The page itself can't be loaded with which the viewer starts, or which it draws anew for the other view. */
  firstFailed: HostNavigationInfo
}
type Step<T> = (this: HostInstance, visit: Visit, given: T) => void

/** What follows: where the history stands then, and what we do. What isn't listed can't happen, or changes nothing. */
const table: { [S in State]: { [E in keyof Events]?: [State, Step<Events[E]>] } } = {
  starting: {
    moved: ['starting', steps.startThere],
    jumped: ['starting', steps.scroll],
    firstFailed: ['starting', steps.showErrorPage],
  },
  here: {
    moved: ['away', steps.load],
    jumped: ['here', steps.scroll],
    entryReady: ['here', steps.show],
    linkReady: ['here', steps.show],
    popupChanged: ['here', steps.showAtThisEntry],
    failed: ['here', steps.offerAnotherTry],
    firstFailed: ['here', steps.showErrorPage],
  },
  away: {
    moved: ['away', steps.load],
    jumped: ['away', steps.load],
    returned: ['here', steps.stay],
    entryReady: ['here', steps.show],
    // The link's entry belongs after the one of the page on which the visitor found it.
    linkReady: ['returning', steps.returnFirst],
    popupChanged: ['returning', steps.returnFirst],
    failed: ['returning', steps.returnAndOfferAnotherTry],
    firstFailed: ['away', steps.showErrorPage],
  },
  adrift: {
    moved: ['adrift', steps.load],
    jumped: ['adrift', steps.load],
    entryReady: ['here', steps.show],
    linkReady: ['here', steps.show],
    popupChanged: ['here', steps.showAtThisEntry],
    failed: ['adrift', steps.showErrorPage],
    firstFailed: ['adrift', steps.showErrorPage],
  },
  returning: {
    moved: ['away', steps.load],
    jumped: ['away', steps.load],
    returned: ['here', steps.showWhatWaits],
    linkReady: ['returning', steps.returnFirst],
    popupChanged: ['returning', steps.returnFirst],
    failed: ['returning', steps.offerAnotherTry],
    firstFailed: ['returning', steps.showErrorPage],
  },
}

/** The visitor's way through the history. `history.ts` tells what happens, and keeps it until this code is there. */
export function createWay(visit: Visit) {
  const { window } = visit
  const { location } = window
  let state: State = 'starting'
  followOthersAddresses(visit)

  function happen<E extends keyof Events>(host: HostInstance, event: E, given: Events[E]): void {
    if (state === 'starting' && host.$model.feskInstance) state = 'here'
    const [next, act] = table[state][event] ?? []
    if (!next) return
    state = next === 'away' && !entryOf(window) ? 'adrift' : next
    act!.call(host, visit, given)
  }

  /** Whether the browser's address names this page, however it is written. */
  const isAtItsAddress = ({ $read }: HostInstance): boolean =>
    placeOf($read(navigationUrl)) === placeOf(urlAsWritten($read, location.href))

  return {
    goToEntry: (entry: string): void => steps.goToEntry(window, entry),
    writeEntry: updateHistory,

    /** The browser has gone to another entry by itself. */
    follow(host: HostInstance, { state: remembered, hasUAVisualTransition }: HistoryStep): void {
      const before = visit.place
      visit.isSwipe = hasUAVisualTransition
      visit.place = placeOf(location.href)
      const isLeft = state === 'away' || state === 'returning'
      if (isLeft && entryOf(window) === visit.shownEntry) happen(host, 'returned', remembered)
      else happen(host, visit.place === before ? 'jumped' : 'moved', remembered)
    },

    /** Everything for the next page is loaded. */
    enter(host: HostInstance, infos: HostNavigationInfos): void {
      const shown = host.$model.feskInstance!.$model.navigationInfos
      if (infos === visit.last || isAlike(infos, shown)) return
      const { primaryPage, popupPage } = infos
      const isFromHistory = (popupPage ?? primaryPage)?.skipHistory
      const isPopup = popupPage || (shown.popupPage && !primaryPage?.fragment && isAtItsAddress(host))
      happen(host, isFromHistory ? 'entryReady' : isPopup ? 'popupChanged' : 'linkReady', infos)
    },

    /** The document of a page can't be loaded. */
    fail(host: HostInstance, pageId: string, isGone: boolean): void {
      // After Back, or in a tab that it restores, the browser starts the page as it was before the owner changed the site.
      const isOutdated = isGone && ['navigate', 'back_forward'].includes(visitType(window))
      if (isOutdated && pageId === 'masterPage') return loadAnew(window)
      const isIt = (page: HostNavigationInfo | undefined): boolean => page?.pageId === pageId
      const { primaryPage, popupPage } = host.$read(navigationInfos)
      const failed = [popupPage, primaryPage].find(isIt)
      if (!failed) return
      const shown = host.$model.feskInstance?.$model.navigationInfos ?? { primaryPage, popupPage }
      if (isOutdated && isIt(shown.primaryPage)) return loadAnew(window)
      // What the server has drawn can be read without us, and its links lead on.
      if (isIt(shown.primaryPage) && isServersPageThere(window, host)) return window.startWatch?.giveUp()
      if (isIt(shown.primaryPage) || isIt(shown.popupPage)) return happen(host, 'firstFailed', failed)
      if (!isGone) return happen(host, 'failed', failed)
      // A popup has no address to lead to. The visitor stays, and his next try loads the page as it is now.
      if (failed !== primaryPage) return happen(host, 'failed', { ...failed, isGone })
      // The owner has changed the site since this page was opened. Only the server knows what is at that address now.
      if (failed.skipHistory) location.reload()
      else steps.leaveToNextPage(window, host)
    },
  }
}

/**
 * Browser extensions and the owner's scripts change the query of the address, and often take "utm_source" and the like
 * out of it. The next link to a place would then seem to lead to another page, and to its top. Older browsers don't
 * tell.
 */
function followOthersAddresses(visit: Visit): void {
  const { navigation, location } = visit.window
  ;(navigation as Navigation | undefined)?.addEventListener('currententrychange', ({ navigationType, from }) => {
    // In the older address format, a link can name another page that way.
    if (location.hash.startsWith('#!')) return
    const before = from.url ?? ''
    const isLinkToPlace = navigationType === 'push' && before.split('#')[0] === location.href.split('#')[0]
    const isRenamed = navigationType === 'replace' && placeOf(before) === visit.place
    // An entry that a script adds belongs to the page, too. "Back" from there leads to no other one.
    if (isLinkToPlace || isRenamed) visit.place = placeOf(location.href)
  })
}

/** Whether the page still stands as the server drew it. */
const isServersPageThere = ({ isStreaming }: Window, { $model, $read }: HostInstance): boolean =>
  isStreaming && !$model.renderPhase && !$read(isOtherPageDrawn)

/** How the browser came to this page. On the server it is empty. */
export function visitType({ performance }: Window): string {
  const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  return visit?.type ?? ''
}

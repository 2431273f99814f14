// Hears when the visitor goes back or forward, and when the next page is ready or can't be loaded. What follows then is
// in `historyTable.ts`, which loads right after the first render.
import { whileVisitorWaits } from '../../helpers/visitor/patience'
import type { HostInstance, HostNavigationInfos } from '../../host-model'
import { navigationUrl } from '../../host-model/viewer'
import { isAlike, type ViewerLogger } from '../../model-runtime'
import type * as Table from './historyTable'
import type { EntryState } from './scrollPlace'

/** What we know of the visitor's way through the history. */
export interface Visit {
  window: Window
  /** The browser's key for the entry of the shown page. Older browsers have none. */
  shownEntry: string | undefined
  /** The address that the browser showed last, without its fragment. */
  place: string
  /** What the entry remembered to which "back" or "forward" has led. */
  remembered: EntryState | null
  /** Whether he has swiped, so that the browser has shown him that page under his finger already. */
  isSwipe?: boolean | undefined
  /** The last navigation that the viewer got. */
  last?: HostNavigationInfos
  /** What is shown once the browser is at the entry of the shown page again. */
  waiting?: HostNavigationInfos | undefined
}

/** A step through the history, or where it stands. */
export type HistoryStep = Pick<History, 'state'> & Partial<Pick<PopStateEvent, 'hasUAVisualTransition'>>

export const entryOf = ({ navigation }: Window): string | undefined =>
  (navigation as Navigation | undefined)?.currentEntry?.key

/** The address without its fragment, unless that names the page. */
export const placeOf = (address: string): string => address.split(/#(?!!)/)[0]!

type Way = ReturnType<typeof Table.createWay>

export function createHistoryLibrary(window: Window, logger: Pick<ViewerLogger, 'captureError'>) {
  const { location, history } = window
  const visit: Visit = { window, shownEntry: entryOf(window), place: placeOf(location.href), remembered: null }
  let way: Way | undefined
  async function load(): Promise<Way> {
    const { createWay } = await import('./historyTable')
    return (way ??= createWay(visit))
  }

  /** Calls `act` once the code is there, or `instead` if it can't be loaded or takes too long. */
  function go(act: (way: Way) => void, instead?: () => void): void {
    if (way) return act(way)
    const code = load().catch(load)
    const known = instead ? whileVisitorWaits(code) : code
    known.then(
      found => (found ? act(found) : instead!()),
      error => {
        logger.captureError(new Error('The code for the history could not be loaded.', { cause: error }))
        instead?.()
      },
    )
  }

  return {
    goToEntry: (entry: string): void => way?.goToEntry(entry),
    writeEntry: async (...given: Parameters<Way['writeEntry']>): Promise<string> => (await load()).writeEntry(...given),

    /** Called right after the first render. */
    loadHistory: load,

    listenToHistory(this: HostInstance): void {
      takeScrollingOver(window)
      const follow = (step: HistoryStep): void =>
        go(
          known => known.follow(this, step),
          () => location.reload(),
        )
      window.addEventListener('popstate', follow)
      // The visitor may have gone back before this code was loaded.
      visit.place = placeOf(this.$model.navigationModel.rawUrl)
      if (visit.place !== placeOf(location.href)) follow(history)
    },

    /** Called as soon as everything for the next page is loaded. */
    donePreparingNavigation(this: HostInstance, infos: HostNavigationInfos): void {
      const { feskInstance: viewer, navigationModel } = this.$model
      if (!viewer || !navigationModel.feskInstanceNavigateCallback) return
      if (isAlike(infos, viewer.$model.navigationInfos)) return
      go(
        known => known.enter(this, infos),
        () => location.assign(this.$read(navigationUrl)),
      )
    },

    /** Called when the document of a page can't be loaded. It `isGone` where the server says that there is none. */
    pageFailed(this: HostInstance, pageId: string, isGone: boolean): void {
      go(known => known.fail(this, pageId, isGone))
    },
  }
}

/**
 * Lets the viewer restore scroll positions when the visitor goes from page to page. The browser would scroll the old
 * page while the next one is still loading. After reloads, and on the way from other sites, the browser still does it.
 */
function takeScrollingOver(window: Window): void {
  const { history } = window
  if (!('scrollRestoration' in history)) return
  history.scrollRestoration = 'manual'
  window.addEventListener('pagehide', () => void (history.scrollRestoration = 'auto'))
  // WebKit scrolls a page that comes back from its cache only when it next draws it, and not if we take over before.
  window.addEventListener('pageshow', () => setTimeout(() => void (history.scrollRestoration = 'manual'), 500))
}

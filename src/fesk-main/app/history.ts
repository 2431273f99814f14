// Keeps the browser's history up to date, and shows the right page after "back" and "forward".
import { parseUrl, toUrl } from '../../helpers/addresses/address'
import type { HostInstance, HostNavigationInfo } from '../../host-model'
import {
  currentUrl,
  infosOfAddress,
  navigationUrl,
  resolvedSiteData,
  resolveNavigationInfo,
  tellPlatform,
} from '../../host-model/viewer'
import { isAlike } from '../../model-runtime'
import type { NavigationInfos } from '../../page/records'
import { setProtocol } from './addressFunctions'
import type { EntryState } from './scrollPlace'

/**
 * A site may be open under another host than the published one, such as "www". The history takes only addresses of the
 * open host.
 */
function underThisName(address: string, { origin, protocol }: Location): string {
  const written = setProtocol(address, protocol)
  const url = toUrl(written)
  return url && url.origin !== origin ? origin + url.href.slice(url.origin.length) : written
}

const focusedIdIn = ({ activeElement, body }: Document): string | undefined =>
  activeElement && activeElement !== body ? activeElement.closest('[id]')?.id : undefined

/**
 * Writes the new address to the browser's history, and returns the address that the browser then shows. The entry of
 * the page that is left remembers its scroll position and focus. The entry of a zoomed picture remembers whether its
 * page is the entry before it. Then closing the picture goes back one entry: with a second entry for the page, the Back
 * button would seem to do nothing.
 */
export function updateHistory(window: Window, { primaryPage = {} }: NavigationInfos, address: string): string {
  const { history, location, document, scrollY } = window
  const { skipHistory, replaceHistory, imageZoom, title = '' } = primaryPage
  const written = underThisName(address, location)
  // The browser writes the home page with a "/" at its end.
  const next = toUrl(written)
  // In the older address format the fragment names the page.
  const isSamePage = next?.pathname === location.pathname && !next.hash.startsWith('#!')
  const { isOverPage } = (history.state ?? {}) as EntryState
  if (replaceHistory && isOverPage && isSamePage && !imageZoom) {
    history.back()
    return next.href
  }
  // The same page keeps its scroll position, and another one opens at its top.
  const place = { latestScrollY: isSamePage ? scrollY : 0 }
  const state = (isOver: boolean | undefined): EntryState =>
    imageZoom && isOver ? { ...place, isOverPage: true } : place
  if (replaceHistory) history.replaceState(state(isOverPage), title, written)
  else if (!skipHistory && next?.href !== location.href) {
    history.replaceState({ ...history.state, latestScrollY: scrollY, focusedId: focusedIdIn(document) }, document.title)
    history.pushState(state(isSamePage), title, written)
  }
  return location.href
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
  window.addEventListener('pageshow', () => void (history.scrollRestoration = 'manual'))
}

/** The browser's key of the current history entry. Older browsers have none. */
const entryOf = ({ navigation }: Window): string | undefined =>
  (navigation as Navigation | undefined)?.currentEntry?.key

/** The address without its fragment, unless that names the page. */
const placeOf = (address: string): string => address.split(/#(?!!)/)[0]!

export function createHistoryLibrary(window: Window) {
  const { location, history } = window
  let committed: NavigationInfos | undefined
  let place = placeOf(location.href)
  /** The entry of the page that is shown. After "back", the current entry differs until the next page is loaded. */
  let shownEntry = entryOf(window)
  let stateOnArrival: EntryState | null = null
  /** What waits until the browser is at the shown page's entry again. */
  let afterReturn: (() => void) | undefined
  const isAway = (): boolean => shownEntry !== undefined && entryOf(window) !== shownEntry

  function follow(host: HostInstance, state: EntryState | null): void {
    const before = place
    place = placeOf(location.href)
    // Only the fragment has changed: a jump to another part of the page, or back from there.
    if (place === before) {
      shownEntry = entryOf(window)
      if (state?.latestScrollY !== undefined) window.scrollTo(0, state.latestScrollY)
      return
    }
    host.setPendingDynamicPageInfo(null)
    // There is no viewer yet, so the first page is simply read from the new address.
    if (!host.$model.feskInstance) {
      host.setNavigationInfos({})
      host.setParsedUrl(null)
      return host.setRawUrl(location.href)
    }
    // The visitor has returned before the other page was loaded, so nothing changes.
    const waiting = afterReturn
    afterReturn = undefined
    if (shownEntry && !isAway()) {
      const { feskInstance: viewer } = host.$model
      history.replaceState({ ...state, latestScrollY: window.scrollY }, '')
      if (waiting) return waiting()
      viewer.setNavigationInteractedStarted(false)
      return host.setNavigationInfos(viewer.$model.navigationInfos)
    }
    stateOnArrival = state
    const site = host.$read(resolvedSiteData)
    const info = resolveNavigationInfo(site, location.href)
    // The address belongs to no page of the viewer, so the server must answer it.
    if (!info) return location.reload()
    const { latestScrollY: restoreScrollTo = 0, focusedId: restoreFocusTo } = state ?? {}
    const primaryPage: HostNavigationInfo = {
      ...info,
      skipHistory: true,
      restoreScrollTo,
      ...(restoreFocusTo && { restoreFocusTo }),
    }
    host.setNavigationInfos(infosOfAddress(site, primaryPage))
  }

  const goToEntry = (entry: string): void => {
    const { committed, finished } = window.navigation.traverseTo(entry)
    // Both promises are rejected if the visitor goes elsewhere meanwhile.
    void Promise.allSettled([committed, finished])
  }

  return {
    goToEntry,

    /**
     * After "back" or "forward" to a page that couldn't be loaded, the browser returns to the page that is still shown.
     * Returns the key of the entry that it leaves, for another try.
     */
    returnToShownEntry(): string | undefined {
      const entry = entryOf(window)
      if (!isAway()) return undefined
      // Meanwhile the visitor may have scrolled the page that is shown.
      history.replaceState(stateOnArrival, '')
      goToEntry(shownEntry!)
      return entry
    },

    listenToHistory(this: HostInstance): void {
      takeScrollingOver(window)
      // If nobody has scrolled so far, the page is at its top. Jumps to a fragment don't ask us before they leave it.
      history.replaceState({ latestScrollY: 0, ...history.state }, '')
      window.addEventListener('popstate', ({ state }) => follow(this, state))
      // The visitor may have gone back before this code was loaded.
      place = placeOf(this.$model.navigationModel.rawUrl)
      if (place !== placeOf(location.href)) follow(this, history.state)
    },

    /** Makes the viewer show the next page, as soon as everything for that page is loaded. */
    donePreparingNavigation(this: HostInstance, infos: NavigationInfos): void {
      const { feskInstance: viewer, navigationModel } = this.$model
      const navigate = navigationModel.feskInstanceNavigateCallback
      if (!viewer || !navigate || infos === committed || isAlike(infos, viewer.$model.navigationInfos)) return
      if (!infos.primaryPage?.skipHistory && isAway()) {
        // The visitor followed a link while "back" was still loading its page. The link's entry belongs after the one
        // of the page on which he found it.
        afterReturn = () => this.$call('donePreparingNavigation', infos)
        return void this.$call('returnToShownEntry')
      }
      committed = infos
      // After "back" or "forward" the browser already shows the address, with the query that it had then.
      const address = infos.primaryPage?.skipHistory ? parseUrl(location.href) : this.$read(currentUrl)
      this.setParsedUrl(address)
      try {
        place = placeOf(infos.popupPage ? location.href : updateHistory(window, infos, this.$read(navigationUrl)))
      } catch (error) {
        // The page is shown anyway, without an entry in the history.
        viewer.$call('captureError', new Error('The history takes no entry.', { cause: error }), {})
      }
      shownEntry = entryOf(window)
      // The page's title and search tags still belong to the page before.
      if (infos.primaryPage?.skipHistory) viewer.setServersPageLeft(true)
      viewer.setCurrentUrl(address)
      tellPlatform(this, viewer)
      navigate(infos)
    },
  }
}

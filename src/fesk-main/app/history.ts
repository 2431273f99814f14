// Keeps the browser's history up to date, and shows the right page after "back" and "forward".
import { parseUrl, toUrl } from '../../helpers/addresses/address'
import type { HostInstance, HostNavigationInfo } from '../../host-model'
import {
  currentUrl, infosOfAddress, navigationUrl, resolvedSiteData, resolveNavigationInfo, tellPlatform,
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

/**
 * Writes the new address to the browser's history, and returns the address that the browser then shows. The entry of
 * the page that is left remembers its scroll position. The entry of a zoomed picture remembers whether its page is the
 * entry before it. Then closing the picture goes back one entry: with a second entry for the page, the Back button
 * would seem to do nothing.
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
  if (replaceHistory) history.replaceState(imageZoom && isOverPage ? { isOverPage } : null, title, written)
  else if (!skipHistory && next?.href !== location.href) {
    history.replaceState({ ...history.state, latestScrollY: scrollY }, document.title)
    history.pushState(imageZoom && isSamePage ? { isOverPage: true } : null, title, written)
  }
  return location.href
}

function setManualScrollRestoration({ history }: Window, isManual: boolean): void {
  if ('scrollRestoration' in history) history.scrollRestoration = isManual ? 'manual' : 'auto'
}

/** The address without its fragment, unless that names the page. */
const placeOf = (address: string): string => address.split(/#(?!!)/)[0]!

export function createHistoryLibrary(window: Window) {
  const { location, history } = window
  let committed: NavigationInfos | undefined
  let place = placeOf(location.href)

  function follow(host: HostInstance, state: EntryState | null): void {
    const before = place
    place = placeOf(location.href)
    // Only the fragment has changed: a jump to another part of the page.
    if (place === before) return
    host.setPendingDynamicPageInfo(null)
    // There is no viewer yet, so the first page is simply read from the new address.
    if (!host.$model.feskInstance) {
      host.setNavigationInfos({})
      host.setParsedUrl(null)
      return host.setRawUrl(location.href)
    }
    const site = host.$read(resolvedSiteData)
    const info = resolveNavigationInfo(site, location.href)
    // The address belongs to no page of the viewer, so the server must answer it.
    if (!info) return location.reload()
    // The browser would scroll while the page that is left still stands, and no further than that one reaches.
    const restoreScrollTo = state?.latestScrollY
    if (restoreScrollTo) setManualScrollRestoration(window, true)
    const where = restoreScrollTo === undefined ? {} : { restoreScrollTo }
    const primaryPage: HostNavigationInfo = { ...info, skipHistory: true, ...where }
    host.setNavigationInfos(infosOfAddress(site, primaryPage))
  }

  return {
    setManualScrollRestoration: (isManual: boolean): void => setManualScrollRestoration(window, isManual),

    listenToHistory(this: HostInstance): void {
      window.addEventListener('popstate', ({ state }) => follow(this, state))
      // The visitor may have gone back before this code was loaded.
      place = placeOf(this.$model.navigationModel.rawUrl)
      follow(this, history.state)
    },

    /** Makes the viewer show the next page, as soon as everything for that page is loaded. */
    donePreparingNavigation(this: HostInstance, infos: NavigationInfos): void {
      const { feskInstance: viewer, navigationModel } = this.$model
      const navigate = navigationModel.feskInstanceNavigateCallback
      if (!viewer || !navigate || infos === committed || isAlike(infos, viewer.$model.navigationInfos)) return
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
      // The page's title and search tags still belong to the page before.
      if (infos.primaryPage?.skipHistory) viewer.setServersPageLeft(true)
      viewer.setCurrentUrl(address)
      tellPlatform(this, viewer)
      navigate(infos)
    },
  }
}

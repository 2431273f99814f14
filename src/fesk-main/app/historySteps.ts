// The steps that follow when the history changes, or when the next page is loaded. `historyTable.ts` says when.
import { parseUrl } from '../../helpers/addresses/address'
import { withPlace } from '../../helpers/addresses/place'
import { isOutsidePage } from '../../helpers/look/outsidePage'
import { errorPages } from '../../helpers/settings'
import { isWriting, noteFocus } from '../../helpers/visitor/writing'
import { isFilledIn, keepWritten, returnWritten } from '../../helpers/visitor/written'
import type { HostInstance, HostNavigationInfo, HostNavigationInfos } from '../../host-model'
import {
  currentUrl,
  infosOfAddress,
  navigationInfos,
  navigationUrl,
  resolvedSiteData,
  resolveNavigationInfo,
  tellPlatform,
  urlAsWritten,
} from '../../host-model/viewer'
import type { ParsedUrl } from '../../page/records'
import { placeToRemember } from '../../place/remembered'
import { moveWindow } from '../../place/window'
import { entryOf, placeOf, type Visit } from './history'
import { updateHistory } from './historyEntries'
import type { EntryState } from './scrollPlace'

// ---- After "back" and "forward"

/** The first page is simply read from the new address. */
export function startThere(this: HostInstance, visit: Visit): void {
  visit.shownEntry = entryOf(visit.window)
  this.setPendingDynamicPageInfo(null)
  this.setNavigationInfos({})
  this.setParsedUrl(null)
  this.setRawUrl(visit.window.location.href)
}

export function load(this: HostInstance, visit: Visit, state: EntryState | null): void {
  const { location } = visit.window
  visit.remembered = state
  visit.waiting = undefined
  noteFocus(visit.window.document)
  this.setPendingDynamicPageInfo(null)
  const site = this.$read(resolvedSiteData)
  const info = resolveNavigationInfo(site, location.href)
  // The address belongs to no page of the viewer, so the server must answer it.
  if (!info || isCovered(visit.window)) return location.reload()
  const { latestScrollY: restoreScrollTo = 0, focusedId: restoreFocusTo } = state ?? {}
  const primaryPage: HostNavigationInfo = {
    ...info,
    skipHistory: true,
    restoreScrollTo,
    ...(restoreFocusTo && { restoreFocusTo }),
  }
  const infos = infosOfAddress(site, primaryPage)
  // At a popup's address, the page behind it is another one. The place belongs to that, and the way there.
  const way = { restoreScrollTo, ...(visit.isSwipe && { transition: 'none' }) }
  this.setNavigationInfos({ ...infos, primaryPage: { ...infos.primaryPage!, ...way } })
}

/**
 * Whether the owner's booking calendar, chat or the like lies over the whole page. It would stay over the one to which
 * "back" leads, and the visitor would see nothing happen. It leaves when that one loads anew, unless this would cost him
 * what he has written.
 */
function isCovered(window: Window): boolean {
  const { document, innerWidth, innerHeight } = window
  const page = document.getElementById('SITE_CONTAINER')?.getBoundingClientRect()
  if (!page || isFilledIn(window)) return false
  return [0.1, 0.5, 0.9].every(part => {
    const y = innerHeight * part
    const seen = document.elementFromPoint(innerWidth * part, y)
    // What the owner has put above or below the site covers nothing.
    return seen && y > page.top && y < page.bottom && isOutsidePage(seen)
  })
}

export function scroll(this: HostInstance, visit: Visit, state: EntryState | null): void {
  visit.shownEntry = entryOf(visit.window)
  // Without a place, the window stays where it is.
  if (state?.latestScrollY !== undefined) moveWindow(visit.window, { top: state.latestScrollY })
}

/** The entry has remembered where the visitor had left it. Meanwhile he may have scrolled the page. */
const rememberPlace = (window: Window, state: EntryState | null): void =>
  window.history.replaceState({ ...state, latestScrollY: placeToRemember(window) }, '')

export function stay(this: HostInstance, { window }: Visit, state: EntryState | null): void {
  rememberPlace(window, state)
  giveUpNextPage(this)
}

/** The page that is shown stays, and whatever still loads for the next one changes nothing. */
export function giveUpNextPage(host: HostInstance): void {
  const viewer = host.$model.feskInstance!
  viewer.setNavigationInteractedStarted(false)
  host.setPendingDynamicPageInfo(null)
  host.setNavigationInfos(viewer.$model.navigationInfos)
}

/**
 * The browser loads the next page as a whole, because this one is outdated. It may keep this one for "back". There it
 * would still go on to the next page, and tell that parts of it are missing, so it loads anew. Only what the visitor has
 * written there is worth more. Where the browser doesn't keep the page, he finds that in the new one.
 */
export function leaveToNextPage(window: Window, host: HostInstance): void {
  const address = withPlace(host.$read(navigationUrl), host.$read(navigationInfos).primaryPage?.anchorData)
  giveUpNextPage(host)
  // Who follows another link meanwhile goes there, instead of seeing it here until the first page comes.
  host.$model.feskInstance!.setIsNavigationOff(true)
  keepWritten(window)
  window.addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return
    // The page that stays has it still, and its entry forgets it.
    if (isFilledIn(window)) returnWritten(window)
    else window.location.reload()
  })
  window.location.assign(address)
}

export function showWhatWaits(this: HostInstance, visit: Visit, state: EntryState | null): void {
  const { window, waiting } = visit
  rememberPlace(window, state)
  visit.waiting = undefined
  if (waiting) this.$call('donePreparingNavigation', waiting)
}

// ---- When the next page is loaded

/** Shows the page. Its address gets an entry in the history, unless the browser shows it already. */
export function show(this: HostInstance, visit: Visit, infos: HostNavigationInfos): void {
  const { window } = visit
  const current = urlAsWritten(this.$read, window.location.href)
  enter(this, visit, infos, () =>
    updateHistory(window, infos.primaryPage ?? {}, { next: this.$read(navigationUrl), current }),
  )
}

export function showAtThisEntry(this: HostInstance, visit: Visit, infos: HostNavigationInfos): void {
  enter(this, visit, infos, () => visit.window.location.href)
}

/** The browser's address, with its place as we write it: "https://site.example/" would count as another page. */
function shownAddress({ $read }: HostInstance, { location }: Window): ParsedUrl {
  const [place = ''] = $read(navigationUrl).split(/[?#]/)
  return parseUrl(place + location.search + location.hash)
}

/** When the visitor has last gone on to another page, in each window. */
const arrivals = new WeakMap<Window, number>()
/** For so many milliseconds a page can still be loaded anew: the visitor has hardly begun with it. */
const FIRST_LOOK = 5000
/** Whether the visitor has just come from another page, and isn't writing yet. */
export function hasJustCome(window: Window): boolean {
  return !isWriting(window.document) && performance.now() - (arrivals.get(window) ?? -Infinity) < FIRST_LOOK
}

/** Makes the viewer show the next page, once the history has its address. */
function enter(host: HostInstance, visit: Visit, infos: HostNavigationInfos, write: () => string): void {
  const viewer = host.$model.feskInstance!
  const { skipHistory, replaceHistory } = infos.primaryPage ?? {}
  visit.last = infos
  // Popups and zoomed pictures leave the visitor on his page.
  if (infos.primaryPage?.pageId !== viewer.$model.navigationInfos.primaryPage?.pageId)
    arrivals.set(visit.window, performance.now())
  // After "back" or "forward" the browser already shows the address, with the query that it had then.
  const isWritten = skipHistory && !replaceHistory
  const address = isWritten ? shownAddress(host, visit.window) : host.$read(currentUrl)
  host.setParsedUrl(address)
  try {
    visit.place = placeOf(write())
  } catch (error) {
    // The page is shown anyway, without an entry in the history.
    viewer.$call('captureError', new Error('The history takes no entry.', { cause: error }), {})
  }
  visit.shownEntry = entryOf(visit.window)
  // All at once: without its code, the page that the visitor leaves would seem complete, and be drawn once more.
  viewer.$runInBatch(() => {
    viewer.setCurrentUrl(address)
    tellPlatform(host, viewer)
    host.$model.navigationModel.feskInstanceNavigateCallback!(infos)
  })
}

export function returnFirst(this: HostInstance, visit: Visit, infos: HostNavigationInfos): void {
  visit.waiting = infos
  returnToShownEntry(visit)
}

function returnToShownEntry({ window, shownEntry, remembered }: Visit): void {
  // The other entry keeps the place at which the visitor had left its page.
  window.history.replaceState(remembered, '')
  goToEntry(window, shownEntry!)
}

export function goToEntry(window: Window, entry: string): void {
  const { committed, finished } = window.navigation.traverseTo(entry)
  // Both promises are rejected if the visitor goes elsewhere meanwhile.
  void Promise.allSettled([committed, finished])
}

// ---- When the next page can't be loaded

/** Nothing else can be shown at this address. The viewer offers another try on that page too. */
export function showErrorPage(this: HostInstance, _: Visit, failed: HostNavigationInfo): void {
  const { primaryPage } = this.$read(navigationInfos)
  const address = this.$read(navigationUrl)
  const errorPage = { ...failed, pageId: errorPages.INTERNAL_ERROR, address, failedPage: failed }
  // Without a popup, the page below it is still there.
  this.setNavigationInfos(failed === primaryPage ? { primaryPage: errorPage } : { ...(primaryPage && { primaryPage }) })
}

/** The visitor stays on the page that is shown. */
export function offerAnotherTry(this: HostInstance, _: Visit, failed: HostNavigationInfo): void {
  const viewer = this.$model.feskInstance!
  this.setNavigationInfos(viewer.$model.navigationInfos)
  viewer.setFailedNavigation(failed)
}

export function returnAndOfferAnotherTry(this: HostInstance, visit: Visit, failed: HostNavigationInfo): void {
  const historyEntry = failed.skipHistory && entryOf(visit.window)
  returnToShownEntry(visit)
  offerAnotherTry.call(this, visit, { ...failed, ...(historyEntry && { historyEntry }) })
}

// The way to the next page. A trip enters here again and again: `navigateTo` asks the host for the page, the host calls
// `showNextPage` once all is loaded, and `leaveLastPage` follows when the page is drawn. `showFailure` is for pages that
// don't come.
import { own } from '../../helpers/records'
import { noteFocus } from '../../helpers/visitor/writing'
import { loadAnew } from '../../helpers/visitor/written'
import { isAlike } from '../../model-runtime'
import type { NavigationInfo, NavigationInfos } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { translateAriaLabel } from '../../view-model/site/languages'
import { isPageAllowed } from '../../view-model/site/pages'
import { currentNavigationInfo } from '../../view-model/site/site'
import { tellEach } from '../../view-model/tellEach'
import { members } from '../members'
import { popups } from '../popups'
import { type ErrorCallback, type LinkRecord, openPlainly, type Request } from '.'
import { hasArrived } from './arrival'
import { arrive, endNavigation, INTERACTION, lastArrived, markPageNew } from './ending'
import { offerAnotherTry } from './failure'
import { drawWindowFirst } from './firstWindow'
import { targetOf } from './linkTarget'
import { giveFocus, writesOn } from './pageFocus'
import { prepareTransition } from './transition'

export { navigateToRenderedLink } from './renderedLinks'

export function navigateTo(this: ViewerSite, link: LinkRecord): void {
  const target = targetOf(this, link)
  if (target) start(this, target)
}
export function startNavigationProcess(this: ViewerSite, request: NavigationInfo): void {
  start(this, request)
}
/** Called by the host when the next page has loaded. */
export function showNextPage(this: ViewerSite, prepared: NavigationInfos): void {
  actualNavigate(this, prepared)
}
/** Called when the next page is drawn. */
export function leaveLastPage(this: ViewerSite): void {
  void arrive(this)
}

export function registerNavigationCallbacks(this: ViewerSite, callback: () => void): void {
  this.setNavigationCallbacks(this.$model.NavigationBaseAspect.navigationCallbacks.length, 0, callback)
}
export function registerToNavigationError(this: ViewerSite, callback: ErrorCallback): void {
  if (typeof callback === 'function')
    this.setNavigationErrorCallbacks([...this.$model.NavigationBaseAspect.navigationErrorCallbacks, callback])
}
/** Called when the next page or popup is shown. */
export function runNavigationCallbacks(this: ViewerSite): void {
  const waiting = this.$model.NavigationBaseAspect.navigationCallbacks
  if (!waiting.length) return
  const callbacks = [...waiting]
  this.setNavigationCallbacks(0, callbacks.length)
  tellEach(this, callbacks, callback => callback())
}

/** The next page couldn't be loaded, or the visitor is on the way to another one. */
export function showFailure(this: ViewerSite): void {
  const failed = this.$model.NavigationBaseAspect.failedNavigation
  if (failed) {
    this.setNavigationInteractedStarted(false)
    this.$call('interactionEnded', INTERACTION)
  }
  const window = this.$read(windowObject)
  const tryAgain = (): void => {
    // Offline, the browser would show a page of its own instead.
    if (failed?.isGone && window?.navigator.onLine) loadAnew(window)
    else if (failed?.historyEntry) this.$call('goToEntry', failed.historyEntry)
    else start(this, failed!)
  }
  // Nobody misses a popup that he hasn't asked for.
  const isMissed = failed && !failed.isUnasked
  void offerAnotherTry(window?.document, isMissed ? tryAgain : null, this.$read(translateAriaLabel)).catch(() => {})
}

const pageFields = ['pageId', 'innerRoute', 'tpaInnerRoute', 'routerDefinition'] as const
const isOtherPage = (before: NavigationInfo | undefined, next: NavigationInfo | undefined): boolean =>
  pageFields.some(field => !isAlike(before?.[field], next?.[field]))

/** Asks the host for the next page, if the visitor may see it. */
function start(site: ViewerSite, given: Request): void {
  if (isForBrowser(site, given)) return openPlainly.call(site, given)
  const request = isRoute(given) ? withLanguage(site, given) : given
  if (!mayOpen(site, request)) return waitForMember(site, request)
  noteStart(site, request)
  // The code for popups loads at the same time as the popup's page.
  if (request.isPopup) void site.$load(popups)
  const next: NavigationInfos = {
    ...(request.isPopup ? site.$model.navigationInfos : { primaryPage: request }),
    ...((request.isPopup || request.isKeepingRoots) && { popupPage: request }),
  }
  site.$call(
    'hostApi_setNextNavigationInfo',
    prepared => actualNavigate(site, prepared),
    // A router has named a page that not everybody may see. The host keeps this for Back and Forward, too.
    info => start(site, info),
    site.$model.NavigationBaseAspect.navigationErrorCallbacks,
    next,
  )
}

/** Where navigation is off, links are plain links, unless the browser would do worse. */
function isForBrowser({ $model, $read }: ViewerSite, given: Request): boolean {
  const { primaryPage, popupPage } = $model.navigationInfos
  const isSamePage = !isOtherPage(primaryPage, given)
  // Popups have no address. They open and close above the page that is there.
  const isOfPopup = given.isPopup || (popupPage && isSamePage)
  // A page that the browser loads asks for its password again.
  const isOpened = own($model.SiteMembersBaseAspect.approvedPasswordPages, given.pageId)
  // Places on the page that is open need no further code, and the browser would load it anew without going there.
  const isHere = isSamePage && isPageAllowed($read, given.pageId)
  return $model.NavigationBaseAspect.isOff && !isOfPopup && !isOpened && !isHere
}

/** Only the answer of its router tells which page a route leads to. */
const isRoute = ({ pageId, routerDefinition }: Request): boolean => !pageId && routerDefinition !== undefined

/** Site code and applications don't name the language, but the page's address keeps it, and routers answer in it. */
function withLanguage(site: ViewerSite, route: Request): Request {
  const { lang } = site.$model.currentUrl.query
  return lang ? { ...route, queryParams: { lang, ...route.queryParams } } : route
}

function mayOpen({ $model, $read }: ViewerSite, request: Request): boolean {
  // The page that is open may get another address, even if its content is still closed.
  const isNewAddress = request.replaceHistory && !isOtherPage($model.navigationInfos.primaryPage, request)
  return isRoute(request) || isNewAddress || isPageAllowed($read, request.pageId)
}

/** The navigation goes on once the member has signed in. */
function waitForMember(site: ViewerSite, request: Request): void {
  // If the dialogs' code failed to load before, it is requested again.
  void site.$load(members)
  site.setNextNavigationForSM(request)
}

function noteStart(site: ViewerSite, request: Request): void {
  const { primaryPage } = site.$model.navigationInfos
  const document = site.$read(windowObject)?.document
  if (document) noteFocus(document)
  const seen = ['masterPage', ...site.$model.NavigationBaseAspect.prevPages, primaryPage?.pageId ?? []].flat()
  site.$runInBatch(() => {
    site.setNextNavigationForSM(null)
    site.setFailedNavigation(null)
    site.setPrevPages([...new Set(seen)])
    site.setNavigationInteractedStarted(true)
  })
  if (request.pageId) site.$call('interactionStarted', INTERACTION)
  if (!request.isPopup && isOtherPage(primaryPage, request)) site.$call('reportPageNavigation', request.pageId)
}

/** Shows what the host has loaded: the next page, a popup, or another place on the page that is open. */
function actualNavigate(site: ViewerSite, prepared: NavigationInfos): void {
  const before = site.$model.navigationInfos.primaryPage
  const { primaryPage } = prepared
  const isChanging = isOtherPage(before, primaryPage)
  // The browser already shows the next page's address.
  if (isChanging && isWrittenAnew(site, before?.pageId)) return site.$read(windowObject)?.location.reload()
  leaveDialog(site, primaryPage, isChanging)
  // Back and Forward come from the host, so protected pages must be checked here too.
  if (isChanging && !isPageAllowed(site.$read, primaryPage?.pageId))
    return site.setNextNavigationForSM(primaryPage ?? null)
  const infos = withZoomContext(before, prepared)
  if (isChanging) showOtherPage(site, infos)
  else showSamePage(site, infos)
}

/**
 * Whether somebody else's script has written the markup around the page anew, as some translators do. What the visitor
 * sees then is a copy that no viewer can change.
 */
function isWrittenAnew(site: ViewerSite, pageId: string | undefined): boolean {
  const { compRefs } = site.$model.ComponentsRenderAspect
  const page = own(compRefs, pageId) as { getRootRef?(): Element | undefined } | undefined
  return page?.getRootRef?.()?.isConnected === false
}

/**
 * Back leads away from an open dialog for members, unless it guards the page that comes then. Site code and applications
 * lead away from one that guards another page.
 */
function leaveDialog(site: ViewerSite, next: NavigationInfo | undefined, isChanging: boolean): void {
  const { dialogType, nextPageId, cancelCallback } = site.$model.SiteMembersAspect.dialogOptions ?? {}
  const isBack = next?.restoreScrollTo !== undefined
  if (!dialogType || nextPageId === next?.pageId || !(isBack || (isChanging && nextPageId))) return
  site.$runInBatch(() => {
    site.setDialogOptions(null)
    site.setNextNavigationForSM(null)
  })
  tellEach(site, cancelCallback ? [cancelCallback] : [], tell => tell())
  if (nextPageId) site.$call('tellPopupOpener', nextPageId)
}

/** From one enlarged picture to the next, the gallery stays the same. */
function withZoomContext(before: NavigationInfo | undefined, prepared: NavigationInfos): NavigationInfos {
  const { primaryPage } = prepared
  const isNextZoom = before?.imageZoom && primaryPage?.imageZoom && !primaryPage.pageItemAdditionalData
  const context = isNextZoom && before.pageItemAdditionalData
  return context ? { ...prepared, primaryPage: { ...primaryPage, pageItemAdditionalData: context } } : prepared
}

function showOtherPage(site: ViewerSite, infos: NavigationInfos): void {
  const before = site.$model.navigationInfos.primaryPage
  const { primaryPage } = infos
  const { isduringTransition, dyingPrimaryPageInfo } = site.$model.NavigationBaseAspect
  // The visitor may go on before the last page was drawn. Then he still leaves the one before it.
  const isSeen = !isduringTransition || site.$read(lastArrived).pageId === before?.pageId
  const isArrived = site.$read(hasArrived)
  prepareTransition(site)
  // The visitor returns to a page that is still leaving. It must be there when the layout measures it, but he sees it only
  // once it is ready: see `arrive`. A router can show several addresses on the same page, which he goes on seeing.
  const leaving = site.$read(windowObject)?.document.getElementById(dyingPrimaryPageInfo?.pageId ?? '')
  if (leaving && leaving.id === primaryPage?.pageId) {
    leaving.style.display = ''
    if (isSeen && before?.pageId !== leaving.id) leaving.style.visibility = 'hidden'
  }
  site.$runInBatch(() => {
    setInfos(site, infos)
    site.setServersPageLeft(true)
    drawWindowFirst(site, primaryPage)
    // A router's page gets a new key for each inner route. The old page keeps its key while it leaves.
    if (before?.pageId && before.innerRoute) site.updatePageKey(before.pageId, `${before.pageId}_${before.innerRoute}`)
    site.setDyingPrimaryPageInfo((isSeen ? before : dyingPrimaryPageInfo) ?? null)
    site.setIsDuringTransition(true)
  })
  // The next page is already drawn, but an earlier transition was still running.
  if (isArrived) void arrive(site)
}

function showSamePage(site: ViewerSite, infos: NavigationInfos): void {
  const before = site.$model.navigationInfos.primaryPage
  const { primaryPage } = infos
  const isOtherList = before?.pageAdditionalData !== primaryPage?.pageAdditionalData
  site.$runInBatch(() => {
    setInfos(site, infos)
    // A list of posts is one page for all its addresses, but the server's title and tags are those of one.
    if (isOtherList) site.setServersPageLeft(true)
  })
  // Back leads to another list of posts in the same page. The focus stood in the one that has left, or at the top.
  if (isOtherList && primaryPage?.restoreFocusTo && !writesOn(site)) giveFocus(site, primaryPage.restoreFocusTo)
  const info = site.$read(currentNavigationInfo)
  // Another place of the page comes under the finger.
  if (info?.anchorData) markPageNew(site)
  endNavigation(site, info)
}

function setInfos(site: ViewerSite, infos: NavigationInfos): void {
  site.setNextNavigationForSM(null)
  // Back and Forward don't go through `start`, so an earlier notice about a failed page is removed here.
  site.setFailedNavigation(infos.primaryPage?.failedPage ?? null)
  site.setRootNavigationInfos(infos)
}

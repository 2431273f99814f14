// Navigates to another page: asks the host to load it, shows it, and restores scroll position and focus.
import { isSecondClick } from '../../componentsCore/secondClick'
import { nextTask } from '../../frames/nextTask'
import { decoded } from '../../helpers/addresses/address'
import { parseSiteUrl } from '../../helpers/addresses/siteAddress'
import { seenEndOf, TOP } from '../../helpers/look/belowWindow'
import { own } from '../../helpers/records'
import { showsFocus } from '../../helpers/visitor/keyFocus'
import { whenShown } from '../../helpers/visitor/whenShown'
import { loadAnew } from '../../helpers/visitor/written'
import { isAlike } from '../../model-runtime'
import type { DataItem, NavigationInfo, NavigationInfos } from '../../page/records'
import { scrollPlaceOf } from '../../place/window'
import { data } from '../../view-model/data/data'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { resolvedSiteData } from '../../view-model/site/addresses'
import { translateAriaLabel } from '../../view-model/site/languages'
import { isPageAllowed } from '../../view-model/site/pages'
import { currentNavigationInfo, primaryPageId } from '../../view-model/site/site'
import { originalStructure } from '../../view-model/structure/structure'
import { tellEach } from '../../view-model/tellEach'
import { anchorCompId } from '../anchors'
import { members } from '../members'
import { popups } from '../popups'
import { type LinkRecord, openPlainly, type Request } from '.'
import { hasArrived } from './arrival'
import { offerAnotherTry } from './failure'
import { drawRest, drawWindowFirst } from './firstWindow'
import { forgetPages } from './leftPages'
import { changePages, prepareTransition } from './transition'

export { navigateToRenderedLink } from './renderedLinks'

const pageFields = ['pageId', 'innerRoute', 'tpaInnerRoute', 'routerDefinition'] as const
const isOtherPage = (before: NavigationInfo | undefined, next: NavigationInfo | undefined): boolean =>
  pageFields.some(field => !isAlike(before?.[field], next?.[field]))

/** The place on a page that its address names. In the older address format the fragment names the page. */
const fragmentOf = (address: string | null | undefined): string | undefined => /#(?!!)(.+)/.exec(address ?? '')?.[1]

/** The navigation for a link. Undefined if the site has no such page. */
function targetOf(site: ViewerSite, link: LinkRecord): NavigationInfo | undefined {
  const { href, noUrlChangeAttr, target, isKeepingRoots, ...given } = link
  const address = noUrlChangeAttr || href
  const info: NavigationInfo | null = address ? parseSiteUrl(site.$read(resolvedSiteData), address) : { ...given }
  if (!info) return undefined
  const pageOf = (id: string | undefined): DataItem | undefined => site.$read(data.document_data, id)
  const page = pageOf(info.pageId)
  if (info.pageId && !page) return undefined

  const root = site.$read(currentNavigationInfo)
  const isPopup = link.isPopup ?? Boolean(page?.['isPopup'])
  const isLeavingPopup = Boolean(pageOf(root?.pageId)?.['isPopup']) && !isPopup
  const isLeavingZoom = Boolean(root?.imageZoom) && !info.imageZoom
  // The page behind it stays where it was. Another page opens at its top.
  const isBehind = target !== '_self' && info.pageId === site.$read(primaryPageId)
  const fragment = fragmentOf(href)
  const place = fragment && fragment !== 'top' ? decoded(fragment) : TOP
  const anchor = link.anchorData ?? (info.imageZoom || isPopup ? undefined : place)
  const keepsPlace =
    (isBehind && (isLeavingPopup || isLeavingZoom)) || (anchor === TOP && link.shouldDisableScrollToTop)
  const { anchorData: _, ...rest } = info
  // A link to an anchor keeps the inner page that an application shows.
  const isInPage = link.anchorData && info.pageId === root?.pageId && !info.tpaInnerRoute
  const { tpaInnerRoute, queryParams: { appSectionParams } = {} } = (isInPage && root) || {}
  const window = site.$read(windowObject)
  return {
    ...rest,
    ...(!address && isKeepingRoots && { isKeepingRoots }),
    isPopup,
    navigationTime: Date.now(),
    ...(tpaInnerRoute && { tpaInnerRoute }),
    ...(appSectionParams && { hasAppSectionParams: true, queryParams: { ...info.queryParams, appSectionParams } }),
    ...(link.pageItemAdditionalData ? { pageItemAdditionalData: link.pageItemAdditionalData } : {}),
    ...(link.shouldDisableScrollToTop && {
      shouldDisableScrollToTop: true,
      ...(window && { leftAt: scrollPlaceOf(window) }),
    }),
    ...(anchor && !keepsPlace && { anchorData: anchor }),
    ...(fragment && { fragment }),
  }
}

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

/** The next page couldn't be loaded, or the visitor is on the way to another one. */
export function showFailure(this: ViewerSite): void {
  const failed = this.$model.NavigationBaseAspect.failedNavigation
  if (failed) {
    this.setNavigationInteractedStarted(false)
    this.$call('interactionEnded', INTERACTION)
  }
  const window = this.$read(windowObject)
  const tryAgain = (): void => {
    if (failed?.isGone && window) loadAnew(window)
    else if (failed?.historyEntry) this.$call('goToEntry', failed.historyEntry)
    else start(this, failed!)
  }
  // Nobody misses a popup that he hasn't asked for.
  const isMissed = failed && !failed.isUnasked
  void offerAnotherTry(window?.document, isMissed ? tryAgain : null, this.$read(translateAriaLabel)).catch(() => {})
}

const INTERACTION = 'page-navigation'

/** Site code and applications don't name the language, but the page's address keeps it, and routers answer in it. */
function withLanguage(site: ViewerSite, route: Request): Request {
  const { lang } = site.$model.currentUrl.query
  return lang ? { ...route, queryParams: { lang, ...route.queryParams } } : route
}

/**
 * Many visitors tap or click twice. The second click means what the first one has met, not what has come to its place
 * since: a link or a text of the next page, or the link below a closed popup.
 */
function ignoreSecondClick(window: Window | undefined): void {
  const first = window?.event
  if (first?.type !== 'click' || !(first.target instanceof Element)) return
  const met = first.target.closest('a, button, [role=button]') ?? first.target
  const check = (event: MouseEvent): void => {
    if (!isSecondClick(event) || met.contains(event.target as Node)) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  // On a text, pressing the button the second time would select a word.
  for (const type of ['mousedown', 'click'] as const) {
    window!.addEventListener(type, check, { capture: true, once: true })
  }
}

/** For so many milliseconds after a page was drawn, slow phones may still tell of taps from before. */
const LATE_TAPS = 1000
/** In milliseconds: so long a slow phone needs for the first frame of a page. */
const DRAWING = 300

/**
 * Who sees nothing happen taps again. A slow phone tells of this tap only once the next page stands, where it would open
 * whatever has come to its place.
 */
function ignoreEarlierTaps(window: Window, pageId = ''): void {
  let shown = Infinity
  // The finger may already be down.
  let began = 0
  const note = (event: PointerEvent): void => void (began = event.timeStamp)
  window.requestAnimationFrame(() => {
    // The next task tells when the frame is there, but a busy browser may tell of taps on it before.
    shown = performance.now() + DRAWING
    void nextTask().then(() => (shown = Math.min(shown, performance.now())))
  })
  const check = (event: MouseEvent): void => {
    const isOnPage = window.document.getElementById(pageId)?.contains(event.target as Node)
    // Clicks by key have no detail.
    if (!event.isTrusted || !event.detail || !isOnPage || began > shown) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  window.addEventListener('pointerdown', note, true)
  window.addEventListener('click', check, true)
  setTimeout(() => {
    window.removeEventListener('pointerdown', note, true)
    window.removeEventListener('click', check, true)
  }, LATE_TAPS)
}

function start(site: ViewerSite, given: Request, mayRetry = true): void {
  ignoreSecondClick(site.$read(windowObject))
  const infos = site.$model.navigationInfos
  // Popups have no address. They open and close above the page that is there.
  const isOfPopup = given.isPopup || (infos.popupPage && !isOtherPage(infos.primaryPage, given))
  // A page that the browser loads asks for its password again.
  const isOpened = own(site.$model.SiteMembersBaseAspect.approvedPasswordPages, given.pageId)
  // Places on the page that is open need no further code, and the browser would load it anew without going there.
  const isHere = !isOtherPage(infos.primaryPage, given) && isPageAllowed(site.$read, given.pageId)
  if (site.$model.NavigationBaseAspect.isOff && !isOfPopup && !isOpened && !isHere) {
    return openPlainly.call(site, given)
  }
  const isRoute = !given.pageId && given.routerDefinition !== undefined
  const request = isRoute ? withLanguage(site, given) : given
  // The page that is open may get another address, even if its content is still closed.
  const isNewAddress = request.replaceHistory && !isOtherPage(infos.primaryPage, request)
  if (!isRoute && !isNewAddress && !isPageAllowed(site.$read, request.pageId)) {
    // The navigation waits until the member has signed in. If the dialogs' code failed to load before, it is requested
    // again.
    void site.$load(members)
    return site.setNextNavigationForSM(request)
  }
  const before = infos.primaryPage?.pageId
  const seen = site.$model.NavigationBaseAspect.prevPages
  const prevPages = [...new Set(['masterPage', ...seen, ...(before ? [before] : [])])]
  const next: NavigationInfos = {
    ...(request.isPopup ? infos : { primaryPage: request }),
    ...((request.isPopup || request.isKeepingRoots) && { popupPage: request }),
  }
  site.$runInBatch(() => {
    site.setNextNavigationForSM(null)
    site.setFailedNavigation(null)
    site.setPrevPages(prevPages)
    site.setNavigationInteractedStarted(true)
  })
  if (request.pageId) site.$call('interactionStarted', INTERACTION)
  if (!request.isPopup && isOtherPage(infos.primaryPage, request)) site.$call('reportPageNavigation', request.pageId)
  // The code for popups loads at the same time as the popup's page.
  if (request.isPopup) void site.$load(popups)
  const navigate = (prepared: NavigationInfos): void => actualNavigate(site, prepared)
  const retry = (info: NavigationInfo): void => (mayRetry ? start(site, info, false) : undefined)
  site.$call(
    'hostApi_setNextNavigationInfo',
    navigate,
    retry,
    site.$model.NavigationBaseAspect.navigationErrorCallbacks,
    next,
  )
}

/** Where the next page will begin. Landing pages have no header. */
function topOf({ $read, $model }: ViewerSite, pageId: string | undefined): number {
  const page = $read(data.document_data, pageId)
  const hasNoHeader = page?.['isLandingPage'] || page?.['isMobileLandingPage']
  return (!hasNoHeader && $model.LayoutAspect.measureMap?.absoluteTop['SITE_PAGES']) || 0
}

/** Changes the page, once the host has loaded everything for it. */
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
  const isNextZoom = before?.imageZoom && primaryPage?.imageZoom && !primaryPage.pageItemAdditionalData
  const context = isNextZoom && before.pageItemAdditionalData
  const { isduringTransition, dyingPrimaryPageInfo } = site.$model.NavigationBaseAspect
  // The visitor may go on before the last page was drawn. Then he still leaves the one before it.
  const isSeen = !isduringTransition || site.$read(hasArrived)
  if (isChanging) prepareTransition(site)
  // The visitor returns to a page that was only hidden so far. It must be there when the layout measures it.
  const hidden = site.$read(windowObject)?.document.getElementById(dyingPrimaryPageInfo?.pageId ?? '')
  if (hidden && hidden.id === primaryPage?.pageId) hidden.style.display = ''
  const infos = context ? { ...prepared, primaryPage: { ...primaryPage, pageItemAdditionalData: context } } : prepared
  site.$runInBatch(() => {
    site.setNextNavigationForSM(null)
    // Back and Forward don't go through `start`, so an earlier notice about a failed page is removed here.
    site.setFailedNavigation(primaryPage?.failedPage ?? null)
    site.setRootNavigationInfos(infos)
    // A list of posts is one page for all its addresses, but the server's title and tags are those of one.
    if (isChanging || before?.pageAdditionalData !== primaryPage?.pageAdditionalData) site.setServersPageLeft(true)
    if (isChanging) {
      const seenEnd = seenEndOf(primaryPage ?? {}, {
        nodes: site.$read(originalStructure),
        windowHeight: site.$read(windowObject)?.innerHeight ?? Infinity,
        top: topOf(site, primaryPage?.pageId),
        componentOf: anchor => anchorCompId(site.$read, anchor),
      })
      site.setSeenEnd(seenEnd)
      drawWindowFirst(site, primaryPage?.pageId, seenEnd)
      // A router's page gets a new key for each inner route. The old page keeps its key while it leaves.
      if (before?.pageId && before.innerRoute)
        site.updatePageKey(before.pageId, `${before.pageId}_${before.innerRoute}`)
      site.setDyingPrimaryPageInfo((isSeen ? before : dyingPrimaryPageInfo) ?? null)
      site.setIsDuringTransition(true)
    }
  })
  if (!isChanging) {
    // Back leads to another list of posts in the same page. The focus stood in the one that has left, or at the top.
    const isOtherList = before?.pageAdditionalData !== primaryPage?.pageAdditionalData
    if (isOtherList && primaryPage?.restoreFocusTo) giveFocus(site, primaryPage.restoreFocusTo)
    return endNavigation(site, site.$read(currentNavigationInfo))
  }
  // The next page is already drawn, but an earlier transition was still running.
  if (isduringTransition && isSeen) void arrive(site)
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

/** Starts the transition once the new page is drawn. */
async function arrive(site: ViewerSite): Promise<void> {
  // The layout comes in a microtask of its own. Before it, the page may be too short for the place where it opens.
  await Promise.resolve()
  await Promise.resolve()
  if (!site.$read(hasArrived)) return
  const window = site.$read(windowObject)
  if (window) ignoreEarlierTaps(window, site.$read(primaryPageId))
  // The report tells how long the visitor waited for the page. The transition doesn't count.
  site.$call('interactionEnded', INTERACTION)
  site.$call('reportPageNavigationDone', site.$model.navigationInfos.primaryPage?.pageId)
  const left = site.$model.NavigationBaseAspect.dyingPrimaryPageInfo?.pageId
  let isAtOnce = true
  changePages(site, isInUse => endTransition(site, isInUse, isAtOnce))
  isAtOnce = false
  void drawRest(site).then(() => left && forgetPages(site, left))
}

function endTransition(site: ViewerSite, isInUse: boolean, isAtOnce: boolean): void {
  const { primaryPage } = site.$model.navigationInfos
  const isHidden = isAtOnce && hideLastPage(site)
  site.$runInBatch(() => {
    if (!isHidden) site.setDyingPrimaryPageInfo(null)
    site.setIsDuringTransition(false)
  })
  moveFocus(site, primaryPage?.restoreFocusTo)
  // Who reads the next page already, or types there, stays where he is.
  endNavigation(site, isInUse ? {} : primaryPage, true)
}

/**
 * Without an animation, the next page's first frame needn't wait until the last page is taken apart: that is only hidden
 * first. False if there is nothing to hide: the last page may be the next one, at another address.
 */
function hideLastPage(site: ViewerSite): boolean {
  const left = site.$model.NavigationBaseAspect.dyingPrimaryPageInfo
  const isSame = left?.pageId === site.$read(primaryPageId)
  const page = isSame ? null : site.$read(windowObject)?.document.getElementById(left?.pageId ?? '')
  if (!page) return false
  page.style.display = 'none'
  whenShown(async () => {
    await nextTask()
    if (site.$model.NavigationBaseAspect.dyingPrimaryPageInfo === left) site.setDyingPrimaryPageInfo(null)
  })
  return true
}

/**
 * The element that had the focus has left with its page. Without a new one, the next Tab would mostly lead to the
 * footer. After "back", the link that the visitor had followed gets the focus again. An application that has gone on in
 * its own page keeps it.
 */
function moveFocus(site: ViewerSite, before: string | undefined): void {
  const window = site.$read(windowObject)
  const page = window?.document.getElementById(site.$read(primaryPageId) ?? '')
  if (page?.contains(window!.document.activeElement)) return
  giveFocus(site, before)
}

function giveFocus(site: ViewerSite, before = ''): void {
  const window = site.$read(windowObject)
  const [id = '', href, wasSeen] = before.split(' ')
  const named = window?.document.getElementById(id)
  const link = [...(named?.querySelectorAll<HTMLElement>('a:not([tabindex="-1"])') ?? [])].find(
    link => link.getAttribute('href') === href,
  )
  // Where nothing had the focus, the body is named.
  const isSeen = named !== window?.document.body && (link ?? named)?.checkVisibility?.({ visibilityProperty: true })
  // A menu opens its list when the focus comes by key. Here nobody has asked for the list, and it would cover the page.
  const keepQuiet = (event: Event) => event.stopPropagation()
  // On a page that was loaded since, browsers would draw a ring also for who had followed the link by pointer.
  const options = { preventScroll: true, ...(before && !wasSeen && { focusVisible: false }) }
  window?.addEventListener('focus', keepQuiet, true)
  if (link && isSeen) link.focus(options)
  else site.$call('focusElement', window, options, isSeen ? id : TOP)
  window?.removeEventListener('focus', keepQuiet, true)
  letSpaceScroll(window?.document.activeElement)
}

/** Who has come back by pointer sees no focus. Our links follow the space key, but for him it scrolls the page. */
function letSpaceScroll(element: Element | null | undefined): void {
  if (!element?.matches('a') || showsFocus(element)) return
  const leave = (event: Event) => (event as KeyboardEvent).key === ' ' && event.stopImmediatePropagation()
  element.addEventListener('keydown', leave, true)
  element.addEventListener('blur', () => element.removeEventListener('keydown', leave, true), { once: true })
}

/** Called when the page or popup is shown. Scrolls to the requested place. */
function endNavigation(
  site: ViewerSite,
  { restoreScrollTo, anchorData }: NavigationInfo = {},
  isNewPage = false,
): void {
  site.setNavigationInteractedStarted(false)
  const isDrawn = own(site.$model.ComponentsRenderAspect.compRefs, site.$read(primaryPageId))
  // This waits for the layout, which also runs in a microtask. Before it, the new page may be too short to scroll to
  // that place.
  if (restoreScrollTo !== undefined) queueMicrotask(() => site.$call('returnToPlace', restoreScrollTo))
  // A first page that was closed is drawn only now. This waits for the place.
  else if (anchorData && anchorData !== TOP && !isDrawn)
    site.$call('setCompToScrollTo', anchorCompId(site.$read, anchorData))
  else if (anchorData) site.$call('scrollToAnchor', anchorData, isNewPage)
  if (!isNewPage) site.$call('interactionEnded', INTERACTION)
  site.$call('runNavigationCallbacks')
}

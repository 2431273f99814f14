// From a clicked link to the next page: the request, the host's answer, and the page that appears.
import { openWindow } from '../../helpers/addresses/safeAddress'
import type { UrlOptions } from '../../helpers/addresses/site'
import { parseSiteUrl } from '../../helpers/addresses/siteAddress'
import type { RouteErrorReport } from '../../host-model/state'
import { isAlike, splice } from '../../model-runtime'
import type { DataItem, NavigationInfo, NavigationInfos } from '../../page/records'
import { data } from '../../view-model/data/data'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { isMobileView, type ViewerSite } from '../../view-model/input/inputModel'
import { parts } from '../../view-model/joints'
import { resolvedSiteData, urlOf } from '../../view-model/site/addresses'
import { isPageAllowed } from '../../view-model/site/pages'
import { currentNavigationInfo } from '../../view-model/site/site'
import { tellEach } from '../../view-model/tellEach'
import { TOP } from '../scrolling'
import { hasArrived, pageToRender } from './arrival'
import { changePages, prepareTransition } from './transition'

export { renderedLinks } from './renderedLinks'

/** A clicked link's attributes, or a navigation info of a caller that knows the page. */
export interface LinkRecord extends NavigationInfo {
  href?: string | null
  /** The address of a popup, which has none of its own to show. */
  noUrlChangeAttr?: string | null
  target?: string | null
  isKeepingRoots?: boolean
}

const pageFields = ['pageId', 'innerRoute', 'tpaInnerRoute', 'routerDefinition'] as const
const isOtherPage = (before: NavigationInfo | undefined, next: NavigationInfo | undefined): boolean =>
  pageFields.some(field => !isAlike(before?.[field], next?.[field]))

/** What the link leads to. Nothing for pages that the site doesn't have. */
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
  const isLeaving = target !== '_self' && (isLeavingPopup || isLeavingZoom)
  const anchor = link.anchorData ?? (info.imageZoom || isPopup ? undefined : TOP)
  const keepsPlace = isLeaving || (anchor === TOP && link.shouldDisableScrollToTop)
  const { anchorData: _, ...rest } = info
  // A jump within an application's inner page stays on it.
  const keepsInnerPage = link.anchorData && info.pageId === root?.pageId && !info.tpaInnerRoute && root?.tpaInnerRoute
  return {
    ...rest,
    ...(!address && isKeepingRoots && { isKeepingRoots }),
    isPopup,
    navigationTime: Date.now(),
    ...(keepsInnerPage && { tpaInnerRoute: keepsInnerPage }),
    ...(link.pageItemAdditionalData ? { pageItemAdditionalData: link.pageItemAdditionalData } : {}),
    ...(link.shouldDisableScrollToTop && { shouldDisableScrollToTop: true }),
    ...(anchor && !keepsPlace && { anchorData: anchor }),
  }
}

type Request = NavigationInfo & { isKeepingRoots?: boolean }
const INTERACTION = 'page-navigation'

function startNavigationProcess(site: ViewerSite, request: Request, mayRetry = true): void {
  if (site.$model.NavigationBaseAspect.isOff) return openPlainly(site, request)
  const infos = site.$model.navigationInfos
  const isRoute = !request.pageId && request.routerDefinition !== undefined
  if (!request.isPopup && !isRoute && !isPageAllowed(site.$read, request.pageId)) {
    // It waits for the member to sign in. Dialogs that couldn't come before may come now.
    if (site.$read(parts, 'SiteMembersAspect') === null) site.$call('loadPart', 'SiteMembersAspect')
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
    site.setPrevPages(prevPages)
    site.setNavigationInteractedStarted(true)
  })
  if (request.pageId) site.$call('interactionStarted', INTERACTION)
  if (!request.isPopup && isOtherPage(infos.primaryPage, request)) site.$call('reportPageNavigation', request.pageId)
  // Its page is on the way at the same time.
  if (request.isPopup) site.$call('loadPart', 'popups')
  const navigate = (prepared: NavigationInfos): void => actualNavigate(site, prepared)
  const retry = (info: NavigationInfo): void => (mayRetry ? startNavigationProcess(site, info, false) : undefined)
  site.$call('hostApi_setNextNavigationInfo', navigate, retry, site.$model.NavigationBaseAspect.navigationErrorCallbacks, next)
}

/** The browser loads the page anew. A popup has no address. */
function openPlainly(site: ViewerSite, request: Request): void {
  if (!request.isPopup) site.$read(windowObject)?.location.assign(urlOf(site.$read(resolvedSiteData), request))
}

/** The host has everything that the new page needs. */
function actualNavigate(site: ViewerSite, prepared: NavigationInfos): void {
  const before = site.$model.navigationInfos.primaryPage
  const { primaryPage } = prepared
  const isChanging = isOtherPage(before, primaryPage)
  // Back and forward come from the host. They lead to no page either that a click may not open.
  if (isChanging && !isPageAllowed(site.$read, primaryPage?.pageId)) return site.setNextNavigationForSM(primaryPage ?? null)
  const isNextZoom = before?.imageZoom && primaryPage?.imageZoom && !primaryPage.pageItemAdditionalData
  const context = isNextZoom && before.pageItemAdditionalData
  const wasChanging = site.$model.NavigationBaseAspect.isduringTransition
  if (isChanging) prepareTransition(site)
  const infos = context ? { ...prepared, primaryPage: { ...primaryPage, pageItemAdditionalData: context } } : prepared
  site.$runInBatch(() => {
    site.setNextNavigationForSM(null)
    site.setRootNavigationInfos(infos)
    if (isChanging) {
      // A router's page is another page for each inner route. It stays that one while it leaves.
      if (before?.pageId && before.innerRoute) site.updatePageKey(before.pageId, `${before.pageId}_${before.innerRoute}`)
      site.setDyingPrimaryPageInfo(before ?? null)
      site.setIsDuringTransition(true)
    }
  })
  if (!isChanging) return endNavigation(site, site.$read(currentNavigationInfo))
  // The next page stands already, and the one before it was still on its way.
  if (wasChanging) arrive(site)
}

/** Once the new page is drawn. */
const arrive = (site: ViewerSite): void => queueMicrotask(() => {
  if (site.$read(hasArrived)) changePages(site, () => endTransition(site))
})

function runNavigationCallbacks(site: ViewerSite): void {
  const waiting = site.$model.NavigationBaseAspect.navigationCallbacks
  if (!waiting.length) return
  const callbacks = [...waiting]
  site.setNavigationCallbacks(0, callbacks.length)
  tellEach(site, callbacks, callback => callback())
}

function endTransition(site: ViewerSite): void {
  site.$runInBatch(() => {
    site.setDyingPrimaryPageInfo(null)
    site.setIsDuringTransition(false)
  })
  site.$call('reportPageNavigationDone', site.$model.navigationInfos.primaryPage?.pageId)
  // What had the focus has left with its page. The next Tab would lead to whatever stands there now: the footer, mostly.
  site.$call('focusElement', site.$read(windowObject), { preventScroll: true }, TOP)
  endNavigation(site, site.$model.navigationInfos.primaryPage, true)
}

/** The page or popup stands. What is left is to go where on it the visitor wants to be. */
function endNavigation(site: ViewerSite, { restoreScrollTo, anchorData }: NavigationInfo = {}, isNewPage = false): void {
  site.setNavigationInteractedStarted(false)
  // The layout gives the new page its height in the microtask after it was drawn: until then it may end above that place.
  if (restoreScrollTo !== undefined) queueMicrotask(() => site.$call('scrollSiteTo', 0, restoreScrollTo))
  else if (anchorData) site.$call('scrollToAnchor', anchorData, isNewPage)
  // The browser may do it by itself again.
  site.$call('setManualScrollRestoration', false)
  site.$call('interactionEnded', INTERACTION)
  runNavigationCallbacks(site)
}

function followPages(instance: ViewerSite): void {
  const addPage = (): void => {
    const id = instance.$read(pageToRender)
    const { renderedPages } = instance.$model.NavigationBaseAspect
    if (id && !renderedPages.includes(id)) instance.savePageInRenderedPages(renderedPages.length, 0, id)
  }
  addPage()
  instance.$watch(pageToRender, addPage)
  instance.$watch(hasArrived, () => arrive(instance))
  instance.$watch(isMobileView, () =>
    instance.$runInBatch(() => {
      instance.setPrevPages([])
      instance.setRenderedPages([instance.$model.navigationInfos.primaryPage?.pageId ?? []].flat())
    }),
  )
  // The history moves without us: back and forward come from the host.
  instance.$call('hostApi_setFeskInstanceNavigateCallback', (prepared: NavigationInfos) => actualNavigate(instance, prepared))
}

type ErrorCallback = (report: RouteErrorReport) => void

export const navigationProcess = feature({
  state: {
    /** It could not start. Links work as plain links. */
    isOff: false,
    /** The page that leaves. */
    dyingPrimaryPageInfo: null as NavigationInfo | null,
    isduringTransition: false,
    navigationInteractedStarted: false,
    /** It waits for the member to sign in. */
    nextNavigationInfoForSM: null as NavigationInfo | null,
    prevPages: [] as string[],
    renderedPages: [] as string[],
    navigationCallbacks: [] as (() => void)[],
    navigationErrorCallbacks: [] as ErrorCallback[],
  },
  setters: {
    setIsNavigationOff: 'isOff',
    setNavigationCallbacks: splice('navigationCallbacks/*'),
    setNavigationErrorCallbacks: 'navigationErrorCallbacks',
    setDyingPrimaryPageInfo: 'dyingPrimaryPageInfo',
    setNavigationInteractedStarted: 'navigationInteractedStarted',
    setIsDuringTransition: 'isduringTransition',
    setNextNavigationForSM: 'nextNavigationInfoForSM',
    savePageInRenderedPages: splice('renderedPages/*'),
    setPrevPages: 'prevPages',
    setRenderedPages: 'renderedPages',
  },
  functions: {
    startNavigationProcess(request: NavigationInfo): void {
      startNavigationProcess(this, request)
    },
    runNavigationCallbacks(): void {
      runNavigationCallbacks(this)
    },
    registerNavigationCallbacks(callback: () => void): void {
      this.setNavigationCallbacks(this.$model.NavigationBaseAspect.navigationCallbacks.length, 0, callback)
    },
    registerToNavigationError(callback: ErrorCallback): void {
      if (typeof callback === 'function') this.setNavigationErrorCallbacks([
        ...this.$model.NavigationBaseAspect.navigationErrorCallbacks, callback,
      ])
    },
  },
  init(instance) {
    try {
      followPages(instance)
    } catch (error) {
      instance.setIsNavigationOff(true)
      throw error
    }
  },
})

export const navigation = feature({
  state: { customUrlMapping: {} as Record<string, { id: string; title?: string }> },
  setters: { setCustomUrlMapping: 'customUrlMapping/*' },
  functions: {
    navigateTo(link: LinkRecord): void {
      const target = targetOf(this, link)
      if (target) startNavigationProcess(this, target)
    },
    parseUrl(address: string): NavigationInfo | null {
      return parseSiteUrl(this.$read(resolvedSiteData), address)
    },
    getUrl(page: NavigationInfo, options?: UrlOptions): string {
      return urlOf(this.$read(resolvedSiteData), page, options)
    },
    openPopup(address: string, name?: string, features?: string): Window | null | undefined {
      const window = this.$read(windowObject)
      return window && openWindow(window, address, name, features)
    },
  },
})

/** Pages that have done what they do when they appear, and the keys that they keep while they leave. */
export const pages = feature({
  state: { handledPages: {} as Record<string, boolean>, pageKeys: {} as Record<string, string> },
  setters: { updatePageKey: 'pageKeys/*', updateHandledPage: 'handledPages/*' },
})

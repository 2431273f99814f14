// Navigation between pages. The code that carries it out loads after the first render.
import { withPlace } from '../../helpers/addresses/place'
import { openWindow, safeAddress } from '../../helpers/addresses/safeAddress'
import type { UrlOptions } from '../../helpers/addresses/site'
import { parseSiteUrl } from '../../helpers/addresses/siteAddress'
import type { RouteErrorReport } from '../../host-model/state'
import { splice } from '../../model-runtime'
import type { NavigationInfo, NavigationInfos } from '../../page/records'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { input, isMobileView, type ViewerSite } from '../../view-model/input/inputModel'
import { answersFrom } from '../../view-model/lately'
import { pageKey } from '../../view-model/props/pages'
import { resolvedSiteData, urlOf } from '../../view-model/site/addresses'
import { primaryPage, primaryPageId } from '../../view-model/site/site'
import { anchorCompId } from '../anchors'
import { hasArrived, pageToRender } from './arrival'

/** A clicked link's attributes, or a navigation info of a caller that knows the page. */
export interface LinkRecord extends NavigationInfo {
  href?: string | null
  /** The address of a popup, which isn't shown in the browser's address bar. */
  noUrlChangeAttr?: string | null
  target?: string | null
  /** The component that holds the link. It may mean an anchor beside it, of which the page has several copies. */
  compId?: string | undefined
  isKeepingRoots?: boolean
}

export type Request = NavigationInfo & { isKeepingRoots?: boolean }

/** Lets the browser load the page. Popups can't be opened like this, because they have no address. */
export function openPlainly(this: ViewerSite, request: LinkRecord): void {
  if (request.isPopup) return
  const address = request.href || urlOf(this.$read(resolvedSiteData), request)
  // On the page that is open, the browser finds a place by the id of its component alone.
  const place = request.anchorData && anchorCompId(this.$read, request.anchorData, request.compId)
  const safe = safeAddress(withPlace(address, place))
  if (safe) this.$read(windowObject)?.location.assign(safe)
}
const answers = answersFrom(() => import('./answers'), {
  startNavigationProcess: openPlainly,
  navigateTo: openPlainly,
  // The browser already shows the next page's address.
  showNextPage() {
    this.$read(windowObject)?.location.reload()
  },
})
const { leaveLastPage, showFailure, showNextPage } = answers('leaveLastPage', 'showFailure', 'showNextPage')
const failedNavigation = input('NavigationBaseAspect/failedNavigation')

function followPages(instance: ViewerSite): void {
  const addPage = (): void => {
    const id = instance.$read(pageToRender)
    const { renderedPages } = instance.$model.NavigationBaseAspect
    if (id && !renderedPages.includes(id)) instance.savePageInRenderedPages(renderedPages.length, 0, id)
  }
  addPage()
  instance.$watch(pageToRender, addPage)
  instance.$watch(hasArrived, () => leaveLastPage.call(instance))
  instance.$watch(failedNavigation, () => showFailure.call(instance))
  instance.$watch(isMobileView, () =>
    instance.$runInBatch(() => {
      instance.setPrevPages([])
      instance.setRenderedPages([instance.$model.navigationInfos.primaryPage?.pageId ?? []].flat())
    }),
  )
  // The first page may have failed, too.
  const { failedPage } = instance.$model.navigationInfos.primaryPage ?? {}
  if (failedPage) instance.setFailedNavigation(failedPage)
  // The host reports Back and Forward.
  instance.$call('hostApi_setFeskInstanceNavigateCallback', (prepared: NavigationInfos) =>
    showNextPage.call(instance, prepared),
  )
}

export type ErrorCallback = (report: RouteErrorReport) => void

export const navigationProcess = feature({
  state: {
    /** Whether navigation failed to start. Links are plain links then. */
    isOff: false,
    /** The page that is being left. */
    dyingPrimaryPageInfo: null as NavigationInfo | null,
    isduringTransition: false,
    navigationInteractedStarted: false,
    /** A navigation that waits until the member has signed in. */
    nextNavigationInfoForSM: null as NavigationInfo | null,
    prevPages: [] as string[],
    renderedPages: [] as string[],
    navigationCallbacks: [] as (() => void)[],
    navigationErrorCallbacks: [] as ErrorCallback[],
    /** How far down the page the visitor saw when it opened. */
    seenEnd: Infinity,
    /** Components of a new page that wait until the window is drawn. */
    undrawn: {} as Readonly<Record<string, true>>,
    /** The last navigation, when its page couldn't be loaded. */
    failedNavigation: null as NavigationInfo | null,
  },
  setters: {
    setIsNavigationOff: 'isOff',
    setNavigationCallbacks: splice('navigationCallbacks/*'),
    setNavigationErrorCallbacks: 'navigationErrorCallbacks',
    setFailedNavigation: 'failedNavigation',
    setDyingPrimaryPageInfo: 'dyingPrimaryPageInfo',
    setNavigationInteractedStarted: 'navigationInteractedStarted',
    setIsDuringTransition: 'isduringTransition',
    setSeenEnd: 'seenEnd',
    setUndrawn: 'undrawn',
    setNextNavigationForSM: 'nextNavigationInfoForSM',
    savePageInRenderedPages: splice('renderedPages/*'),
    setPrevPages: 'prevPages',
    setRenderedPages: 'renderedPages',
  },
  functions: {
    ...answers(
      'startNavigationProcess',
      'registerNavigationCallbacks',
      'registerToNavigationError',
      'runNavigationCallbacks',
    ),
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
    ...answers('navigateTo'),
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

/** The pages whose load actions have run, and the keys of pages that are being left. */
export const pages = feature({
  state: { handledPages: {} as Record<string, boolean>, pageKeys: {} as Record<string, string> },
  setters: { updatePageKey: 'pageKeys/*', updateHandledPage: 'handledPages/*' },
  init(site) {
    const keepKey = (): void => {
      const id = site.$read(primaryPageId)
      if (id) site.updatePageKey(id, pageKey(id, site.$read))
    }
    keepKey()
    site.$watch(primaryPage, keepKey)
  },
})

export const renderedLinks = feature({ functions: answers('navigateToRenderedLink') })

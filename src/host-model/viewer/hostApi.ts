// The functions that the viewer calls on the host. Most set one value of its state, four do more.
import { pick } from 'es-toolkit'
import type { NavigationInfo, PageDocument } from '../../page/records'
import { isMobileView } from '../device'
import { pageRequests } from '../pageAddresses'
import {
  type HostInstance,
  type HostNavigationInfos,
  type NavigateCallback,
  operations,
  type PageRequestOptions,
  type RouteErrorReport,
} from '../state'
import type { SiteMapQuery } from './routeAnswers'

export function hostApiOf(host: HostInstance) {
  const setters = pick(host, Object.keys(operations) as (keyof typeof operations)[])
  return {
    ...setters,

    hostApi_setNextNavigationInfo(
      navigate: NavigateCallback,
      retry: (info: NavigationInfo) => void,
      onError: ((report: RouteErrorReport) => void)[],
      infos: HostNavigationInfos,
    ): void {
      const { pageId, routerDefinition } = infos.primaryPage ?? {}
      // A new navigation replaces one that still waits for its router.
      const isRoute = !pageId && routerDefinition !== undefined
      host.setPendingDynamicPageInfo(isRoute ? infos : null)
      if (!isRoute) host.setNavigationInfos(infos)
      host.hostApi_setFeskInstanceNavigateCallback(navigate)
      host.setFeskInstanceRetryNavigateCallback(retry)
      host.setFeskInstanceNavigationErrorCallbacks(onError)
    },

    /**
     * Loads a page early. A page without a document fails at once: it was deleted, or this visitor may not see it yet.
     */
    hostApi_setPagesToLoad(pageId: string, options: PageRequestOptions = {}): void {
      host.setAdditionalPageToLoad(pageId, options)
      if (!host.$read(pageRequests, pageId)) {
        options.errCallback?.(new Error(`There is no document for the page "${pageId}".`))
      }
    },

    /** Where the page's document is, for code that lets the browser load it early. */
    hostApi_getPageAddress: (pageId: string): string | undefined => {
      const { address, fallbackUrls } = host.$read(pageRequests, pageId) ?? {}
      return address ?? fallbackUrls?.[0]
    },

    hostApi_setQuerySiteMap: (_id: string, query: SiteMapQuery): void => void host.$call('querySiteMap', query),

    /**
     * Switches between the mobile and the desktop view. All page documents are dropped, and those of the other view
     * loaded.
     */
    hostApi_setMobileView(isMobile: boolean): void {
      // A phone has no desktop view to go back to, nor a responsive site a mobile one.
      if (host.$read(isMobileView) === isMobile || host.$model.forceMobileView === isMobile) return
      host.setForceMobileView(isMobile)
      host.setAllPageRawContent({} as Record<string, PageDocument>)
    },
  }
}

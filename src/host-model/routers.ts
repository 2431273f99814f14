// Routers: applications that say which page an address shows. The code that asks them is loaded with the first such
// address.
import { errorPages } from '../helpers/settings'
import { whileVisitorWaits } from '../helpers/visitor/patience'
import { isAlike } from './kernel'
import { pendingRoute, urlOfPage } from './navigation'
import { errorOf, type HostServices } from './services'
import type { HostInstance, HostNavigationInfo } from './state'
import type { SiteMapQuery } from './viewer/routeAnswers'

/**
 * Offers another try, on an error page. A page that is there already, and only comes in another language, stays. A page
 * that was open for long may be refused, because what it proves itself with has run out. Only a new one helps then.
 */
export function showFailure(host: HostInstance, info: HostNavigationInfo, error?: unknown): void {
  const viewer = host.$model.feskInstance
  const shown = viewer?.$model.navigationInfos.primaryPage
  const isThere = shown?.innerRoute === info.innerRoute && isAlike(shown?.routerDefinition, info.routerDefinition)
  const isGone = !isThere && error instanceof Response && error.status < 500
  const failedPage = { ...info, ...(isGone && { isGone }) }
  host.setPendingDynamicPageInfo(null)
  if (!isThere) host.setNavigationInfos({ primaryPage: { ...info, pageId: errorPages.INTERNAL_ERROR, failedPage } })
  viewer?.setFailedNavigation(failedPage)
}

export function createRouterLibrary(services: HostServices) {
  const load = () => import('./viewer/routeAnswers')
  let asking: ReturnType<typeof open> | undefined
  const open = async () => (await load().catch(load)).createRouteLibrary(services)
  const routers = (): ReturnType<typeof open> => {
    asking ??= open()
    // After a failure the next call loads the code again.
    asking.catch(() => (asking = undefined))
    return asking
  }

  return {
    async askRouter(this: HostInstance, info: HostNavigationInfo): Promise<void> {
      try {
        const code = routers()
        // On a first visit, nothing else could answer either.
        const found = await (this.$model.feskInstance ? whileVisitorWaits(code) : code)
        if (found) await found.askRouter.call(this, info)
        else if (isAlike(this.$read(pendingRoute), info)) services.openAddress(urlOfPage(this.$read, info))
      } catch (error) {
        services.logger.captureError(errorOf(error))
        if (isAlike(this.$read(pendingRoute), info)) showFailure(this, info)
      }
    },
    async querySiteMap(this: HostInstance, query: SiteMapQuery): Promise<void> {
      try {
        await (await routers()).querySiteMap.call(this, query)
      } catch (error) {
        query.reject(error)
      }
    },
  }
}

// Asks routers which page an address shows, and follows the answer: to a page, a redirect or an error page. It also
// asks them for their site maps.
import { decoded, encodedRoute, isExternalUrl, joinURL, setUrlParams } from '../../helpers/addresses/address'
import { reportableAddress } from '../../helpers/addresses/reportable'
import { parseSiteUrl } from '../../helpers/addresses/siteAddress'
import { isRecord } from '../../helpers/records'
import { errorPages } from '../../helpers/settings'
import type { NavigationInfo } from '../../page/records'
import { isAlike } from '../kernel'
import { currentUrl, pendingRoute, primaryPageId, resolvedSiteData } from '../navigation'
import { showFailure } from '../routers'
import { errorOf, type HostServices, inTime } from '../services'
import type { HostInstance, HostNavigationInfo } from '../state'
import { externalBaseUrlInCurrentProtocol, routePathOf, routerRequest } from './routerRequests'

const MAX_REDIRECTS = 4
/** After so many milliseconds without an answer from the router, the visitor sees an error page. */
const PATIENCE = 20_000

/** The answer of a router. */
interface RouteAnswer {
  exception?: unknown
  result?: {
    page?: string
    data?: unknown
    head?: { title?: string }
    status?: number | string
    message?: string
    tpaInnerRoute?: string
    publicData?: unknown
    redirectUrl?: string
  }
}
interface Options {
  customNotFoundPageId?: string | undefined
  previewMode: boolean
  primaryPageId?: string | undefined
}

/** The page that an answer leads to, or `undefined` for a redirect. */
function pageOfAnswer(
  { exception, result = {} }: RouteAnswer,
  { customNotFoundPageId, previewMode, primaryPageId }: Options,
): string | undefined {
  const errorPage = (): string | undefined => {
    if (exception) return errorPages.INTERNAL_ERROR
    if (Number(result.status) === 403) return errorPages.FORBIDDEN
    if (Number(result.status) === 404) return customNotFoundPageId ?? errorPages.NOT_FOUND
    return result.page || result.redirectUrl ? undefined : errorPages.UKNOWN_ERROR
  }
  const error = errorPage()
  // In preview the current page stays, and the editor shows the error.
  return (error && previewMode && primaryPageId) || (error ?? result.page)
}

export function createRouteLibrary(services: HostServices) {
  const { fetch, logger, openAddress } = services
  let asked: HostNavigationInfo | undefined

  function take(host: HostInstance, info: HostNavigationInfo, answer: RouteAnswer): void {
    const { previewMode, customNotFoundPageId, pageList } = host.$model.rendererModel
    const { redirectUrl, data, head, tpaInnerRoute, publicData, status, message = '' } = answer.result ?? {}
    if (redirectUrl) {
      const tellServer = services.onSsrRouteRedirect
      if (!tellServer) return follow(host, info, redirectUrl)
      return tellServer({ redirectUrl: wholeAddress(host, redirectUrl), status: redirectStatus(status), message })
    }
    const isFailure = Boolean(answer.exception) || Number(status) >= 400
    if (previewMode && !host.$model.inEditMode && isFailure) report(host, info, answer.exception ? 500 : Number(status))
    const pageId = pageOfAnswer(answer, { previewMode, customNotFoundPageId, primaryPageId: host.$read(primaryPageId) })
    const next: HostNavigationInfo = {
      ...info,
      ...(pageId && { pageId }),
      title: head?.title ?? '',
      ...(tpaInnerRoute !== undefined && { tpaInnerRoute }),
      routerData: data,
      ...(head && { pageHeadData: head }),
      routerPublicData: publicData,
    }
    const retry = host.$model.navigationModel.feskInstanceRetryNavigateCallback
    const isProtected = pageList.pages.some(page => page.pageId === pageId && !page.pageJsonFileName)
    if (previewMode || !isProtected || !retry) return show(host, next)
    // The viewer finds out whether this visitor may see the protected page, and where its document is.
    host.setPendingDynamicPageInfo(null)
    retry(next)
  }

  function follow(host: HostInstance, info: HostNavigationInfo, redirectUrl: string): void {
    // On a first visit and after "back", the history has the address that redirects, so the new one replaces it.
    const { skipHistory, anchorData } = info
    const isWritten = !host.$model.feskInstance || Boolean(skipHistory)
    if (isExternalUrl(redirectUrl)) return openAddress(redirectUrl, isWritten)
    const count = info.relativeRedirectCounter ?? 0
    const target = parseSiteUrl(
      host.$read(resolvedSiteData),
      joinURL(host.$read(externalBaseUrlInCurrentProtocol), redirectUrl),
    )
    if (!target || count >= MAX_REDIRECTS) return giveUp(host, info, redirectUrl)
    // The history remembers a place on the page that was at this address before.
    const entry = isWritten && { replaceHistory: true, ...(skipHistory && { skipHistory, restoreScrollTo: 0 }) }
    if (!target.routerDefinition) return show(host, { ...target, ...(anchorData && { anchorData }), ...entry })
    host.setPendingDynamicPageInfo({
      primaryPage: { ...info, ...target, relativeRedirectCounter: count + 1, ...entry },
    })
  }

  /** Stays on the current page. On a first visit there is none, so an error page is shown. */
  function giveUp(host: HostInstance, info: HostNavigationInfo, redirectUrl: string): void {
    const { prefix } = info.routerDefinition!
    const target = reportableAddress(redirectUrl)
    logger.captureError(
      new Error(`The router "${prefix}" redirects to ${target}, which can't be opened. Check the router's answer.`),
    )
    if (!host.$read(primaryPageId)) return show(host, { ...info, pageId: errorPages.INTERNAL_ERROR })
    host.setPendingDynamicPageInfo(null)
    host.$model.feskInstance?.setNavigationInteractedStarted(false)
  }

  function show(host: HostInstance, info: HostNavigationInfo): void {
    logger.interactionStarted('page-navigation')
    host.setPendingDynamicPageInfo(null)
    host.setNavigationInfos({ primaryPage: info })
  }

  return {
    /** Answers that arrive after the visitor has gone elsewhere are ignored. */
    async askRouter(this: HostInstance, info: HostNavigationInfo): Promise<void> {
      if (isAlike(asked, info)) return
      asked = info
      const ifStillWanted = (act: () => void): void => {
        if (asked !== info) return
        asked = undefined
        if (isAlike(this.$read(pendingRoute), info)) act()
      }
      try {
        const { url, options } = routerRequest('pages', info, this.$read)
        const answer = await inTime(fetch(url, options), PATIENCE, services)
        ifStillWanted(() => take(this, info, isRecord(answer) ? answer : {}))
      } catch (error) {
        logger.captureError(errorOf(error), { tags: { router: info.routerDefinition?.prefix } })
        ifStillWanted(() => showFailure(this, info, error))
      }
    },

    async querySiteMap(this: HostInstance, { navInfo, resolve, reject }: SiteMapQuery): Promise<void> {
      try {
        const { url, options } = routerRequest('sitemap', navInfo, this.$read)
        const answer = (await fetch(url, options)) as SiteMap
        if (answer.exception) reject(answer.result)
        else resolve(relativeTo(navInfo.routerDefinition!.prefix, answer))
      } catch (error) {
        reject(error)
      }
    },
  }
}

const redirectStatus = (status: unknown): number => (/^30[12378]$/.test(String(status)) ? Number(status) : 302)

/** The target of a redirect. On the same site it keeps the query of the address that was asked for. */
function wholeAddress(host: HostInstance, redirectUrl: string): string {
  if (isExternalUrl(redirectUrl)) return redirectUrl
  const target = joinURL(host.$read(externalBaseUrlInCurrentProtocol), redirectUrl)
  return setUrlParams(target, host.$read(currentUrl).query)
}

/** Tells the editor of a router that fails. */
function report(host: HostInstance, info: NavigationInfo, statusCode: number): void {
  const path = `/${info.routerDefinition!.prefix}${routePathOf(info)}`
  const publicUrl = host.$read(externalBaseUrlInCurrentProtocol) + path
  host.$model.navigationModel.feskInstanceNavigationErrorCallbacks.forEach(tell =>
    tell({ statusCode, routerUrl: path, publicUrl }),
  )
}

export interface SiteMapQuery {
  navInfo: NavigationInfo
  resolve: (answer: unknown) => void
  reject: (failure: unknown) => void
}
interface SiteMap {
  exception?: unknown
  result?: { url?: string }[]
}

/** Shortens the addresses of a site map to the part after the router's prefix, which may be encoded there. */
function relativeTo(prefix: string, answer: SiteMap): SiteMap {
  const forms = [decoded(prefix), encodedRoute(prefix)].map(form => `/${form}`)
  const shorten = (url: string): string => {
    const form = forms.find(form => url.includes(form))
    const rest = form ? url.slice(url.indexOf(form) + form.length) : url
    return rest.length > 1 ? rest.replace(/^\//, '') : rest
  }
  return {
    ...answer,
    result: (answer.result ?? []).map(entry => (entry.url ? { ...entry, url: shorten(entry.url) } : entry)),
  }
}

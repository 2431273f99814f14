// The newer address format, in which pages, items and inner routes are segments of the path.
import { compact, omit, pickBy } from 'es-toolkit'
import type { NavigationInfo, ParsedUrl } from '../../page/records'
import { own } from '../records'
import { settings } from '../settings'
import { decoded, encodedRoute, parseUrl as parseAddress, toQueryString } from './address'
import { findRouter, pageIdOf, pageUriSeoOf } from './pages'
import { isCarriedOver } from './queryWhitelist'
import { type AddressFormat, isOpenExperiment, type PageItem, type ResolvedSiteData, type UrlOptions } from './site'
import { isUrlToCurrentSite } from './siteBase'

/** The query parameter with the id of a zoomed item. */
export const LIGHTBOX = 'lightbox'
/** The first segment of addresses that name an item but no page. */
const PERMALINK = '_p'
/** In links this text means "the current inner route". */
const CURRENT_INNER_ROUTE = 'CURRENT_INNER_ROUTE'

export const slashFormat: AddressFormat = {
  isUrlToCurrentSite,

  parseUrl(site, given) {
    const address = behindPageCache(given)
    if (!isUrlToCurrentSite(site, address)) return null
    const segments = relativeSegments(site, address)
    const [head = '', ...rest] = segments
    const info: NavigationInfo = { format: 'slash', ...pageOf(site, head, rest), ...queryPart(address) }
    return segments.length > 1 && !info.routerDefinition ? { ...info, ...innerPart(site, info, head, rest) } : info
  },

  getUrl(site, page, options = {}) {
    const { cleanQuery, baseUrl, excludedQueryKeys = [] } = options
    const { pageItemId, pageAdditionalData, imageZoom } = page
    const isPermalink = site.isPermalink?.(pageItemId) ?? false
    const isRouter = Boolean(page.routerId || page.routerDefinition)

    const path = [(baseUrl || site.externalBaseUrl).replace(/\/$/, '')]
    if (isRouter) path.push(...routerSegments(site, page))
    else if (!isPermalink) path.push(...pageSegment(site, page, options))
    path.push(...itemSegments(site, page, isRouter))
    if (isPermalink && pageAdditionalData) path.push(PERMALINK, pageItemId!, pageAdditionalData)

    const zoomed = pageItemId && !isPermalink && imageZoom ? { [LIGHTBOX]: pageItemId } : {}
    const query = toQueryString({ ...nextQuery(site, page, excludedQueryKeys), ...zoomed })
    const isWithQuery = query && !cleanQuery && site.currentUrl.hostname !== settings.pageCacheHost
    return path.join('/') + (isWithQuery ? `?${query}` : '')
  },
}

function behindPageCache(address: ParsedUrl): ParsedUrl {
  const text = address.hostname === settings.pageCacheHost ? address.query['q'] : undefined
  // "cache:ID:site.example/page+", where the "+" has become a blank already.
  const real = /:([^:]*)[+ ]$/.exec(text ?? '')?.[1]
  return real ? parseAddress(`https://${real.replace(/^\/\//, '')}`) : address
}

/** The post or product at "post/a-title/" is the one at "post/a-title". */
const innerRouteOf = (segments: readonly string[]): string => segments.join('/').replace(/\/$/, '')

function relativeSegments({ externalBaseUrl }: ResolvedSiteData, { path }: ParsedUrl): string[] {
  const base = parseAddress(externalBaseUrl).path.replace(/\/$/, '').split('/').length
  return path.split('/').slice(base)
}

function pageOf(site: ResolvedSiteData, head: string, rest: string[]): NavigationInfo {
  const router = routerOf(site, head)
  const inner = innerRouteOf(rest)
  if (router) return { ...router, pageAdditionalData: `${head}/${inner}`, innerRoute: inner || '/' }
  if (head === PERMALINK) return { pageItemId: rest[0], pageId: site.currentUrlPageId || site.mainPageId }
  if (!head) return { pageId: site.mainPageId, title: uriOf(site, site.mainPageId) }
  const pageId = pageIdOf(site, head)
  return { pageId, title: isAppBuilderPage(own(site.pagesDataItemsMap, pageId)) ? rest[1] : head }
}

/** The navigation to a router's address. Only the router's answer says which page that shows. */
function routerOf(
  { routersConfigMap, pageResponseForUrl }: ResolvedSiteData,
  head: string,
): NavigationInfo | undefined {
  const router = findRouter(routersConfigMap, head)
  if (!router) return undefined
  const { pageId, title } = pageResponseForUrl ?? {}
  return { routerDefinition: router, ...(pageId && { pageId, title }) }
}

function queryPart({ query }: ParsedUrl): NavigationInfo {
  const { [LIGHTBOX]: item, ...queryParams } = query
  return { ...(item && { pageItemId: item, imageZoom: true }), ...(Object.keys(queryParams).length && { queryParams }) }
}

function innerPart(site: ResolvedSiteData, info: NavigationInfo, head: string, rest: string[]): NavigationInfo {
  const item = own(site.pagesDataItemsMap, info.pageId)
  if (isAppBuilderPage(item)) return { pageAdditionalData: rest[0]! }
  if (head === PERMALINK) return { pageAdditionalData: rest.slice(1).join('/') }
  const isOfApplication = isApplicationPage(item)
  const inner = innerRouteOf(isOfApplication ? rest.map(decoded) : rest)
  return isOfApplication ? { tpaInnerRoute: inner } : { pageAdditionalData: inner }
}

function routerSegments(site: ResolvedSiteData, { routerId, routerDefinition, innerRoute }: NavigationInfo): string[] {
  const router = routerId ? own(site.routersConfigMap, routerId) : routerDefinition
  const shownRoute = site.rootNavigationInfo?.pageAdditionalData?.split('/').slice(1).join('/')
  const route = innerRoute === CURRENT_INNER_ROUTE ? shownRoute : innerRoute
  return compact([router?.prefix, route !== '/' && route])
}

/** The segment of a page. The home page has none, unless an inner route follows. */
function pageSegment(site: ResolvedSiteData, page: NavigationInfo, options: UrlOptions): string[] {
  const { pageId, pageAdditionalData, tpaInnerRoute } = page
  const isNamed = pageId !== site.mainPageId || options.forceAddPageInfo || pageAdditionalData || tpaInnerRoute
  if (!pageId || !isNamed || options.ignorePageUriSeo || page.ignorePageUriSeo) return []
  return [uriOf(site, pageId)]
}

function itemSegments(site: ResolvedSiteData, page: NavigationInfo, isRouter: boolean): string[] {
  const { pageAdditionalData, tpaInnerRoute, title } = page
  const item = own(site.pagesDataItemsMap, page.pageId)
  if (isAppBuilderPage(item) && pageAdditionalData) return title ? [pageAdditionalData, title] : [pageAdditionalData]
  if (isApplicationPage(item) && tpaInnerRoute && !isRouter) return [encodedRoute(tpaInnerRoute)]
  if (isMappedAppPage(item) && pageAdditionalData) return [readableName(site, pageAdditionalData)]
  return []
}

function nextQuery(site: ResolvedSiteData, page: NavigationInfo, excluded: readonly string[]) {
  const isFiltered = isOpenExperiment(site, 'bv_removeQueryParams')
  const isKept = isFiltered ? isCarriedOver : (name: string) => name !== LIGHTBOX
  // After Back and Forward the page has its own address already. It takes nothing over from the page that is left.
  const before = page.skipHistory && !page.replaceHistory ? {} : site.currentUrl.query
  const next = { ...pickBy(before, (_, name) => isKept(name)), ...(page.queryParams ?? page.query) }
  return isFiltered ? next : omit(next, [...excluded])
}

const uriOf = ({ pagesDataItemsMap, rendererModel }: ResolvedSiteData, pageId: string): string =>
  pageUriSeoOf({ pageId, pageUriSEO: own(pagesDataItemsMap, pageId)?.pageUriSEO }, rendererModel.urlFormatModel)

const isApplicationPage = (item: PageItem | undefined): boolean =>
  item?.type === 'Page' && (item.tpaApplicationId ?? 0) > 0
const isAppBuilderPage = (item: PageItem | undefined): boolean =>
  item?.type === 'AppPage' && item.appPageType === 'AppBuilderPage'
const isMappedAppPage = (item: PageItem | undefined): boolean =>
  item?.type === 'AppPage' &&
  item.appPageType === 'AppPage' &&
  settings.mappedAppPageIds.some(id => id === item.appPageId)

const readableName = ({ getCustomUrlMapping }: ResolvedSiteData, id: string): string =>
  Object.entries(getCustomUrlMapping?.() ?? {}).find(([, entry]) => entry.id === id)?.[0] ?? id

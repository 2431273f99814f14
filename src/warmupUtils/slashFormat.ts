// Addresses in which pages, items and inner routes are segments of the path.
import { decoded, getBaseUrlWithPath, isSamePlace, parseUrl as parseAddress, toQueryString, withoutProtocol } from '../coreUtils/address'
import { own } from '../coreUtils/records'
import { DEFAULT_PAGE_URI_SEO, errorPages, settings } from '../coreUtils/settings'
import type { NavigationInfo, ParsedUrl, RouterRecord } from '../page/records'
import { isCarriedOver } from './queryWhitelist'
import { isDynamicPage } from './pages'
import { isOpenExperiment, type AddressFormat, type PageItem, type ResolvedSiteData } from './site'

/** Carries the id of a zoomed item. */
const LIGHTBOX = 'lightbox'
/** First segment of an address that names an item and no page. */
const PERMALINK = '_p'
/** Stands for the inner route that is shown now. */
const CURRENT_INNER_ROUTE = 'CURRENT_INNER_ROUTE'

/** How many segments at the start of the path belong to the site's base address. */
const URL_KINDS = {
  PREMIUM: 0, FREE_SITE: 1, QUV_INTERNAL_SINGLE_PATH: 1, QUV_INTERNAL: 2, TU: 2, REVIEW: 3, SARNEL: 3, PREVIEW: 7, SITE_HISTORY: 8,
} as const

/**
 * The two directions mirror each other: the order in which getUrl pushes segments is the order in
 * which pageOf and innerPart take them apart. A change to one side needs the same change to the
 * other.
 */
export const slashFormat: AddressFormat = {
  isUrlToCurrentSite(site, address) {
    // The address is cut down to the segments that the site's kind reserves for its base, then
    // compared without protocol, so http and https count as the same site.
    const base = withoutProtocol(getBaseUrlWithPath(address, URL_KINDS[kindOf(site, address)]))
    const external = withoutProtocol(site.externalBaseUrl)
    return (
      isSamePlace(base, external) ||
      isSamePlace(base, site.unicodeExternalBaseUrl && withoutProtocol(site.unicodeExternalBaseUrl)) ||
      (site.isVidEziz === true && isSamePlace(withoutPage(site, base), external)) ||
      base.split('/')[0] === settings.sessionReplayHost ||
      base.startsWith(`${settings.storageHost}/quv-`)
    )
  },

  // Returns null for an address of another site. The cache wrapper has to come off first, or the
  // host of the cache would be compared with the site's own.
  parseUrl(site, given) {
    const address = behindPageCache(given)
    if (!slashFormat.isUrlToCurrentSite(site, address)) return null
    const segments = relativeSegments(site, address)
    const [head = '', ...rest] = segments
    // The query part is spread last, so an item id in the lightbox parameter replaces one that
    // pageOf took from a permalink.
    const info: NavigationInfo = { format: 'slash', ...pageOf(site, head, rest), ...queryPart(address) }
    // A router has its inner route from pageOf already. For other pages more than one segment must
    // be left, which is what lets innerPart rely on rest[0].
    return segments.length > 1 && !info.routerDefinition ? { ...info, ...innerPart(site, info, head, rest) } : info
  },

  getUrl(site, page, { forceAddPageInfo, cleanQuery, baseUrl, excludedQueryKeys = [], ignorePageUriSeo } = {}) {
    const { pageItemId, pageAdditionalData, tpaInnerRoute, imageZoom } = page
    const item = own(site.pagesDataItemsMap, page.pageId)
    const isPermalink = site.isPermalink?.(pageItemId) ?? false
    const isRouter = Boolean(page.routerId || page.routerDefinition)
    const path = [(baseUrl || site.externalBaseUrl).replace(/\/$/, '')]

    // The main page normally goes without a segment. It needs one when data or an inner route
    // follows, because the first segment after the base is read back as the page.
    if (isRouter) path.push(...routerPart(site, page))
    else if (page.pageId && !isPermalink && (page.pageId !== site.mainPageId || forceAddPageInfo || pageAdditionalData || tpaInnerRoute)) {
      if (!ignorePageUriSeo && !page.ignorePageUriSeo) path.push(item?.pageUriSEO || DEFAULT_PAGE_URI_SEO)
    }

    // The title follows the data here, which is why pageOf reads the title from rest[1]. In the
    // next branch the segments of an inner route are encoded one by one, so that the slashes
    // between them survive.
    if (isAppBuilderPage(item) && pageAdditionalData) path.push(pageAdditionalData, ...(page.title ? [page.title] : []))
    else if (isApplicationPage(item) && tpaInnerRoute && !isRouter) path.push(tpaInnerRoute.split('/').map(encodeURIComponent).join('/'))
    else if (isMappedAppPage(item) && pageAdditionalData) path.push(readableName(site, pageAdditionalData))

    // No page segment was pushed for a permalink, so the marker stands first after the base, where
    // pageOf looks for it.
    if (isPermalink && pageAdditionalData) path.push(PERMALINK, pageItemId!, pageAdditionalData)
    const zoomed = pageItemId && !isPermalink && imageZoom ? { [LIGHTBOX]: pageItemId } : {}
    // The zoomed item is added after nextQuery and so wins over any lightbox value carried in the
    // query.
    const query = toQueryString({ ...nextQuery(site, page, excludedQueryKeys), ...zoomed })
    return path.join('/') + (query && !cleanQuery && site.currentUrl.hostname !== settings.pageCacheHost ? `?${query}` : '')
  },
}

/**
 * The first match wins, so the order matters: integration and the special endpoints are settled
 * before the domain is looked at.
 */
function kindOf(site: ResolvedSiteData, address: ParsedUrl): keyof typeof URL_KINDS {
  if (site.integration) return site.integration === 'tu' ? 'TU' : 'SARNEL'
  if (site.isFeedbackEndpoint) return 'REVIEW'
  if (site.isSiteHistoryEndpoint) return 'SITE_HISTORY'
  if (!site.isViewerMode) return 'PREVIEW'
  if (hasOwnDomain(site)) return 'PREMIUM'
  const { basePublicUrl } = site.serviceTopology
  const isShownTemplate = site.isTemplate && basePublicUrl && withoutProtocol(site.currentUrl.full).startsWith(withoutProtocol(basePublicUrl))
  if (!site.isVidEziz && !isShownTemplate) return 'FREE_SITE'
  return isSinglePath(site, address) ? 'QUV_INTERNAL_SINGLE_PATH' : 'QUV_INTERNAL'
}

/**
 * A premium site still has no domain of its own while its host lies below one of the free domains.
 * Below the base domain it fails only if its address has a path beyond the single slash.
 */
function hasOwnDomain({ isPremiumDomain, externalBaseUrl, serviceTopology }: ResolvedSiteData): boolean {
  if (!isPremiumDomain) return false
  const { host, path } = parseAddress(externalBaseUrl)
  const isBelow = (domain: string | undefined): boolean => Boolean(domain) && host.endsWith(`.${domain}`)
  const { freeSiteDomain, responsiveFreeDomain, responsiveMainDomain } = settings
  return ![freeSiteDomain, responsiveFreeDomain, responsiveMainDomain].some(isBelow) && !(isBelow(serviceTopology.baseDomain) && path.length > 1)
}

const segmentsOf = (path: string): string[] => path.split('/').filter(Boolean)
/**
 * pageIdOf answers with a not-found page when nothing fits, so the id must also be in the site's
 * list to count as a page.
 */
const namesPage = (site: ResolvedSiteData, segment: string | undefined): boolean =>
  segment !== undefined && site.allPageIds.includes(pageIdOf(site, segment))

/**
 * True when the second segment is the prefix of a router and no page, while the first does name a
 * page. Then one segment belongs to the base and the router keeps its prefix.
 */
function isSinglePath(site: ResolvedSiteData, { path }: ParsedUrl): boolean {
  const [first, second] = segmentsOf(path)
  return namesPage(site, first) && !namesPage(site, second) && routerOf(site, second) !== undefined
}

/** The maker's own sites may stand one segment higher. */
function withoutPage(site: ResolvedSiteData, base: string): string {
  // Each pop shortens the list even if its test fails, so the second try looks one segment higher.
  // From "host/site/about/x" it can get "host/site" when "about" is a page and "x" is not.
  const parts = segmentsOf(base)
  if (namesPage(site, parts.pop())) return parts.join('/')
  return isOpenExperiment(site, 'bv_bramloUrlFallback') && namesPage(site, parts.pop()) ? parts.join('/') : ''
}

function behindPageCache(address: ParsedUrl): ParsedUrl {
  // The pattern takes what follows the last colon, up to the closing plus or blank. That cuts the
  // protocol off, so https is put in front again; without a match the address stays as it is.
  const text = address.hostname === settings.pageCacheHost ? address.query['q'] : undefined
  // A "+" of the query has become a blank.
  const real = /:([^:]*)[+ ]$/.exec(text ?? '')?.[1]
  return real ? parseAddress(/^https?:/.test(real) ? real : `https:${real}`) : address
}

/**
 * The leading slash makes an empty first part on both sides, so the counts agree: base "/site" has
 * length 2, and "/site/about/x" leaves "about" and "x".
 */
function relativeSegments({ externalBaseUrl }: ResolvedSiteData, { path }: ParsedUrl): string[] {
  const base = parseAddress(externalBaseUrl).path.replace(/\/$/, '').split('/').length
  return path.split('/').slice(base)
}

const routerOf = ({ routersConfigMap }: ResolvedSiteData, prefix: string | undefined): [string, RouterRecord] | undefined =>
  prefix ? Object.entries(routersConfigMap ?? {}).find(([, router]) => router.prefix === prefix) : undefined

/** The page behind an address segment. One that names no page, or a page that only its router may show, is not found. */
export function pageIdOf(site: ResolvedSiteData, segment: string): string {
  // The segment is tried as written, then decoded, and last against the pages' own segments, so a
  // page missing from the map is still found.
  const known = own(site.mapFromPageUriSeoToPageId, segment) ?? own(site.mapFromPageUriSeoToPageId, decoded(segment))
  const found = known ?? Object.values(site.pagesDataItemsMap).find(item => item?.pageUriSEO === segment)?.id
  return found && !isDynamicPage(site.routersConfigMap, found) ? found : (site.rendererModel.customNotFoundPageId ?? errorPages.NOT_FOUND)
}

function pageOf(site: ResolvedSiteData, head: string, rest: string[]): NavigationInfo {
  // Routers are asked before pages, so a router's prefix hides a page with the same segment. The
  // page id comes from the router's answer and is absent while there is none.
  const router = routerOf(site, head)
  if (router) {
    const [routerId, definition] = router
    const answer = site.pageResponseForUrl
    return {
      routerDefinition: { ...definition, routerId },
      pageAdditionalData: `${head}/${rest.join('/')}`,
      innerRoute: rest.join('/') || '/',
      ...(answer?.pageId && { pageId: answer.pageId, ...(answer.title !== undefined && { title: answer.title }) }),
    }
  }
  if (head === PERMALINK) return { ...(rest[0] && { pageItemId: rest[0] }), pageId: site.currentUrlPageId || site.mainPageId }
  if (!head) return { pageId: site.mainPageId, title: own(site.pagesDataItemsMap, site.mainPageId)?.pageUriSEO || DEFAULT_PAGE_URI_SEO }
  const pageId = pageIdOf(site, head)
  const title = isAppBuilderPage(own(site.pagesDataItemsMap, pageId)) ? rest[1] : head
  return { pageId, ...(title !== undefined && { title }) }
}

/**
 * The lightbox parameter is taken out of queryParams and becomes the item id. Keys without a value
 * are omitted, so the spread in parseUrl overwrites nothing with undefined.
 */
function queryPart({ query }: ParsedUrl): NavigationInfo {
  const { [LIGHTBOX]: item, ...queryParams } = query
  return { ...(item && { pageItemId: item, imageZoom: true }), ...(Object.keys(queryParams).length && { queryParams }) }
}

function innerPart(site: ResolvedSiteData, info: NavigationInfo, head: string, rest: string[]): NavigationInfo {
  const item = own(site.pagesDataItemsMap, info.pageId)
  if (isAppBuilderPage(item)) return { pageAdditionalData: rest[0]! }
  // For "_p/item/a/b" the item id is already taken by pageOf, which leaves "a/b".
  if (head === PERMALINK) return { pageAdditionalData: rest.slice(1).join('/') }
  return isApplicationPage(item) ? { tpaInnerRoute: rest.map(decoded).join('/') } : { pageAdditionalData: rest.join('/') }
}

function routerPart(site: ResolvedSiteData, { routerId, routerDefinition, innerRoute }: NavigationInfo): string[] {
  const prefix = (routerId ? own(site.routersConfigMap, routerId) : routerDefinition)?.prefix
  // For a router page the additional data starts with the prefix, so the first segment is dropped:
  // "blog/post/1" gives "post/1". The prefix is added separately below, and a bare slash adds no
  // segment.
  const route = innerRoute === CURRENT_INNER_ROUTE ? site.rootNavigationInfo?.pageAdditionalData?.split('/').slice(1).join('/') : innerRoute
  return [...(prefix ? [prefix] : []), ...(route && route !== '/' ? [route] : [])]
}

function nextQuery(site: ResolvedSiteData, { queryParams, query }: NavigationInfo, excluded: readonly string[]): Record<string, string> {
  const isFiltered = isOpenExperiment(site, 'bv_removeQueryParams')
  const carried = Object.entries(site.currentUrl.query).filter(([name]) => (isFiltered ? isCarriedOver(name) : name !== LIGHTBOX))
  // New parameters win over those carried from the current address. With the experiment open the
  // carried names are filtered by the whitelist and the excluded list is not used; otherwise that
  // list removes new parameters as well.
  const next = { ...Object.fromEntries(carried), ...(queryParams ?? query) }
  return isFiltered ? next : Object.fromEntries(Object.entries(next).filter(([name]) => !excluded.includes(name)))
}

const isApplicationPage = (item: PageItem | undefined): boolean => item?.type === 'Page' && (item.tpaApplicationId ?? 0) > 0
const isAppBuilderPage = (item: PageItem | undefined): boolean => item?.type === 'AppPage' && item.appPageType === 'AppBuilderPage'
const isMappedAppPage = (item: PageItem | undefined): boolean =>
  item?.type === 'AppPage' && item.appPageType === 'AppPage' && (settings.mappedAppPageIds as readonly (string | undefined)[]).includes(item.appPageId)

/**
 * Looks the mapping up backwards, from id to name, and falls back to the id itself when there is
 * no mapping or no entry.
 */
const readableName = ({ getCustomUrlMapping }: ResolvedSiteData, id: string): string =>
  Object.entries(getCustomUrlMapping?.() ?? {}).find(([, entry]) => entry.id === id)?.[0] ?? id

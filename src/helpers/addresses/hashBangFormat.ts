// The older address format, in which the page comes after "#!". Sites with the newer format still understand it.
import { omit } from 'es-toolkit'
import type { NavigationInfo } from '../../page/records'
import { own } from '../records'
import { DEFAULT_PAGE_URI_SEO, settings } from '../settings'
import { decoded, isSamePlace, toQueryString, withoutProtocol } from './address'
import { HASH_BANG_DEBUG_KEYS } from './queryWhitelist'
import { type AddressFormat, isOpenExperiment, type PageItem, type ResolvedSiteData, type UrlOptions } from './site'

/**
 * Reads "#!home/zoom/p1/img" as title "home", page "p1" and item "img". The title may be empty.
 */
const zoomed = /^#!(.*?)\/zoom[/|](.+?)\/([^/]+)$/i
/**
 * The title ends at the first "/" or "|": "#!shop/p1/a/b" gives "shop", "p1" and the rest "a/b".
 * "#!home" alone doesn't match.
 */
const general = /^#!(.*?)[/|]([^/]+)\/?(.*)$/i

export const hashBangFormat: AddressFormat = {
  // Query and fragment play no part in the comparison, and an empty base matches nothing.
  isUrlToCurrentSite: ({ externalBaseUrl, unicodeExternalBaseUrl }, { host, path }) =>
    [externalBaseUrl, unicodeExternalBaseUrl].some(base => base && isSamePlace(host + path, withoutProtocol(base))),

  parseUrl(site, address) {
    const { sessionReplayHost, developmentHost } = settings
    const isOurs =
      address.full.startsWith('#!') ||
      address.hostname === sessionReplayHost ||
      address.hostname === developmentHost ||
      hashBangFormat.isUrlToCurrentSite(site, address)
    if (!isOurs) {
      // An address from elsewhere is null, unless it is exactly the current one and has no "#":
      // then it means the main page.
      return address.full === site.currentUrl.full && !address.full.includes('#') ? { pageId: site.mainPageId } : null
    }
    return readFragment(site, address.hash)
  },

  getUrl(site, page, options = {}) {
    const { cleanQuery, baseUrl, excludedQueryKeys = [] } = options
    const { freeSiteDomain, mainSiteDomain } = settings
    // The replacement is a function so that a "$" in the domain is taken literally.
    const base = (baseUrl || site.externalBaseUrl).replace(`.${freeSiteDomain}/`, () => `.${mainSiteDomain}/`)
    const isFiltered = isOpenExperiment(site, 'removeQueryParams')
    const query = toQueryString(nextQuery(site, page, isFiltered, excludedQueryKeys))
    // With the experiment on, nextQuery has already cut the query down, so cleanQuery has no
    // effect.
    const address = query && (isFiltered || !cleanQuery) ? `${base}?${query}` : base
    const { title, id, more } = fragmentOf(site, page, options)
    return address + (id ? `#!${title}/${id}${more ? `/${more}` : ''}` : '')
  },
}

function readFragment(site: ResolvedSiteData, fragment: string): NavigationInfo {
  // This must be tried first, because the general pattern would take "zoom" for the id.
  const zoom = zoomed.exec(fragment)
  if (zoom) return { ...(zoom[1] && { title: zoom[1] }), pageId: zoom[2]!, pageItemId: zoom[3]!, imageZoom: true }
  const [, title, id, rest] = general.exec(fragment) ?? []
  if (!id) return { pageId: site.mainPageId }
  // An id that is no page's is taken for an item on the primary page, or on the main page if there
  // is no primary one.
  const isPage = site.allPageIds.includes(id)
  return {
    ...(title && { title }),
    ...(isPage ? { pageId: id } : { pageId: site.primaryPageId || site.mainPageId, pageItemId: id }),
    ...(rest && { tpaInnerRoute: rest, pageAdditionalData: rest }),
  }
}

/**
 * Without an id, getUrl writes no fragment at all, and the title is dropped.
 */
interface Fragment {
  title: string
  id?: string | undefined
  more?: string | undefined
}

function fragmentOf(site: ResolvedSiteData, page: NavigationInfo, options: UrlOptions): Fragment {
  const { forceAddPageInfo, urlMapping: mapping } = options
  const { pageId, pageItemId, pageAdditionalData, tpaInnerRoute, imageZoom } = page
  const title = page.title || DEFAULT_PAGE_URI_SEO
  if (mapping && isMappedPage(own(site.pagesDataItemsMap, pageId))) {
    // The key is tried as given, then decoded, so "caf%C3%A9" also finds "café". Without an entry
    // the title is empty and just the page id is written.
    const entry = own(mapping, pageAdditionalData ?? '') ?? own(mapping, decoded(pageAdditionalData ?? ''))
    return { title: entry?.title ?? '', id: pageId, more: entry?.id }
  }
  // This is the order that the zoom pattern reads back: title, "zoom", page, item.
  if (pageItemId && imageZoom && !pageAdditionalData) return { title, id: 'zoom', more: `${pageId}/${pageItemId}` }
  if (pageId === site.mainPageId && !pageAdditionalData && !tpaInnerRoute && !forceAddPageInfo) return { title }
  return { title, id: pageItemId || pageId, more: tpaInnerRoute || pageAdditionalData }
}

const isMappedPage = (item: PageItem | undefined): boolean =>
  item?.type === 'AppPage' && item.appPageType === 'AppPage' && item.appPageId === settings.mappedAppPageIds[0]

function nextQuery(
  { currentUrl }: ResolvedSiteData,
  { queryParams, query, skipHistory, replaceHistory }: NavigationInfo,
  isFiltered: boolean,
  excluded: readonly string[],
) {
  // After Back and Forward the page has its own address already. It takes nothing over from the page that is left.
  const isEntry = skipHistory && !replaceHistory
  // With the experiment on, a single debug key in the current query is enough to carry all of it
  // over.
  const isCarried =
    !isEntry && (!isFiltered || HASH_BANG_DEBUG_KEYS.some(name => Object.hasOwn(currentUrl.query, name)))
  // New parameters win over carried ones of the same name, and one set to undefined or null
  // disappears in toQueryString. An empty queryParams still takes precedence over query.
  const next = { ...(isCarried && currentUrl.query), ...(queryParams ?? query) }
  return isFiltered ? next : omit(next, [...excluded])
}

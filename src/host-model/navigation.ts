// The page that the visitor is on or goes to, worked out from the address, the viewer's requests and the browser's
// history.
import { getBaseUrlWithPath, parseUrl, toUrl, updateQueryStringParameter } from '../helpers/addresses/address'
import { getMapFromPageUriSeoToPageId, mainPageIdOf } from '../helpers/addresses/pages'
import type { PageItem, ResolvedSiteData } from '../helpers/addresses/site'
import { getPageUrl, parseSiteUrl, withItsQuery } from '../helpers/addresses/siteAddress'
import { siteFactsOf } from '../helpers/addresses/siteFacts'
import { isFilled, own } from '../helpers/records'
import { errorPages } from '../helpers/settings'
import { masterPageDataItems, masterPageDocument, siteItem } from './documents'
import { type Read, record, value } from './kernel'
import {
  effect,
  type HostNavigationInfo,
  type HostNavigationInfos,
  input,
  publicModel,
  rendererModel,
  serviceTopology,
} from './state'
import { viewerPackage } from './viewerPackage'

const rawUrl = input('navigationModel/rawUrl')
const givenInfos = input('navigationModel/navigationInfos')
const lastUrl = input('navigationModel/prevParsedUrl')

const errorPageIds: readonly (string | undefined)[] = Object.values(errorPages)

/** In preview the site's base is the part of the address that names the editor, the site and its revision. */
export const externalBaseUrl = value(
  $ => {
    const published = $(publicModel)
    if (published) return published.externalBaseUrl
    const address = parseUrl($(rawUrl))
    return getBaseUrlWithPath(address, address.path.includes('/editor/revisions/view') ? 8 : 7)
  },
  $ => toUrl($(rawUrl))?.origin ?? '',
)

export const mainPageId = value(
  $ => mainPageIdOf($(siteItem), $(rendererModel).pageList),
  $ => $(rendererModel).pageList.mainPageId,
)
/** Whether the master page's document is there. It lists all pages, so from then on routers can be asked. */
export const isSiteKnown = value($ => $(masterPageDocument) !== undefined, true)

const pageFacts = record($ => getMapFromPageUriSeoToPageId($(rendererModel)))
const allPageIds = value($ => $(rendererModel).pageList.pages.map(page => page.pageId))

/** The facts about the site that the address parser reads. */
export const resolvedSiteData = value(
  ($): ResolvedSiteData => ({
    ...siteFactsOf({
      rendererModel: $(rendererModel),
      serviceTopology: $(serviceTopology),
      externalBaseUrl: $(externalBaseUrl),
      unicodeExternalBaseUrl: $(publicModel)?.unicodeExternalBaseUrl ?? $(externalBaseUrl),
    }),
    mainPageId: $(mainPageId),
    currentUrl: $(lastUrl) ?? parseUrl($(rawUrl)),
    allPageIds: $(allPageIds),
    cookie: $(input('requestModel/cookie')),
    pagesDataItemsMap: $(masterPageDataItems) as Record<string, PageItem>,
    mapFromPageUriSeoToPageId: $(pageFacts),
  }),
)

/** The page behind an address, or null when the address belongs to no page of the site. */
export function resolveNavigationInfo(site: ResolvedSiteData, address: string): HostNavigationInfo | null {
  const info = parseSiteUrl(site, address)
  if (!info) return null
  const override = info.queryParams?.['mainPageIdOverride']
  const pageId = override && site.allPageIds.includes(override) ? override : info.pageId
  return {
    ...withItsQuery(site, address, info),
    ...(pageId && { pageId }),
    ...(errorPageIds.includes(pageId) && { address }),
  }
}

/** Who asks for a popup by its address gets it above the main page. */
export function infosOfAddress(
  { pagesDataItemsMap, mainPageId }: ResolvedSiteData,
  info: HostNavigationInfo,
): HostNavigationInfos {
  if (!own(pagesDataItemsMap, info.pageId)?.isPopup) return { primaryPage: info }
  const { skipHistory, queryParams } = info
  return {
    primaryPage: { pageId: mainPageId, ...(queryParams && { queryParams }), ...(skipHistory && { skipHistory }) },
    popupPage: { ...info, isPopup: true },
  }
}

/** The page that the server drew. Its record comes at the end of the document. */
const drawnPage = value($ => {
  const drawn = $(input('ssrModel/warmupData'))
  return drawn !== null && 'rootNavigationInfo' in drawn ? drawn.rootNavigationInfo : undefined
})

const firstNavigationInfos = value(
  $ => {
    const site = $(resolvedSiteData)
    // Translation services and archives show the page under an address of their own.
    const page = resolveNavigationInfo(site, $(rawUrl)) ?? $(drawnPage) ?? { pageId: $(mainPageId) }
    return infosOfAddress(site, page)
  },
  $ => ({ primaryPage: { pageId: $(mainPageId) } }),
)
export const navigationInfos = value(
  $ => {
    const given = $(givenInfos)
    return isFilled(given) ? given : $(firstNavigationInfos)
  },
  $ => $(firstNavigationInfos),
)
const primaryPage = value($ => $(navigationInfos).primaryPage)
export const primaryPageId = value($ => $(primaryPage)?.pageId)

/** An error page keeps the address that has led there. Only parameters that have changed since are written anew. */
function withQuery(address: string, query: NonNullable<HostNavigationInfo['queryParams']>): string {
  const before = parseUrl(address).query
  return Object.entries(query)
    .filter(([name, value]) => value !== before[name])
    .reduce((written, [name, value]) => updateQueryStringParameter(written, name, value), address)
}

export function urlOfPage($: Read, page: HostNavigationInfo): string {
  if (page.address) return withQuery(page.address, page.queryParams ?? {})
  const url = getPageUrl($(resolvedSiteData), page, { baseUrl: $(externalBaseUrl) })
  return page.fragment ? `${url}#${page.fragment}` : url
}

/**
 * Whether the server drew another page than the one that the visitor asked for. Older addresses name the page in their
 * fragment, which the server can't see. Where it draws nothing, as for members, its title and tags are still those of
 * the main page.
 */
export const isOtherPageDrawn = value($ => {
  const pageId = $(primaryPageId)
  if (pageId === undefined) return false
  const drawn = $(drawnPage)
  if (drawn) return drawn.pageId !== pageId
  return /#!./.test($(rawUrl)) && pageId !== $(mainPageId)
})

/** The address that the browser's history gets for the current page. */
export const navigationUrl = value(
  $ => {
    const page = $(primaryPage)
    return page?.pageId && $(isSiteKnown) ? urlOfPage($, page) : $(rawUrl)
  },
  $ => $(rawUrl),
)
/** An address of the site as we write it. Visitors may come by "/workshop/". */
export function urlAsWritten($: Read, address: string): string {
  const page = resolveNavigationInfo($(resolvedSiteData), address)
  const { hash } = parseUrl(address)
  return page ? urlOfPage($, { ...page, ...(!hash.startsWith('#!') && { fragment: hash.slice(1) }) }) : address
}
export const currentUrl = value($ => parseUrl($(navigationUrl)))

const pending = input('navigationModel/pendingDynamicPageInfo')
/** The navigation that waits for its router to name a page. */
export const pendingRoute = value(($): HostNavigationInfo | null => {
  const waiting = $(pending)?.primaryPage
  const page = $(primaryPage)
  return waiting ?? (page?.routerDefinition && !page.pageId ? page : null)
})
const askRouter = effect('askRouter', $ => $(isSiteKnown) && $(pendingRoute) && [$(pendingRoute)])

const listenToHistory = effect('listenToHistory', $ => $(viewerPackage) && [])

export const effects = [askRouter, listenToHistory]

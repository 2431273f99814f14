// Where the visitor is and wants to go: from the page's address, from the viewer, from the browser's history.
import { getBaseUrlWithPath, parseUrl, toUrl } from '../helpers/addresses/address'
import { getMapFromPageUriSeoToPageId, mainPageIdOf } from '../helpers/addresses/pages'
import type { PageItem, ResolvedSiteData } from '../helpers/addresses/site'
import { getPageUrl, parseSiteUrl } from '../helpers/addresses/siteAddress'
import { siteFactsOf } from '../helpers/addresses/siteFacts'
import { isFilled } from '../helpers/records'
import { errorPages } from '../helpers/settings'
import { masterPageDataItems, masterPageDocument, siteItem } from './documents'
import { record, value } from './kernel'
import { effect, type HostNavigationInfo, type HostNavigationInfos, input, publicModel, rendererModel, serviceTopology } from './state'
import { viewerPackage } from './viewerPackage'

const rawUrl = input('navigationModel/rawUrl')
const givenInfos = input('navigationModel/navigationInfos')
const lastUrl = input('navigationModel/prevParsedUrl')

const errorPageIds: readonly (string | undefined)[] = Object.values(errorPages)

/** In preview the site's base is the part of the address that names the editor, the site and its revision. */
export const externalBaseUrl = value($ => {
  const published = $(publicModel)
  if (published) return published.externalBaseUrl
  const address = parseUrl($(rawUrl))
  return getBaseUrlWithPath(address, address.path.includes('/editor/revisions/view') ? 8 : 7)
}, $ => toUrl($(rawUrl))?.origin ?? '')

export const mainPageId = value($ => mainPageIdOf($(siteItem), $(rendererModel).pageList), $ => $(rendererModel).pageList.mainPageId)
/** The frame's document has told of all pages. Routers may be asked from then on. */
export const isSiteKnown = value($ => $(masterPageDocument) !== undefined, true)

const pageFacts = record($ => getMapFromPageUriSeoToPageId($(rendererModel)))
const allPageIds = value($ => $(rendererModel).pageList.pages.map(page => page.pageId))

/** What the address parser reads. */
export const resolvedSiteData = value(($): ResolvedSiteData => ({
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
}))

/** The page behind an address. Nothing when the address belongs to no page of the site. */
export function resolveNavigationInfo(site: ResolvedSiteData, address: string): HostNavigationInfo | null {
  const info = parseSiteUrl(site, address)
  if (!info) return null
  const override = info.queryParams?.['mainPageIdOverride']
  const pageId = override && site.allPageIds.includes(override) ? override : info.pageId
  return { ...info, ...(pageId && { pageId }), ...(errorPageIds.includes(pageId) && { address }) }
}

const firstNavigationInfos = value(($): HostNavigationInfos => ({
  primaryPage: resolveNavigationInfo($(resolvedSiteData), $(rawUrl)) ?? { pageId: $(mainPageId) },
}), $ => ({ primaryPage: { pageId: $(mainPageId) } }))
export const navigationInfos = value($ => {
  const given = $(givenInfos)
  return isFilled(given) ? given : $(firstNavigationInfos)
}, $ => $(firstNavigationInfos))
const primaryPage = value($ => $(navigationInfos).primaryPage)
export const primaryPageId = value($ => $(primaryPage)?.pageId)

/** The address under which the current page belongs into the history. */
export const navigationUrl = value($ => {
  const page = $(primaryPage)
  if (!page?.pageId || !$(isSiteKnown)) return $(rawUrl)
  if (page.address) return page.address
  return getPageUrl($(resolvedSiteData), page, { baseUrl: $(externalBaseUrl) })
}, $ => $(rawUrl))
export const currentUrl = value($ => parseUrl($(navigationUrl)))

const pending = input('navigationModel/pendingDynamicPageInfo')
/** The address whose router has yet to name a page. */
export const pendingRoute = value(($): HostNavigationInfo | null => {
  const waiting = $(pending)?.primaryPage
  const page = $(primaryPage)
  return waiting ?? (page?.routerDefinition && !page.pageId ? page : null)
})
export const askRouter = effect('askRouter', $ => $(isSiteKnown) && $(pendingRoute) && [$(pendingRoute)])

export const listenToHistory = effect('listenToHistory', $ => $(viewerPackage) && [])

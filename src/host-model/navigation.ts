// Where the visitor is and wants to go: from the page's address, from the viewer, from the browser's history.
import { pick } from 'es-toolkit'
import { call, record, value } from './kernel'
import { parseUrl } from '../coreUtils/address'
import { errorPages } from '../coreUtils/settings'
import { getMapFromPageUriSeoToPageId } from '../warmupUtils/pages'
import type { PageItem, ResolvedSiteData } from '../warmupUtils/site'
import { getSiteUrl, parseSiteUrl } from '../warmupUtils/siteAddress'
import { masterPageDataItems, siteItem } from './documents'
import { isExperimentOpen } from './experiments'
import {
  input, publicModel, rendererModel, serviceTopology, type HostNavigationInfo, type HostNavigationInfos,
} from './state'
import { externalBaseUrl } from './viewerRecord'

const rawUrl = input('navigationModel/rawUrl')
const givenInfos = input('navigationModel/navigationInfos')
const lastUrl = input('navigationModel/prevParsedUrl')

const errorPageIds: readonly (string | undefined)[] = Object.values(errorPages)

const mainPageId = value(($): string => {
  const site = $(siteItem)
  return site?.['mainPageId'] || site?.['mainPage']?.replace('#', '') || $(rendererModel).pageList.mainPageId
})
/** The frame's document has told of all pages. Routers may be asked from then on. */
export const isSiteKnown = value($ => Object.keys($(masterPageDataItems)).length > 0)

const pageFacts = record($ => getMapFromPageUriSeoToPageId($(rendererModel)))
const allPageIds = value($ => $(rendererModel).pageList.pages.map(page => page.pageId))

/** What the address parser reads. */
export const resolvedSiteData = value(($): ResolvedSiteData => {
  const { urlFormatModel, previewMode, siteInfo, languageCode, premiumFeatures, routers } = $(rendererModel)
  const base = $(externalBaseUrl)
  return {
    urlFormat: urlFormatModel?.format || 'slash',
    mainPageId: $(mainPageId),
    externalBaseUrl: base,
    unicodeExternalBaseUrl: $(publicModel)?.unicodeExternalBaseUrl ?? base,
    publicBaseUrl: base,
    currentUrl: $(lastUrl) ?? parseUrl($(rawUrl)),
    isFeedbackEndpoint: previewMode && base.includes('/editor/review'),
    isSiteHistoryEndpoint: previewMode && base.includes('/editor/revisions/view'),
    isViewerMode: !previewMode,
    isVidEziz: siteInfo.documentType === 'VidEziz',
    isTemplate: siteInfo.documentType === 'Template',
    isPremiumDomain: premiumFeatures.includes('HasDomain'),
    languageCode,
    allPageIds: $(allPageIds),
    routersConfigMap: routers?.configMap,
    cookie: $(input('requestModel/cookie')),
    rendererModel: pick($(rendererModel), ['runningExperiments', 'customNotFoundPageId']),
    serviceTopology: pick($(serviceTopology), ['baseDomain', 'basePublicUrl']),
    pagesDataItemsMap: $(masterPageDataItems) as Record<string, PageItem>,
    mapFromPageUriSeoToPageId: $(pageFacts),
  }
})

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
}))
export const navigationInfos = value($ => {
  const given = $(givenInfos)
  return Object.keys(given).length ? given : $(firstNavigationInfos)
})
export const primaryPage = value($ => $(navigationInfos).primaryPage)
export const primaryPageId = value($ => $(primaryPage)?.pageId)

/** The address under which the current page belongs into the history. */
export const navigationUrl = value($ => {
  const page = $(primaryPage)
  if (!page?.pageId || !$(isSiteKnown)) return $(rawUrl)
  if (page.address) return page.address
  const excludedQueryKeys = page.hasAppSectionParams ? [] : ['appSectionParams']
  return getSiteUrl($(resolvedSiteData), page, { baseUrl: $(externalBaseUrl), excludedQueryKeys })
})
export const currentUrl = value($ => parseUrl($(navigationUrl)))

/** The site's base in the protocol that the visitor came with. */
export const externalBaseUrlInCurrentProtocol = value($ => {
  const { protocol } = $(currentUrl)
  return protocol ? $(externalBaseUrl).replace(/^https?:/, () => protocol) : $(externalBaseUrl)
})

export const isScrollRestored = value($ => isExperimentOpen($, 'bv_restoreScroll'))
export const listenToHistory = call('listenToHistory', () => [])

// The addresses of the site's pages, and the facts about the site that are needed to build and parse them.
import { urlFormatOf } from '../../helpers/addresses/pages'
import type { ResolvedSiteData, UrlOptions } from '../../helpers/addresses/site'
import { getPageUrl } from '../../helpers/addresses/siteAddress'
import { siteFactsOf } from '../../helpers/addresses/siteFacts'
import { settings } from '../../helpers/settings'
import { value } from '../../model-runtime'
import type { NavigationInfo } from '../../page/records'
import { currentUrl, input, rendererModel, serviceTopology, viewerModel } from '../input/inputModel'
import { allPageIds, mainPageId, mapFromPageUriSeoToPageId, pageDataItemsWithMasterPage, permalinkIds } from './pages'
import { primaryPage, primaryPageId } from './site'

export const urlFormat = value($ => urlFormatOf($(rendererModel)))
const customUrlMapping = input('NavigationAspect/customUrlMapping')
const cookie = input('requestModel/cookie')
const metaSiteId = value($ => $(rendererModel).metaSiteId)

/** The facts that stay the same when the visitor changes pages. */
const fixedSiteData = value($ => {
  const { externalBaseUrl = '', unicodeExternalBaseUrl } = $(viewerModel) ?? {}
  const [id, permalinks] = [$(metaSiteId), $(permalinkIds)]
  return {
    ...siteFactsOf({
      rendererModel: $(rendererModel),
      serviceTopology: $(serviceTopology),
      externalBaseUrl,
      unicodeExternalBaseUrl,
    }),
    mainPageId: $(mainPageId),
    isFreeQuvDomain: $(viewerModel)?.domain === settings.freeSiteDomain,
    allPageIds: $(allPageIds),
    pagesDataItemsMap: $(pageDataItemsWithMasterPage),
    mapFromPageUriSeoToPageId: $(mapFromPageUriSeoToPageId),
    isPermalink: (item: string | undefined) => item !== undefined && permalinks.includes(item),
    getMetaSiteId: () => id,
  }
})

/** All facts that the address parser and the link renderer need. */
export const resolvedSiteData = value(($): ResolvedSiteData => {
  const mapping = $(customUrlMapping) as Record<string, { id: string; title?: string }> | undefined
  return {
    ...($(fixedSiteData) as Omit<ResolvedSiteData, 'currentUrl'>),
    primaryPageId: $(primaryPageId),
    currentUrl: $(currentUrl),
    currentUrlPageId: $(primaryPageId),
    cookie: $(cookie),
    rootNavigationInfo: $(primaryPage),
    getCustomUrlMapping: () => mapping,
  }
})

export const urlOf = (site: ResolvedSiteData, page: NavigationInfo | undefined, options?: UrlOptions): string =>
  page ? getPageUrl(site, page, options) : ''
const hereOnly = value($ => ({ pageId: $(primaryPageId) }) as NavigationInfo)

export const currentPageUrlWithPageInfo = value($ =>
  urlOf($(resolvedSiteData), $(hereOnly), { forceAddPageInfo: true }),
)

const publicUrl = value($ => ($(viewerModel) as { publicUrl?: string } | undefined)?.publicUrl)
/** Options for addresses that visitors share or copy. */
export const addressOptions = value($ => ({
  forceAddPageInfo: false,
  ...($(publicUrl) && { baseUrl: $(publicUrl)! }),
  urlMapping: $(customUrlMapping) as UrlOptions['urlMapping'],
}))
/** The path of the site's first page on its host. */
export const mainPagePath = value($ => {
  const { protocol, host } = $(currentUrl)
  return urlOf($(resolvedSiteData), { pageId: $(mainPageId) }, { ...$(addressOptions), cleanQuery: true }).replace(
    `${protocol}//${host}`,
    '',
  )
})

// The current tags of the page, and the values that others read from them.
import { isFilled } from '../../helpers/records'
import { type Read, value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { currentUrl, input, viewerModel } from '../../view-model/input/inputModel'
import { primaryPageData } from '../../view-model/site/pages'
import { isFirstPage, isInSSR, primaryPage } from '../../view-model/site/site'
import { mediaUrl } from './context'
import { countingLayers, isChanged, itemFields, layersOver } from './layers'
import {
  ampLinkMarkup,
  getCanonical,
  getDescription,
  getLinks,
  getMetaTags,
  getSchemas,
  getTitle,
  isOldBlogPost,
  renderToStaticMarkup,
  resolveWithPatterns,
  type SeoTagPayload,
  type Tags,
} from './rules'

const resolved = ($: Read, layers: readonly Tags[]): SeoTagPayload =>
  resolveWithPatterns(layers, $(itemFields), { mediaUrl: $(mediaUrl), isStrict: true })
export const resolvedSeoTags = value($ => resolved($, $(countingLayers)))

/** The server's tags. The first page keeps them, but for what applications and site code change. */
const serverTags = value($ => {
  const tags = $(input('SeoAspect/ssrData')) as Tags
  if ($(isInSSR) || !$(isFirstPage) || !isFilled(tags)) return undefined
  return $(isChanged) ? resolved($, layersOver(tags, $)) : tags
})
export const seoTags = value($ => $(serverTags) ?? $(resolvedSeoTags))

export const pageTitle = value($ => getTitle($(seoTags)))
export const seoDescription = value($ => getDescription($(seoTags)))
export const canonicalUrl = value($ => getCanonical($(seoTags)))

const address = value($ => $(currentUrl)?.full ?? '')
const hasLightVersion = value($ => Boolean($(viewerModel)?.hasBlogAmp && isOldBlogPost($(address))))
export const tagsMarkup = value($ => [
  ...renderToStaticMarkup($(seoTags)),
  ...($(hasLightVersion) ? [ampLinkMarkup($(address))] : []),
])

/** The HTTP status for the page. */
const seoStatusCode = value($ => ($(input('SeoAspect/seoReturnedStatusCode')) as number | undefined) ?? null)
/** The tags as markup and the status, for the server. */
export const seo = value($ => ({ tagsMarkup: $(tagsMarkup), status: $(seoStatusCode) }))

/** The title, links and other tags, for site code. */
export const seoHeadData = value($ => ({
  title: $(pageTitle),
  structuredData: getSchemas($(seoTags)),
  metaTags: getMetaTags($(seoTags)),
  links: getLinks($(seoTags)),
  statusCode: $(seoStatusCode),
}))
export const currentPageHeadInfo = value($ => ({
  currentNavigationInfo: $(primaryPage),
  currentPageSEODescription: $(seoDescription),
  currentPageSEOKeywords: $(primaryPageData)?.['metaKeywordsSEO'] as string | undefined,
  currentUrlPageTitle: $(pageTitle),
}))

/** The same for older applications, which expect other names. */
export const legacyAppSeoData = value($ => ({
  pageTitleOnly: $(primaryPageData)?.title,
  siteDescription: $(primaryPageData)?.['descriptionSEO'] as string | undefined,
  siteKeywords: $(primaryPageData)?.['metaKeywordsSEO'] as string | undefined,
  url: $(address),
  baseUrl: $(viewerModel)?.externalBaseUrl,
  referer: $(windowObject)?.document.referrer,
}))

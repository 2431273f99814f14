// The values that templates of tags can use: site, page and business.
import { setUrlParams } from '../../helpers/addresses/address'
import { errorPages } from '../../helpers/settings'
import { value } from '../../model-runtime'
import type { RawSeoTags } from '../../page/records'
import { data } from '../../view-model/data/data'
import { windowObject } from '../../view-model/input/browser'
import {
  currentUrl,
  input,
  items,
  rendererModel,
  serviceTopology,
  viewerModel,
} from '../../view-model/input/inputModel'
import { resolvedSiteData, urlOf } from '../../view-model/site/addresses'
import { currentLanguage, originalLanguage, siteLanguageCode } from '../../view-model/site/languages'
import { mainPageId, primaryPageData } from '../../view-model/site/pages'
import { primaryPage, primaryPageId } from '../../view-model/site/site'
import {
  buildOgImageFullUrl,
  getValueByIdentifier,
  ORDINARY,
  type SeoItemPayload,
  type SeoPageContext,
  userPatternOf,
} from './rules'

/** The address of the site's media, for social services. */
export const mediaUrl = value($ => $(serviceTopology).staticMediaUrl ?? '')
export const isOriginalLanguage = value($ => $(currentLanguage)?.languageCode === $(originalLanguage)?.languageCode)

const payloads = items('SeoAspect/payload')
const ordinaryPage: SeoItemPayload = { itemType: ORDINARY, itemData: {}, seoData: {} }
/** The item that the page shows. */
export const shownItem = value($ => ({
  ...ordinaryPage,
  ...($(payloads, $(primaryPageId)) as Partial<SeoItemPayload> | undefined),
}))

/** The tags that the site's owner wants for items of this type. */
export const userPattern = value($ => userPatternOf($(viewerModel)?.seoPatterns, $(shownItem).itemType))

/** The site's own tags. Only the server has them, and hands on those that count for every page. */
export const siteTags = value(($): RawSeoTags => $(input('rawSeoTags')) ?? $(windowObject)?.warmupData?.siteTags ?? {})

const texts = <K extends string>(values: Record<K, unknown>): Record<K, string> =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [name, String(value ?? '')])) as Record<K, string>

interface Address {
  country?: string
  state?: string
  city?: string
  street?: string
  hint?: { text?: string }
}
const business = value($ => {
  const { businessName, address, description, locale, logo } = $(rendererModel).sitePropertiesInfo ?? {}
  const { country, state, city, street, hint } = (address ?? {}) as Address
  return texts({
    businessName,
    businessLocationCountry: country,
    businesLocationsState: state,
    businessLocationCity: city,
    businesLocationsStreet: street,
    businesLocationsDescription: hint?.text,
    businesDescription: description,
    businesLogo: buildOgImageFullUrl(logo, $(mediaUrl)),
    businesLocale: locale,
  })
})

const errorPageIds: readonly string[] = Object.values(errorPages)

/**
 * The page's address as the site writes it. The same page is also at other addresses, like "/home", those of popups, and
 * those with an unknown language, but only one may call itself the original.
 */
const ownAddress = value($ => {
  const page = $(primaryPage)
  // Error pages have no address of their own.
  const isPage = page?.pageId && !errorPageIds.includes(page.pageId)
  const written = isPage ? urlOf($(resolvedSiteData), page) : ($(currentUrl)?.full ?? '')
  return $(isOriginalLanguage) ? setUrlParams(written, { lang: undefined }) : written
})

export const seoContext = value(($): SeoPageContext => {
  const [site, page, raw] = [$(viewerModel), $(primaryPageData), $(siteTags)]
  const { uri, width, height } = (page?.['ogImageRef'] ?? {}) as { uri?: string; width?: number; height?: number }
  return {
    ...texts({
      siteName: site?.siteDisplayName || $(rendererModel).siteInfo.siteTitleSEO,
      siteUrl: site?.externalBaseUrl,
      homePageTitle: $(data.document_data, $(mainPageId))?.['pageTitleSEO'],
      pageName: page?.title,
      title: page?.['pageTitleSEO'],
      description: page?.['descriptionSEO'],
      siteOgImage: raw.ogImageUrl,
      ogImage: uri,
      ogImageWidth: width,
      ogImageHeight: height,
      ogTitle: raw.ogTitle,
      ogType: raw.ogContentType,
      ogDescription: raw.ogDescription,
      defaultUrl: $(ownAddress),
      robotsFromUserPatterns: getValueByIdentifier($(userPattern), 'ROBOTS'),
      prevLink: raw.prevLink,
      nextLink: raw.nextLink,
      facebookAdminId: raw.facebookAdminId,
      currLangCode: $(siteLanguageCode),
    }),
    ...(site?.indexable !== undefined && { indexSite: site.indexable }),
    isHomePage: $(primaryPageId) === $(mainPageId),
    indexPage: Boolean(page?.['indexable']),
    currLangIsOriginal: $(isOriginalLanguage),
    ...$(business),
  }
})

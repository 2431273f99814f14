// The tags for search engines and social services, which the hosting server writes into the page's head.
import { getStaticMarkup, getTags } from '../src/features/searchTags/rules'
import type { DataItem, PageRecords } from '../src/page/records'
import { type Site, siteItems } from './siteFolder'

export interface Place {
  pageId: string
  /** The address that the visitor requested. */
  address: string
}

export function headTags(
  site: Site,
  { rendererModel, publicModel, serviceTopology }: PageRecords,
  { pageId, address }: Place,
): string {
  const { pageList, sitePropertiesInfo } = rendererModel
  const masterPage = site.pages['masterPage']!
  const texts = masterPage.translations?.[new URL(address).searchParams.get('lang') ?? '']?.data.document_data
  const pageOf = (id: string): Partial<DataItem> =>
    texts?.[id] ?? siteItems(site).pages.find(page => page.id === id) ?? {}
  const {
    title: pageName,
    pageTitleSEO: title,
    descriptionSEO: description,
    advancedSeoData,
    indexable,
    ogImageRef,
  } = pageOf(pageId)
  const picture = masterPage.data['document_data']![String(ogImageRef).replace('#', '')]
  const context = {
    siteName: publicModel?.siteDisplayName || rendererModel.siteInfo.siteTitleSEO,
    siteUrl: publicModel?.externalBaseUrl,
    homePageTitle: pageOf(pageList.mainPageId)['pageTitleSEO'],
    isHomePage: pageId === pageList.mainPageId,
    defaultUrl: address,
    indexSite: publicModel?.indexable,
    currLangIsOriginal: !texts,
    businessName: sitePropertiesInfo.businessName,
  }
  const ownPicture = picture && {
    ogImage: picture['uri'],
    ogImageWidth: String(picture['width']),
    ogImageHeight: String(picture['height']),
  }
  const page = { pageName, title, description, advancedSeoData, indexPage: Boolean(indexable), ...ownPicture }
  return getStaticMarkup(
    getTags({ siteLevelSeoData: { context }, pageLevelSeoData: page }, serviceTopology.staticMediaUrl),
  )
}

// The functions of a site record about languages, and about the information for search engines.
import { siteLanguagesOf } from '../../helpers/visitor/siteLanguages'
import type { SiteLanguage } from '../../page/records'
import { DALFactory } from '../dataAccess'
import type { Operations, SiteData } from './siteData'

const languages = (site: SiteData): Operations => ({
  getLanguageCode: () => site['rendererModel'].languageCode,
  getUserLanguageFromModel: () => site['requestModel']?.language,
  getCurrentLanguageCode: () => site['multilingual'].currentLanguageCode,
  // The original language comes first and is marked as primary. Without one the list is empty,
  // even if there are translations.
  getSiteLanguages(): (SiteLanguage & { isPrimaryLanguage: boolean })[] {
    const { original, translations } = siteLanguagesOf(site['rendererModel'].sitePropertiesInfo?.multilingualInfo)
    if (!original) return []
    return [
      { ...original, isPrimaryLanguage: true },
      ...translations.map(language => ({ ...language, isPrimaryLanguage: false })),
    ]
  },
  // The original language alone is enough for this to be true.
  isMultilingualEnabled: () => site['getSiteLanguages']().length > 0,
})

const search = (site: SiteData): Operations => {
  const itemOf = (id: string) => site['getDataByQuery'](id)
  // Gives access to one of the record's stores by page id. Reading an unknown page returns a new
  // empty object that isn't stored, so changes to it are lost unless they are written back.
  const storeOf = (name: string) => ({
    read: (id: string) => site[name][id] ?? {},
    write: (id: string, record: unknown): void => void (site[name][id] = record),
  })
  const [facts, links] = [storeOf('pageIdToJsonLd'), storeOf('pageLinkTag')]
  return {
    // Prefers the full pages data and falls back to the site record, which has `pagesData` in the
    // same form.
    getOriginalLanguageData(id) {
      const full = DALFactory.getFullPagesData(site) as Record<string, any> | undefined
      return (full ?? site)['pagesData'].masterPage?.data?.document_data?.[id]?.advancedSeoData
    },
    // On a site with several languages, this gives the data of the original language, and the next
    // function gives that of the current item. On other sites, this one reads the item and the
    // next one returns undefined, so callers can tell the two cases apart.
    getPageAdvancedSeoData: id =>
      site['isMultilingualEnabled']() ? site['getOriginalLanguageData'](id) : itemOf(id)?.advancedSeoData,
    getPageLocalizedAdvancedSeoData: id => (site['isMultilingualEnabled']() ? itemOf(id)?.advancedSeoData : undefined),
    // Collects the values that texts for search engines can refer to. The names on the left are
    // those of the item, and the result uses its own.
    getPageAdvancedSeoContextProps(id) {
      const { title: pageName, pageTitleSEO: title, descriptionSEO: description, ogImageRef } = itemOf(id) ?? {}
      const currLangCode = site['getCurrentLanguageCode']() ?? undefined
      // The primary language must also be the current one. If no current language is known, the
      // page counts as original without this check.
      const isOriginal = (language: Record<string, unknown>) =>
        language['isPrimaryLanguage'] && language['languageCode'] === currLangCode
      const all = {
        siteName: site['getSiteDisplayName'](),
        homePageTitle: itemOf(site['getMainPageId']())?.pageTitleSEO,
        isHomePage: site['isHomePage'](id),
        pageName,
        title,
        description,
        currLangCode,
        currLangIsOriginal: !currLangCode || site['getSiteLanguages']().some(isOriginal),
        ogImage: ogImageRef?.uri,
        ogImageWidth: ogImageRef?.width,
        ogImageHeight: ogImageRef?.height,
        defaultUrl: site['currentUrl'].full || site['getCurrentUrl'](),
      }
      // Drops values that are null or undefined. False and empty texts stay, so `isHomePage` is
      // present for other pages too.
      return Object.fromEntries(Object.entries(all).filter(([, value]) => value !== undefined && value !== null))
    },
    getPageJsonld: facts.read,
    setJsonLd: facts.write,
    getPageLinkTag: links.read,
    setPageLinkTag: links.write,
    getSiteDisplayName: () => site['publicModel']?.siteDisplayName,
    getFavicon: () => site['publicModel']?.favicon,
    // Callers can loop over the result even if the model has no embeds.
    getCodeEmbeds: () => site['publicModel']?.htmlEmbeds ?? [],
  }
}

export const pageFacts = (site: SiteData): Operations => ({ ...languages(site), ...search(site) })

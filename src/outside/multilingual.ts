// Tells external packages the languages of a site, and where the translations of its items are stored.
import { parseUrl, setUrlParams } from '../helpers/addresses/address'
import { copyDeep } from '../model-runtime'
import type { SiteLanguage } from '../page/records'
import { translationPath } from './dataAccess/paths'
import type { SiteData } from './siteData'

interface Access {
  dal: { get(pointer: unknown): any }
  pointers: Record<string, any>
}
interface Services extends Access {
  dal: Access['dal'] & { set(pointer: unknown, value: unknown): void }
  siteDataAPI: { siteData: SiteData }
  /** What shows the page of a navigation info in place. */
  siteAPI: { updatePageNavInfo(info: object): void }
}
const EMPTY_TRANSLATION_DATA = { data: { document_data: {} } }

const read =
  (name: string) =>
  ({ dal, pointers }: Access) =>
    dal.get(pointers['multilingual'][name]())
const getTranslationLanguages = (access: Access): SiteLanguage[] => read('translationLanguages')(access) ?? []

const getCurrentLanguageCode = (access: Access): string | null => read('currentLanguageCode')(access) ?? null

const setCurrentLanguage =
  (services: Services) =>
  (code: string): void => {
    const {
      dal,
      pointers,
      siteDataAPI: { siteData },
      siteAPI,
    } = services
    if (code === getCurrentLanguageCode(services)) return
    dal.set(pointers['multilingual'].currentLanguageCode(), code)
    const page = siteData['isInSSR']() || typeof window === 'undefined' ? undefined : window
    if (page) page.document.documentElement.lang = code
    const address = setUrlParams(siteData['currentUrl'].full, { lang: code })
    page?.history.pushState(null, '', address)
    const { queryParams, ...info } = siteData['getRootNavigationInfo']() ?? {}
    siteAPI.updatePageNavInfo({ ...info, isLanguageChange: true, ...parseUrl(address) })
  }

export const multilingual = {
  setCurrentLanguage,
  getCurrentLanguageCode,
  EMPTY_TRANSLATION_DATA,
  getTranslationLanguages,
  PointerOperation: { GET: 'get', SET: 'set' } as const,
  getOriginalLanguage: (access: Access): Partial<SiteLanguage> => read('originalLanguage')(access) ?? {},
  getTranslationPath: translationPath,
  /** Creates an empty record of translations for each language. */
  generatePageTranslationsData: (access: Access) =>
    Object.fromEntries(
      getTranslationLanguages(access).map(({ languageCode }) => [languageCode, copyDeep(EMPTY_TRANSLATION_DATA)]),
    ),
}

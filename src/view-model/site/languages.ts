// Languages: the visitor's, the site's, and the texts in them.
import { own } from '../../helpers/records'
import { parseCookieString } from '../../helpers/visitor/cookies'
import { languageName } from '../../helpers/visitor/languageNames'
import { languageDirection, wantedLanguage } from '../../helpers/visitor/languages'
import { siteLanguagesOf, spokenLanguage } from '../../helpers/visitor/siteLanguages'
import { value } from '../../model-runtime'
import type { SiteLanguage } from '../../page/records'
import { windowObject } from '../input/browser'
import { isOpen } from '../input/experiments'
import { currentUrl, input, items, rendererModel, viewerModel } from '../input/inputModel'

const requestModel = input('requestModel')
/** As the request brought them. */
export const cookies = value($ => parseCookieString($(requestModel)?.cookie))

export const visitorLanguage = value($ =>
  wantedLanguage({
    cookies: $(requestModel)?.cookie, currentUrl: $(currentUrl), navigator: $(windowObject)?.navigator,
    userLanguage: $(requestModel)?.language,
  }),
)
export const visitorLanguageDirection = value($ => languageDirection($(visitorLanguage)))

const languages = value($ => siteLanguagesOf($(rendererModel).sitePropertiesInfo?.multilingualInfo))
const named = (language: SiteLanguage): SiteLanguage => {
  const { languageCode: code } = language
  return { ...language, name: languageName(code, 'en'), localizedName: languageName(code, code) }
}

const namedLanguages = value($ => {
  const { original, translations } = $(languages)
  return { original: original && named(original), translations: translations.map(named) }
})
export const originalLanguage = value($ => $(namedLanguages).original ?? null)
export const isMultilingual = value($ => $(originalLanguage) !== null)

const wantedLanguageCode = input('currentLanguage')
export const currentLanguage = value($ => spokenLanguage($(namedLanguages), $(wantedLanguageCode)) ?? null)
/** What a language menu offers. */
export const siteLanguages = value($ =>
  [...$(namedLanguages).translations, ...($(originalLanguage) ? [$(originalLanguage)!] : [])]
    .filter(({ status }) => status !== 'Deleted')
    .map(language => (language.status ? language : { ...language, status: 'Active' as const })),
)
/** Each language has an address of its own, so another one is another page load. */
export const hasLanguageAddresses = value(
  $ => $(isOpen, 'sv_multilingualSubDomains') === true && !$(viewerModel)?.shouldNotFullRedirectOnLanguageChange,
)
/** Otherwise the page's query names it. */
export const languageOfAddress = value($ => spokenLanguage($(languages), $(currentUrl).query['lang'])?.languageCode)
export const siteLanguageCode = value($ => $(currentLanguage)?.languageCode ?? $(rendererModel).sitePropertiesInfo?.language)

/** Texts by language, namespace and key. English is always there. */
export const translations = items('TranslationsLoaderAspect/translations')
type Texts = Record<string, string>

/** A whole namespace in the language, else in English, else the fallback. */
export const textsOf = value($ => {
  const all = $(translations) as Record<string, Record<string, Texts>>
  return <T>(namespace: string, language: string | undefined, fallback?: T): Texts | T | undefined => {
    const inLanguage = language === undefined ? undefined : own(all, language)
    return (inLanguage && own(inLanguage, namespace)) ?? own(all['en'] ?? {}, namespace) ?? fallback
  }
})
/** Labels for screen readers, in the language that the page is read in. Their namespace is spelled in two ways. */
export const translateAriaLabel = value($ => {
  const [texts, language] = [$(textsOf), $(currentLanguage)?.languageCode ?? $(rendererModel).languageCode]
  return (namespace: string, key: string, fallback: string): string => {
    const other = namespace[0]!.toLowerCase() + namespace.slice(1)
    return own(texts(namespace, language) ?? texts(other, language) ?? {}, key) ?? fallback
  }
})

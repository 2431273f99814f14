// The visitor's language, the languages of the site, and the viewer's own texts in them.
import { own } from '../../helpers/records'
import { parseCookieString } from '../../helpers/visitor/cookies'
import { nameIn } from '../../helpers/visitor/languageNames'
import { languageDirection, wantedLanguage } from '../../helpers/visitor/languages'
import { siteLanguagesOf, spokenLanguage } from '../../helpers/visitor/siteLanguages'
import { textLanguageOf } from '../../helpers/visitor/viewerTexts'
import { value } from '../../model-runtime'
import type { SiteLanguage } from '../../page/records'
import { windowObject } from '../input/browser'
import { isOpen } from '../input/experiments'
import { currentUrl, input, items, rendererModel, viewerModel } from '../input/inputModel'
import { isPreview } from './site'

const requestModel = input('requestModel')
/** The cookies of the page's request. */
export const cookies = value($ => parseCookieString($(requestModel)?.cookie))

export const visitorLanguage = value($ =>
  wantedLanguage({
    cookies: $(requestModel)?.cookie,
    currentUrl: $(currentUrl),
    navigator: $(windowObject)?.navigator,
    userLanguage: $(requestModel)?.language,
  }),
)
export const visitorLanguageDirection = value($ => languageDirection($(visitorLanguage)))

const languages = value($ => siteLanguagesOf($(rendererModel).sitePropertiesInfo?.multilingualInfo))
const named = (language: SiteLanguage): SiteLanguage => ({
  ...language,
  // Only external components ask for these, and the browser is slow to name the first one.
  get localizedName() {
    return nameIn(language.languageCode, language.languageCode)
  },
  get name() {
    return nameIn('en', language.languageCode)
  },
})

const namedLanguages = value($ => {
  const { original, translations } = $(languages)
  return { original: original && named(original), translations: translations.map(named) }
})
export const originalLanguage = value($ => $(namedLanguages).original ?? null)
export const isMultilingual = value($ => $(originalLanguage) !== null)

const wantedLanguageCode = input('currentLanguage')
export const currentLanguage = value(
  $ => spokenLanguage($(namedLanguages), $(wantedLanguageCode), $(isPreview)) ?? null,
)
/** The languages in a language menu. */
export const siteLanguages = value($ => {
  const { original, translations } = $(languages)
  return [...translations, ...(original ? [original] : [])]
    .filter(({ status }) => status !== 'Deleted')
    .map(language => named({ ...language, status: language.status || 'Active' }))
})
/** Whether each language has its own subdomain, so that changing the language loads a new page. */
export const hasLanguageAddresses = value(
  $ => $(isOpen, 'sv_multilingualSubDomains') === true && !$(viewerModel)?.shouldNotFullRedirectOnLanguageChange,
)
/** The language that the page's address names with `lang`, on sites without such subdomains. */
export const languageOfAddress = value(
  $ => spokenLanguage($(languages), $(currentUrl).query['lang'], $(isPreview))?.languageCode,
)
export const siteLanguageCode = value(
  $ => $(currentLanguage)?.languageCode ?? $(rendererModel).sitePropertiesInfo?.language,
)

/** The viewer's own texts, by language, namespace and key. */
export const translations = items('TranslationsLoaderAspect/translations')
type Texts = Record<string, string>

/** A function that returns all texts of a namespace: in the language, else in English, else the fallback. */
export const textsOf = value($ => {
  const all = $(translations) as Record<string, Record<string, Texts>>
  return <T>(namespace: string, language: string | undefined, fallback?: T): Texts | T | undefined => {
    const inLanguage = language ? own(all, textLanguageOf(language)) : undefined
    return (inLanguage && own(inLanguage, namespace)) ?? own(all['en'] ?? {}, namespace) ?? fallback
  }
})
export type TranslateLabel = (namespace: string, key: string, fallback: string) => string
/**
 * Returns a label for screen readers in the page's language. Namespaces begin with a capital or a small letter, so we
 * try both.
 */
export const translateAriaLabel = value(($): TranslateLabel => {
  const [texts, language] = [$(textsOf), $(currentLanguage)?.languageCode ?? $(rendererModel).languageCode]
  return (namespace, key, fallback) => {
    const other = namespace[0]!.toLowerCase() + namespace.slice(1)
    return own(texts(namespace, language) ?? texts(other, language) ?? {}, key) ?? fallback
  }
})

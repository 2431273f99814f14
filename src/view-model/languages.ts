// Languages: the visitor's, the site's, and the texts in them.
import { map, value } from '../model-runtime'
import { parseCookieString } from '../coreUtils/cookies'
import { own } from '../coreUtils/records'
import { visitorLanguage as visitorLanguageOf } from '../coreUtils/visitor'
import type { SiteLanguage } from '../page/records'
import { windowObject } from './browser'
import { currentUrl, input, items, rendererModel } from './inputModel'

const requestModel = input('requestModel')
/** As the request brought them. */
export const cookies = value($ => parseCookieString($(requestModel)?.cookie))

export const visitorLanguage = value($ =>
  visitorLanguageOf({ cookies: $(requestModel)?.cookie, currentUrl: $(currentUrl), navigator: $(windowObject)?.navigator, userLanguage: $(requestModel)?.language }),
)
/**
 * Only the exact code 'he' gives 'rtl'; any other value, a missing one included, gives 'ltr'.
 */
export const visitorLanguageDirection = value($ => ($(visitorLanguage) === 'he' ? 'rtl' : 'ltr'))

const multilingualInfo = value($ => $(rendererModel).sitePropertiesInfo?.multilingualInfo)
/**
 * Fills in only the names that the site's data lacks. For the code 'de' without names, name
 * becomes "German" and localizedName "Deutsch". A code that Intl knows no name for stands as its
 * own name.
 */
const named = (language: SiteLanguage): SiteLanguage => {
  const nameIn = (locale: string) => new Intl.DisplayNames([locale], { type: 'language', fallback: 'code' }).of(language.languageCode) ?? language.languageCode
  return { ...language, name: language.name ?? nameIn('en'), localizedName: language.localizedName ?? nameIn(language.languageCode) }
}

export const originalLanguage = value($ => {
  const language = $(multilingualInfo)?.originalLanguage
  // An empty object counts as no original language, and the null makes isMultilingual false.
  return language && Object.keys(language).length ? named(language) : null
})
export const isMultilingual = value($ => $(originalLanguage) !== null)
export const translationLanguages = map(value($ => $(multilingualInfo)?.translationLanguages ?? []), named)

const wantedLanguageCode = input('currentLanguage')
export const currentLanguage = value($ => {
  const code = $(wantedLanguageCode)
  // A code that matches no translation, or no code at all, leads to the original language, which
  // is null on a site without one.
  return $(translationLanguages).find(language => language.languageCode === code) ?? $(originalLanguage)
})
/** What a language menu offers. */
export const siteLanguages = value($ => {
  const original = $(originalLanguage)
  // Only an explicit false hides the original language; a missing setting leaves it in the menu.
  const isVisible = original && $(multilingualInfo)?.isOriginalLanguageVisible !== false
  const active = $(translationLanguages).filter(language => (language as { status?: string }).status !== 'Inactive')
  return [...(isVisible ? [original] : []), ...active]
})
/**
 * Where currentLanguage is null, the language from the site's properties stands in.
 */
export const siteLanguageCode = value($ => $(currentLanguage)?.languageCode ?? $(rendererModel).sitePropertiesInfo?.language)

/** Texts by language, namespace and key. English is always there. */
export const translations = items('TranslationsLoaderAspect/translations')
type Texts = Record<string, string>

/** A whole namespace in the language, else in English, else the fallback. */
export const textsOf = value($ => {
  const all = $(translations) as Record<string, Record<string, Texts>>
  // Namespaces aren't merged: a key that the found namespace lacks is not looked up in English.
  // Without a language, the search starts at English.
  return <T>(namespace: string, language: string | undefined, fallback?: T): Texts | T | undefined => {
    const inLanguage = language === undefined ? undefined : own(all, language)
    return (inLanguage && own(inLanguage, namespace)) ?? own(all['en'] ?? {}, namespace) ?? fallback
  }
})
/** Labels for screen readers. Their namespace is spelled in two ways. */
export const translateAriaLabel = value($ => {
  const [texts, language] = [$(textsOf), $(visitorLanguage)]
  return (namespace: string, key: string, fallback: string): string => {
    // For 'AriaLabels' this is 'ariaLabels'. It is tried only if the given spelling is found
    // neither in the visitor's language nor in English. The namespace must not be empty, as its
    // first letter is read.
    const other = namespace[0]!.toLowerCase() + namespace.slice(1)
    return own(texts(namespace, language) ?? texts(other, language) ?? {}, key) ?? fallback
  }
})

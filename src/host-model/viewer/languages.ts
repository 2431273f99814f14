// The languages that the site offers, and the one that the page is shown in.
import { languageName } from '../../helpers/visitor/languageNames'
import { siteLanguagesOf, spokenLanguage } from '../../helpers/visitor/siteLanguages'
import type { MultilingualInfo, SiteLanguage } from '../../page/records'
import { isExperimentOpen } from '../experiments'
import { value } from '../kernel'
import { currentUrl } from '../navigation'
import { rendererModel } from '../state'

const named = (language: SiteLanguage, isPrimaryLanguage: boolean) => ({
  ...language,
  isPrimaryLanguage,
  name: languageName(language.languageCode, 'en'),
})

type Languages = MultilingualInfo & { languageCode?: string }
const languageInfo = value($ => $(rendererModel).sitePropertiesInfo?.multilingualInfo as Languages | undefined)
const languages = value($ => siteLanguagesOf($(languageInfo)))
const siteLanguages = value($ => {
  const { original, translations } = $(languages)
  return original ? [named(original, true), ...translations.map(other => named(other, false))] : []
})
/** Whether each language has its own subdomain. Then the server says which language this is. */
const hasSubDomains = value($ => isExperimentOpen($, 'sv_multilingualSubDomains'))
const defaultLanguageCode = value($ => {
  const [main] = $(siteLanguages)
  return (main && $(hasSubDomains) ? $(languageInfo)?.languageCode : main?.languageCode) ?? ''
})
/** The language of the page. Without subdomains the address asks for it with `lang`. */
export const currentLanguage = value($ =>
  $(hasSubDomains)
    ? $(defaultLanguageCode)
    : (spokenLanguage($(languages), $(currentUrl).query['lang'])?.languageCode ?? ''),
)

export const multilingualInfo = value($ => ({
  isEnabled: $(siteLanguages).length > 0,
  currentLanguageCode: $(defaultLanguageCode),
  siteLanguages: $(siteLanguages),
  onCurrentLanguageChange: [],
}))

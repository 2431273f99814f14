// The languages that the site offers, and the one that the page is shown in.
import { siteLanguagesOf, spokenLanguage } from '../../helpers/visitor/siteLanguages'
import type { MultilingualInfo } from '../../page/records'
import { isExperimentOpen } from '../experiments'
import { value } from '../kernel'
import { currentUrl } from '../navigation'
import { rendererModel } from '../state'

type Languages = MultilingualInfo & { languageCode?: string }
const languageInfo = value($ => $(rendererModel).sitePropertiesInfo?.multilingualInfo as Languages | undefined)
export const siteLanguages = value($ => siteLanguagesOf($(languageInfo)))
/** Whether each language has its own subdomain. Then the server says which language this is. */
const hasSubDomains = value($ => isExperimentOpen($, 'sv_multilingualSubDomains'))
/** The language of the page. Without subdomains the address asks for it with `lang`. */
export const currentLanguage = value($ => {
  const languages = $(siteLanguages)
  if ($(hasSubDomains)) return (languages.original && $(languageInfo)?.languageCode) ?? ''
  return spokenLanguage(languages, $(currentUrl).query['lang'], $(rendererModel).previewMode)?.languageCode ?? ''
})

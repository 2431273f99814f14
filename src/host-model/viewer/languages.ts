// The languages that the site speaks, and the one that the visitor reads.
import { languageName } from '../../helpers/visitor/languages'
import type { MultilingualInfo, SiteLanguage } from '../../page/records'
import { isExperimentOpen } from '../experiments'
import { value } from '../kernel'
import { currentUrl, navigationInfos } from '../navigation'
import { rendererModel } from '../state'

const named = (language: SiteLanguage, isPrimaryLanguage: boolean) => ({
  ...language,
  isPrimaryLanguage,
  name: languageName(language.languageCode, 'en'),
})

type Languages = MultilingualInfo & { languageCode?: string }
const languageInfo = value($ => $(rendererModel).sitePropertiesInfo?.multilingualInfo as Languages | undefined)
const siteLanguages = value($ => {
  const { originalLanguage: main, translationLanguages = [] } = $(languageInfo) ?? {}
  if (!main?.languageCode) return []
  const others = translationLanguages.filter(({ languageCode }) => languageCode !== main.languageCode)
  return [named(main, true), ...others.map(other => named(other, false))]
})
/** Each language has an address of its own, and the server tells which one this is. */
const hasSubDomains = value($ => isExperimentOpen($, 'sv_multilingualSubDomains'))
const defaultLanguageCode = value($ => {
  const [main] = $(siteLanguages)
  return (main && $(hasSubDomains) ? $(languageInfo)?.languageCode : main?.languageCode) ?? ''
})
/** What the address asks for, where the site speaks it. */
export const currentLanguage = value($ => {
  const wanted = $(currentUrl).query['lang']
  const isSpoken = $(siteLanguages).some(({ languageCode }) => languageCode === wanted)
  return wanted && isSpoken && !$(hasSubDomains) ? wanted : $(defaultLanguageCode)
})

export const multilingualInfo = value($ => ({
  isEnabled: $(siteLanguages).length > 0,
  currentLanguageCode: $(defaultLanguageCode),
  siteLanguages: $(siteLanguages),
  onCurrentLanguageChange: [],
}))
/** Where the language stands in the address. */
export const multilingualInfoOfAddress = value($ => {
  const code = $(navigationInfos).primaryPage?.queryParams?.['lang']
  return code ? { ...$(multilingualInfo), currentLanguageCode: code } : $(multilingualInfo)
})

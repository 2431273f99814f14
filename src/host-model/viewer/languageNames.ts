// What site code is told of the languages.
import { englishNameOf } from '../../helpers/visitor/englishNames'
import type { SiteLanguage } from '../../page/records'
import { value } from '../kernel'
import { currentLanguage, siteLanguages } from './languages'

const named = (language: SiteLanguage, isPrimaryLanguage: boolean) => ({
  ...language,
  isPrimaryLanguage,
  name: englishNameOf(language.languageCode),
})

export const multilingualInfo = value($ => {
  const { original, translations } = $(siteLanguages)
  return {
    isEnabled: original !== undefined,
    currentLanguageCode: $(currentLanguage),
    siteLanguages: original ? [named(original, true), ...translations.map(other => named(other, false))] : [],
    onCurrentLanguageChange: [],
  }
})

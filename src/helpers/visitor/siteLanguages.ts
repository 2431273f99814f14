// The languages that a site speaks: the one it was written in, and its translations.
import type { MultilingualInfo, SiteLanguage } from '../../page/records'

export interface SiteLanguages {
  /** Absent where a site speaks one language only. */
  original: SiteLanguage | undefined
  translations: readonly SiteLanguage[]
}

/** An entry without a code is none. */
export function siteLanguagesOf(info: MultilingualInfo | undefined): SiteLanguages {
  const original = info?.originalLanguage?.languageCode ? info.originalLanguage : undefined
  const isTranslation = ({ languageCode }: SiteLanguage): boolean => Boolean(languageCode) && languageCode !== original?.languageCode
  return { original, translations: (info?.translationLanguages ?? []).filter(isTranslation) }
}

/** The wanted language, where the site speaks it. */
export const spokenLanguage = ({ original, translations }: SiteLanguages, wanted: string | undefined): SiteLanguage | undefined =>
  translations.find(({ languageCode }) => languageCode === wanted) ?? original

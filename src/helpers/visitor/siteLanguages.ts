// The languages of a site: the one it was written in, and its translations.
import type { MultilingualInfo, SiteLanguage } from '../../page/records'

interface SiteLanguages {
  /** Absent if the site has only one language. */
  original: SiteLanguage | undefined
  translations: readonly SiteLanguage[]
}

/** Reads the site's languages. Entries without a code are ignored. */
export function siteLanguagesOf(info: MultilingualInfo | undefined): SiteLanguages {
  const original = info?.originalLanguage?.languageCode ? info.originalLanguage : undefined
  // Lists from the server can have gaps.
  const isTranslation = (language: SiteLanguage | null): boolean =>
    Boolean(language?.languageCode) && language!.languageCode !== original?.languageCode
  return { original, translations: (info?.translationLanguages ?? []).filter(isTranslation) }
}

/** Whether visitors can see a language. In the editor's preview, owners also see those that aren't published yet. */
export const isShown = ({ status }: SiteLanguage, isPreview: boolean | undefined): boolean =>
  status !== 'Deleted' && (status !== 'Inactive' || Boolean(isPreview))

/** The wanted language, or the original one if the site doesn't show it. */
export const spokenLanguage = (
  { original, translations }: SiteLanguages,
  wanted: string | undefined,
  isPreview: boolean | undefined,
): SiteLanguage | undefined =>
  translations.find(language => language.languageCode === wanted && isShown(language, isPreview)) ?? original

// Tells external packages the languages of a site, and where the translations of its items are stored.
import { copyDeep } from '../model-runtime'
import type { SiteLanguage } from '../page/records'
import { translationPath } from './dataAccess/paths'

interface Access {
  dal: { get(pointer: unknown): any }
  pointers: Record<string, any>
}
const EMPTY_TRANSLATION_DATA = { data: { document_data: {} } }

const read = (name: string) => ({ dal, pointers }: Access) => dal.get(pointers['multilingual'][name]())
const getTranslationLanguages = (access: Access): SiteLanguage[] => read('translationLanguages')(access) ?? []

export const multilingual = {
  EMPTY_TRANSLATION_DATA, getTranslationLanguages,
  PointerOperation: { GET: 'get', SET: 'set' } as const,
  getCurrentLanguageCode: (access: Access): string | null => read('currentLanguageCode')(access) ?? null,
  getOriginalLanguage: (access: Access): Partial<SiteLanguage> => read('originalLanguage')(access) ?? {},
  getTranslationPath: translationPath,
  /** Creates an empty record of translations for each language. */
  generatePageTranslationsData: (access: Access) =>
    Object.fromEntries(
      getTranslationLanguages(access).map(({ languageCode }) => [languageCode, copyDeep(EMPTY_TRANSLATION_DATA)]),
    ),
}

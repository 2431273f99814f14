// Texts of the viewer's own components. The English ones stand where they are read. Other languages load when a page needs
// them.
import { feature } from '../../view-model/feature'
import { coreErrors } from '../reports'

type Texts = Record<string, string>

export const texts = feature({
  /** The texts by language, namespace and key. */
  state: { translations: { en: {} } as Record<string, Record<string, Texts>> },
  setters: { setTranslation: 'translations/*' },
  functions: {
    /** Reports a language that failed to load. Components show their English texts then. */
    logOnError(language: string, error: unknown): void {
      const response = error instanceof Error ? error.message : String(error)
      console.warn(`failed loading translation for ${language}: ${response}`)
      this.$call('reportBI', coreErrors.FAILED_TO_FETCH_TRANSLATIONS, { language, response })
    },
  },
})

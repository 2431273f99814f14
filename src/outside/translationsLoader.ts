// The module "translationsLoader" for external packages: the texts of their components in the visitor's language.
import { coreErrors } from '../features/reports/coreErrors'
import { joinURL } from '../helpers/addresses/address'
import { own } from '../helpers/records'
import type { RequestOptions } from '../helpers/requests'
import { viewerLanguages } from '../helpers/visitor/languages'
import { otherNames } from '../helpers/visitor/viewerTexts'
import { logger } from './logging/logger'
import type { SiteData } from './siteData'

type Texts = Record<string, string>
/** By language, feature and key. */
type Translations = Record<string, Record<string, Texts>>
type Options = { useOldTranslations?: unknown } | undefined
/** Who asked. It is only reported. */
type Context = Record<string, unknown>
interface DataRequest {
  customDownload(): void
  done?: () => void
}
/** A failed answer, or the error that kept the request from having one. */
type Failure = Partial<Record<'status' | 'statusText' | 'response' | 'name' | 'message', unknown>>

const FALLBACK_VERSION = '1.2543.0'
const FILES = 'resources/dorvo-viewer/bundles/_generated'
/**
 * Whatever protocol the base has, the file is requested with https. The replacement touches only
 * the first match, which is the protocol at the start.
 */
const addressOf = (base: string, language: string): string =>
  joinURL(base, `${FILES}/dorvo_viewer_${language}.json`).replace(/https?/, 'https')

function report(site: SiteData, language: string, url: string, context: Context, failure: Failure): void {
  const { status, statusText: errorType = 'error', response, message: error } = failure
  // An answer that is absent becomes an empty text. The report holds at most its first 128
  // characters, and its full length beside them.
  const answer = String(response ?? '')
  logger.reportBI(site, coreErrors.FAILED_TO_FETCH_TRANSLATIONS, {
    language,
    url,
    context: JSON.stringify(context),
    response: JSON.stringify({ status, errorType, response: answer.slice(0, 128), responseSize: answer.length, error }),
  })
}

/**
 * The request function is passed in, and the class is declared inside so that its methods can
 * reach it. Every call makes a separate class and loader with separate texts.
 */
export function createTranslationsLoader(ajax: (options: RequestOptions) => unknown) {
  class TranslationsLoaderFactory {
    useOldTranslations = false
    constructor(
      public translations: Translations = {},
      public oldTranslations: Translations = {},
      public failedLanguageCodes: string[] = [],
    ) {}

    /**
     * Holds for all later lookups, and no method here takes it back.
     */
    setToUseOldTranslations(): void {
      this.useOldTranslations = true
    }
    /**
     * Replaces both sets at once: one that isn't given becomes empty. The list of failed languages
     * stays as it is.
     */
    overrideTranslations({ translations, oldTranslations }: Record<string, Translations>): void {
      this.translations = translations ?? {}
      this.oldTranslations = oldTranslations ?? {}
    }
    resolveTranslations(options?: Options): Translations {
      // The option works by being there: even useOldTranslations with the value false selects the
      // old texts.
      const isOld = this.useOldTranslations || Object.hasOwn(options ?? {}, 'useOldTranslations')
      // While the new set has no language at all, the old one answers. As soon as one language has
      // loaded, the old texts no longer count unless they are asked for.
      return isOld || !Object.keys(this.translations).length ? this.oldTranslations : this.translations
    }
    isLoaded(language: string, options?: Options): boolean {
      return Boolean(own(this.resolveTranslations(options), language))
    }

    filterRequiredLangs(languages: readonly (string | null | undefined)[]): string[] {
      const codes = languages.flatMap(language => (language ? [language.toLowerCase()] : []))
      // Other names are replaced before the Set removes duplicates, so jp and ja become one
      // request. What remains must be a language of the viewer that has neither failed nor loaded.
      return [...new Set(codes.map(code => own(otherNames, code) ?? code))].filter(
        code => viewerLanguages.includes(code) && !this.failedLanguageCodes.includes(code) && !this.isLoaded(code),
      )
    }
    getRequest(site: SiteData, languages: readonly string[], context: Context = {}): DataRequest | null {
      if (!this.filterRequiredLangs(languages).length) return null
      // The languages are filtered again when customDownload runs, so those that have loaded since
      // then aren't fetched twice. It calls done after success and after failure alike.
      const request: DataRequest = {
        // The page must not wait for texts that never come.
        customDownload: () =>
          void this.load(site, languages, context).then(
            () => request.done?.(),
            () => request.done?.(),
          ),
      }
      return request
    }
    async load(site: SiteData, languages: readonly string[], context: Context = {}): Promise<void> {
      const base: string = site['serviceTopology']?.scriptsLocationMap?.['dorvo-langs'] ?? ''
      // Swaps the version at the end of the base and keeps a closing slash: 1.3000.0/ becomes
      // 1.2543.0/. A base that doesn't end in a version stays the same.
      const older = base.replace(/[\d.]+(\/?)$/, `${FALLBACK_VERSION}$1`)
      // The languages load side by side, each with one second try in the older version. If that
      // fails too, the whole promise rejects at once, while requests for other languages continue.
      await Promise.all(
        this.filterRequiredLangs(languages).map(language =>
          this.fetchOne(site, base, language, context).catch(() =>
            this.fetchOne(site, older, language, { ...context, isFallback: true }),
          ),
        ),
      )
    }
    private fetchOne(site: SiteData, base: string, language: string, context: Context): Promise<void> {
      const url = addressOf(base, language)
      return new Promise((resolve, reject) => {
        const success = (bundle: unknown): void => {
          // Reads the current record only when the answer arrives, so parallel downloads add to
          // each other's results instead of overwriting them.
          this.translations = { ...this.translations, [language]: bundle as Translations[string] }
          resolve()
        }
        const error = (failure: unknown): void => {
          const given = (failure ?? {}) as Failure
          // An aborted request isn't reported, but it counts as failed like any other.
          if (given.name !== 'AbortError') report(site, language, url, context, given)
          // The language is noted even if the older version then loads. Lookups don't use this
          // list, so such texts are still found; it only keeps filterRequiredLangs from asking
          // again.
          this.failedLanguageCodes.push(language)
          reject(new Error(`The texts for "${language}" did not load from ${url}.`, { cause: failure }))
        }
        ajax({ url, dataType: 'json', success, error })
      })
    }

    /** A language that isn't there speaks English. */
    getTranslationAllKeys<T>(
      feature: string,
      language: string,
      fallback?: T,
      options?: Options,
    ): Texts | T | undefined {
      const isThere = viewerLanguages.includes(language) && this.isLoaded(language, options)
      // English comes from the same set, old or new, as the language would have. The lookups take
      // own properties only, so a feature called constructor finds nothing inherited.
      const texts = own(this.resolveTranslations(options), isThere ? language : 'en')
      return (texts && own(texts, feature)) ?? fallback
    }
    getTranslation<T>(
      feature: string,
      language: string,
      key: string,
      fallback?: T,
      options?: Options,
    ): string | T | undefined {
      // The empty record lets the search for the key go on without the feature. A key that a
      // loaded language lacks gives the fallback, not the English text.
      return own(this.getTranslationAllKeys<Texts>(feature, language, {}, options)!, key) ?? fallback
    }
  }
  // The loader itself is the module. It carries its class as a property, so that packages can
  // create further loaders with the same request function.
  return Object.assign(new TranslationsLoaderFactory(), { TranslationsLoaderFactory })
}

// What site code is told of the visit: the session, the languages of the site, and the customs of its region.
import { pick } from 'es-toolkit'
import { value } from './kernel'
import type { MultilingualInfo, SiteLanguage } from '../page/records'
import { isExperimentOpen } from './experiments'
import { currentUrl, navigationInfos } from './navigation'
import { input, items, rendererModel } from './state'

/**
 * Derives what site code learns of the visit, mainly from the renderer model, the session and the
 * address. The languages build on each other: the site's list comes first, then the default code,
 * then the current one, where a language in the address may win. With the experiment for
 * subdomains open, the code told by the server takes the place of the main language's. The other
 * values are the start parameters, the session data and the regional settings.
 */
const siteProperties = value($ => $(rendererModel).sitePropertiesInfo)
const browser = input('browser')

const sdkParameters = value($ => {
  const { previewMode, locale } = $(rendererModel)
  const viewMode = previewMode ? 'preview' : 'site'
  return { viewMode, locale, userWarmup: null, renderCycle: 1, renderingEnv: 'browser' }
})
const documentType = value($ => $(rendererModel).siteInfo.documentType)
export const bootstrapParameters = value($ => ({ ...$(sdkParameters), documentType: $(documentType) }))
export const loadParameters = value($ => ({ ...$(sdkParameters), referrer: $(browser).referrer }))

const session = items('quvBiSession')
const sessionFields = [
  'viewerSessionId', 'visitorId', 'siteMemberId', 'requestId', 'random', 'coin', 'isCached', 'is_rollout', 'dc',
  'ssrRequestTimestamp',
]
/**
 * Any text but 'false' counts, even '0' or an empty one.
 */
const isSet = (text: string | undefined): boolean => text !== undefined && text !== 'false'

export const biSessionData = value($ => {
  const { metaSiteId, userId, siteMetaData } = $(rendererModel)
  const { initialTimestamp, initialRequestTimestamp, pn } = $(session) ?? {}
  const { isqa, suppressbi, sampleratio } = $(currentUrl).query
  return {
    ...pick($(session) ?? {}, sessionFields),
    metaSiteId,
    ownerId: userId,
    pageLoadStart: initialTimestamp,
    networkPageLoadStart: initialRequestTimestamp,
    pageNumber: pn,
    muteBi: isSet(isqa) || isSet(suppressbi),
    sampleRatioState: sampleratio,
    isMobileFriendly: Boolean(siteMetaData.isResponsive || siteMetaData.adaptiveMobileOn),
  }
})

/**
 * Names are in English whatever the browser's language. A well-formed code without a known name
 * comes back as the code, while a malformed one throws a RangeError.
 */
const nameOf = (code: string) => new Intl.DisplayNames(['en'], { type: 'language', fallback: 'code' }).of(code)
const named = (language: SiteLanguage, isPrimaryLanguage: boolean) => ({
  ...language,
  isPrimaryLanguage,
  name: nameOf(language.languageCode),
})

type Languages = MultilingualInfo & { languageCode?: string }
const languageInfo = value($ => $(siteProperties)?.multilingualInfo as Languages | undefined)
/**
 * The main language is first, and defaultLanguageCode relies on that. It is dropped from the
 * translations, so it can't appear twice. Without a main language the list is empty, even if there
 * are translations.
 */
const siteLanguages = value($ => {
  const { originalLanguage: main, translationLanguages = [] } = $(languageInfo) ?? {}
  if (!main?.languageCode) return []
  const others = translationLanguages.filter(({ languageCode }) => languageCode !== main.languageCode)
  return [named(main, true), ...others.map(other => named(other, false))]
})
/** Each language has an address of its own, and the server tells which one this is. */
const hasSubDomains = value($ => isExperimentOpen($, 'sv_multilingualSubDomains'))
/**
 * Empty text means that no code is known: there is no main language, or the server told none for
 * the subdomain.
 */
const defaultLanguageCode = value($ => {
  const [main] = $(siteLanguages)
  return (main && $(hasSubDomains) ? $(languageInfo)?.languageCode : main?.languageCode) ?? ''
})
/** What the address asks for, where the site speaks it. */
export const currentLanguage = value($ => {
  // With 'en' as the main language and 'de' as a translation, lang=de gives 'de', but lang=fr
  // gives 'en'. On subdomains the parameter is ignored.
  const wanted = $(currentUrl).query['lang']
  const isSpoken = $(siteLanguages).some(({ languageCode }) => languageCode === wanted)
  return wanted && isSpoken && !$(hasSubDomains) ? wanted : $(defaultLanguageCode)
})

/**
 * Counts as enabled with the main language alone. The current code here is the default one and
 * doesn't follow the address.
 */
export const multilingualInfo = value($ => ({
  isEnabled: $(siteLanguages).length > 0,
  currentLanguageCode: $(defaultLanguageCode),
  siteLanguages: $(siteLanguages),
  onCurrentLanguageChange: [],
}))
/** Where the language stands in the address. */
export const multilingualInfoOfAddress = value($ => {
  // Only the current code is replaced, in a copy. Without a language in the route, the common
  // record itself is returned.
  const code = $(navigationInfos).primaryPage?.queryParams?.['lang']
  return code ? { ...$(multilingualInfo), currentLanguageCode: code } : $(multilingualInfo)
})

export const regionalSettings = value($ => {
  const { language = $(rendererModel).languageCode, locale, currency, timeZone: timezone } = $(siteProperties) ?? {}
  return { language, locale, currency, timezone, browserLocale: $(browser).language }
})

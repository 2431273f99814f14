// What site code is told of the visit: the session, the languages of the site, and the customs of its region.
import { value } from './kernel'
import type { SiteLanguage } from '../page/records'
import { isExperimentOpen } from './experiments'
import { currentUrl, navigationInfos } from './navigation'
import { input, items, rendererModel } from './state'

const siteProperties = value($ => $(rendererModel).sitePropertiesInfo)
const browser = input('browser')

const sdkParameters = value($ => ({
  viewMode: $(rendererModel).previewMode ? 'preview' : 'site',
  locale: $(rendererModel).locale,
  userWarmup: null,
  renderCycle: 1,
  renderingEnv: 'browser',
}))
export const bootstrapParameters = value($ => ({ ...$(sdkParameters), documentType: $(rendererModel).siteInfo.documentType }))
export const loadParameters = value($ => ({ ...$(sdkParameters), referrer: $(browser).referrer }))

const isSet = (text: string | undefined): boolean => text !== undefined && text !== 'false'
const session = items('quvBiSession')

export const biSessionData = value($ => {
  const { metaSiteId, userId, siteMetaData } = $(rendererModel)
  const { viewerSessionId, visitorId, siteMemberId, requestId, random, coin, isCached, is_rollout, dc, ...rest } = $(session) ?? {}
  const { isqa, suppressbi, sampleratio } = $(currentUrl).query
  return {
    metaSiteId, viewerSessionId, visitorId, siteMemberId, requestId, random, coin, isCached, is_rollout, dc,
    ownerId: userId,
    pageLoadStart: rest['initialTimestamp'],
    networkPageLoadStart: rest['initialRequestTimestamp'],
    ssrRequestTimestamp: rest['ssrRequestTimestamp'],
    pageNumber: rest['pn'],
    muteBi: isSet(isqa) || isSet(suppressbi),
    sampleRatioState: sampleratio,
    isMobileFriendly: Boolean(siteMetaData.isResponsive || siteMetaData.adaptiveMobileOn),
  }
})

const nameOf = (code: string) => new Intl.DisplayNames(['en'], { type: 'language', fallback: 'code' }).of(code)
const named = (language: SiteLanguage, isPrimaryLanguage: boolean) => ({ ...language, isPrimaryLanguage, name: nameOf(language.languageCode) })

const mainLanguage = value($ => $(siteProperties)?.multilingualInfo?.originalLanguage)
const siteLanguages = value($ => {
  const main = $(mainLanguage)
  const others = $(siteProperties)?.multilingualInfo?.translationLanguages ?? []
  if (!main?.languageCode) return []
  return [named(main, true), ...others.filter(({ languageCode }) => languageCode !== main.languageCode).map(other => named(other, false))]
})
const languageCode = value($ => {
  if (!$(siteLanguages).length) return ''
  const info = $(siteProperties)?.multilingualInfo as { languageCode?: string } | undefined
  return (isExperimentOpen($, 'sv_multilingualSubDomains') ? info?.languageCode : $(mainLanguage)?.languageCode) ?? ''
})

export const multilingualInfo = value($ => ({
  isEnabled: $(siteLanguages).length > 0,
  currentLanguageCode: $(languageCode),
  siteLanguages: $(siteLanguages),
  onCurrentLanguageChange: [],
}))
/** Where the language stands in the address. */
export const multilingualInfoOfAddress = value($ => {
  const code = $(navigationInfos).primaryPage?.queryParams?.['lang']
  return code ? { ...$(multilingualInfo), currentLanguageCode: code } : $(multilingualInfo)
})

export const regionalSettings = value($ => {
  const { language, locale, currency, timeZone } = $(siteProperties) ?? {}
  return { language: language || $(rendererModel).languageCode, locale, currency, timezone: timeZone, browserLocale: $(browser).language }
})

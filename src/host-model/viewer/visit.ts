// The facts about the visit that site code gets: the session, and the language, currency and time zone of the site.
import { pick } from 'es-toolkit'
import { value } from '../kernel'
import { currentUrl } from '../navigation'
import { input, items, rendererModel } from '../state'

/**
 * Derives the facts about the visit from the renderer model, the session, the browser and the
 * current address. The bootstrap and load parameters extend one common set, the first with the
 * document type and the second with the referrer. The session data and the regional settings
 * mostly rename fields, and both cope with a missing source record.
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
 * A parameter counts as set by being there, whatever its text, unless that is 'false'. So even '0'
 * or an empty value mutes in biSessionData.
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

export const regionalSettings = value($ => {
  // The default language steps in only for undefined; a null in the site properties would be kept.
  const { language = $(rendererModel).languageCode, locale, currency, timeZone: timezone } = $(siteProperties) ?? {}
  return { language, locale, currency, timezone, browserLocale: $(browser).language }
})

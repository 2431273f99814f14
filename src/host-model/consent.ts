// The visitor's consent to cookies and tracking, and the common configuration that passes it on.
import { consentHeader } from '../helpers/visitor/consent'
import type { ConsentDetails, ConsentHeader } from '../page/globals'
import type { CommonConfig, ConsentCategories, ConsentCategory } from '../page/records'
import { record, value } from './kernel'
import { callback, effect, input, publicModel, rendererModel } from './state'

const all: Record<ConsentCategory, boolean> = {
  essential: true,
  functional: true,
  analytics: true,
  advertising: true,
  dataToThirdParty: true,
}

const isOwnSite = value($ => $(rendererModel).siteInfo.documentType === 'VidEziz')
const sitePolicy = value($ => $(rendererModel).consentPolicy)
/** The site's own default. `undefined` if it has none, so that everything is allowed. */
const ownDefault = value($ => ($(isOwnSite) ? { ...all, advertising: false } : $(sitePolicy)))
const defaultPolicy = value(($): ConsentCategories => $(ownDefault) ?? all)

/** The consent as site code sees it: the visitor's choice, or the site's own policy until there is one. */
export const consentData = value($ => ({
  policyDetails: $(input('nativeConsentPolicyDetails')) ?? { defaultPolicy: true, policy: $(defaultPolicy) },
  policyHeaderObject:
    $(input('nativeConsentPolicyHeaderObject')) ?? ($(ownDefault) ? consentHeader($(defaultPolicy)) : {}),
}))

export const commonConfig = record($ => ({
  ...$(input('commonConfig')),
  consentPolicy: $(consentData).policyDetails.policy,
  consentPolicyHeader: $(consentData).policyHeaderObject,
}))

const ready = callback(host => host.setConsentReady(true))
const setDetails = callback((host, details: ConsentDetails) => host.setNativeConsentPolicyDetails(details))
const setHeader = callback((host, header: ConsentHeader) => host.setNativeConsentPolicyHeaderObject(header))
const followConsent = effect('initConsent', $ => [
  $(publicModel)?.externalBaseUrl ?? '',
  $(ownDefault),
  $(ready),
  $(setDetails),
  $(setHeader),
])

const getCommonConfig = callback(host => host.$read(commonConfig) as CommonConfig)
const setCommonConfigValue = callback((host, key: string, text: string | null) => host.setCommonConfigValue(key, text))
/** The manager of session cookies, one for the whole page. It reads the current consent whenever it needs it. */
export const bsiInstanceWrapper = effect(
  'createMasterBsiManager',
  $ => $(input('consentReady')) && [undefined, $(getCommonConfig), $(setCommonConfigValue)],
)

export const effects = [followConsent, bsiInstanceWrapper]

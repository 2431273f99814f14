// The first half of the consent manager, which reads what the visitor allows. It is in the head, before all scripts
// that need it. The second half is `consentChoice.ts`.
import { attempt, cookie } from './attempt'
import type { ConsentDetails, ConsentPolicyManager } from './globals'
import type { ConsentCategory } from './records'

export const COOKIE = 'consent-policy'
/** The categories' names in the cookie and in the header, in this order. */
const keys = /* @__PURE__ */ Object.entries<ConsentCategory>({
  func: 'functional',
  anl: 'analytics',
  adv: 'advertising',
  dt3: 'dataToThirdParty',
  ess: 'essential',
})

export function startConsent(window: Window): void {
  const { ownDomains = [], baseDomain } = window.serviceTopology
  const isOwnHost = [...ownDomains, baseDomain].some(domain => `.${window.location.hostname}`.endsWith(`.${domain}`))
  const openPolicy = Object.fromEntries(keys.map(([key, category]) => [category, key !== 'adv' || !isOwnHost]))
  // The site's own default counts from the first beat on.
  const consentPolicy = { ...openPolicy, ...window.rendererModel.consentPolicy }
  const config: ConsentPolicyManager['config'] = { isOwnHost, consentPolicy }
  const getCurrentConsentPolicy = (): ConsentDetails =>
    storedChoice(window) ?? { defaultPolicy: true, policy: { ...config.consentPolicy } }
  window.consentPolicyManager = {
    config,
    getCurrentConsentPolicy,
    _getConsentPolicyHeader() {
      const { policy } = getCurrentConsentPolicy()
      const granted = keys.map(([key, category]) => `"${key}":${policy[category] ? 1 : 0}`)
      return { [COOKIE]: encodeURIComponent(`{${granted}}`) }
    },
  } as ConsentPolicyManager
}

/** The visitor's choice in the cookie. `undefined` if there is none or if it is broken. */
const storedChoice = (window: Window): ConsentDetails | undefined =>
  attempt(() => {
    const value = cookie(window, COOKIE)
    // Asked a hundred times during a start, and most visitors have no cookie. An exception costs much more than this.
    const stored = value && (JSON.parse(decodeURIComponent(value)) as Record<string, unknown>)
    if (!stored) return undefined
    const { temp, ts } = stored
    const decided = keys.filter(([key]) => typeof stored[key] === 'number')
    return {
      defaultPolicy: Boolean(temp),
      policy: Object.fromEntries(decided.map(([key, category]) => [category, stored[key] === 1])),
      ...(typeof ts === 'number' && { createdDate: new Date(ts * 60_000) }),
    }
  })

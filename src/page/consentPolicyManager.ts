// What the visitor allows. The head has it before everything that asks; how choices are made comes with the body.
import { attempt, cookie } from './attempt'
import type { ConsentDetails, ConsentPolicyManager, PageWindow } from './globals'
import type { ConsentCategory } from './records'

export const COOKIE = 'consent-policy'
/** As the cookie and the header name them, in this order. */
export const keys = Object.entries<ConsentCategory>({
  func: 'functional',
  anl: 'analytics',
  adv: 'advertising',
  dt3: 'dataToThirdParty',
  ess: 'essential',
})

export function startConsent(window: PageWindow): void {
  const { ownDomains = [], baseDomain } = window.serviceTopology
  const isOwnHost = [...ownDomains, baseDomain].some(domain => `.${window.location.hostname}`.endsWith(`.${domain}`))
  const openPolicy = Object.fromEntries(keys.map(([key, category]) => [category, key !== 'adv' || !isOwnHost]))
  const config: ConsentPolicyManager['config'] = { openPolicy, isOwnHost }
  const early: ConsentPolicyManager['early'] = []
  window.consentPolicyManager = {
    config,
    early,
    getCurrentConsentPolicy: () =>
      storedChoice(window) ?? { defaultPolicy: true, policy: { ...(config.consentPolicy ?? openPolicy) } },
    setConsentPolicy: (...choice) => void early.push(choice),
  } as ConsentPolicyManager
}

/** A cookie that nobody can read is none. */
const storedChoice = (window: Window): ConsentDetails | undefined =>
  attempt(() => {
    const stored = JSON.parse(decodeURIComponent(cookie(window, COOKIE)!)) as Record<string, unknown>
    const { temp, ts } = stored
    const decided = keys.filter(([key]) => typeof stored[key] === 'number')
    return {
      defaultPolicy: Boolean(temp),
      policy: Object.fromEntries(decided.map(([key, category]) => [category, stored[key] === 1])),
      ...(typeof ts === 'number' && { createdDate: new Date(ts * 60_000) }),
    }
  })

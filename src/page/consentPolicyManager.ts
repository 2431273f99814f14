// The visitor's choice of cookies and data use. It stands before everything that could make use of either.
import type { ConsentDetails, ConsentOptions, ConsentPolicyManager, PageWindow } from './globals'
import { whenRead } from './quietly'
import type { ConsentCategories, ConsentCategory } from './records'

export const COOKIE = 'consent-policy'
/** As the cookie and the header name them, in this order. */
const keys = Object.entries<ConsentCategory>({
  func: 'functional',
  anl: 'analytics',
  adv: 'advertising',
  dt3: 'dataToThirdParty',
  ess: 'essential',
})

export function startConsent(window: PageWindow): void {
  window.consentPolicyManager = createConsentPolicyManager(window)
  announce(window, 'consentPolicyManagerReady', window.consentPolicyManager)
}

export function createConsentPolicyManager(window: PageWindow): ConsentPolicyManager {
  const { document } = window
  const isOwnHost = isOwnDomain(window)
  const config = { baseUrl: '', isOwnHost }
  let sitePolicy: ConsentCategories | undefined
  let initRan = false

  const openPolicy = { essential: true, functional: true, analytics: true, advertising: !isOwnHost, dataToThirdParty: true }
  const defaultPolicy = (): ConsentCategories => ({ ...(sitePolicy ?? openPolicy) })
  const getCurrentConsentPolicy = (): ConsentDetails =>
    storedChoice(document) ?? { defaultPolicy: true, policy: defaultPolicy() }
  const getValidPolicy = (policy: unknown): ConsentCategories => decide(getCurrentConsentPolicy().policy, policy)

  const shouldTriggerConsentPolicyChanged = ({ consentPolicy }: ConsentOptions): boolean => {
    const { defaultPolicy: isDefault, policy } = getCurrentConsentPolicy()
    return Boolean(consentPolicy) && initRan && isDefault && JSON.stringify(consentPolicy) !== JSON.stringify(policy)
  }

  const manager: ConsentPolicyManager = {
    config,
    getCurrentConsentPolicy,
    getValidPolicy,
    shouldTriggerConsentPolicyChanged,

    _getConsentPolicyHeader() {
      const { policy } = getCurrentConsentPolicy()
      const text = JSON.stringify(Object.fromEntries(keys.map(([key, category]) => [key, policy[category] ? 1 : 0])))
      return { [COOKIE]: encodeURIComponent(text) }
    },

    init(options) {
      const isText = typeof options === 'string'
      const { baseUrl = config.baseUrl, consentPolicy } = isText ? { baseUrl: options, consentPolicy: sitePolicy } : options
      const next = consentPolicy && decide(defaultPolicy(), consentPolicy)
      const isNews = shouldTriggerConsentPolicyChanged({ consentPolicy: next })
      config.baseUrl = baseUrl.replace(/\/$/, '')
      sitePolicy = next
      initRan = true
      // Last: who hears of the change may ask for the header at once.
      if (isNews) announce(document, 'consentPolicyChanged', { defaultPolicy: true, policy: { ...next } })
    },

    // They come with the page's body, and whoever chooses earlier waits for it.
    setConsentPolicy: (...choice) => whenRead(document, () => manager.setConsentPolicy(...choice)),
    resetPolicy() {
      let isReset = false
      whenRead(document, () => (isReset = manager.resetPolicy()))
      return isReset
    },
  }
  return manager
}

export const announce = (target: EventTarget, type: string, detail: unknown): void =>
  void target.dispatchEvent(new CustomEvent(type, { bubbles: true, detail }))

/** Only booleans decide: whatever else stands in the wish changes nothing. */
function decide(policy: ConsentCategories, wish: unknown): ConsentCategories {
  const wished = keys.map(([, category]) => [category, (wish as ConsentCategories | null)?.[category]])
  return { ...policy, ...Object.fromEntries(wished.filter(([, value]) => typeof value === 'boolean')) }
}

const cookieText = ({ cookie }: Document): string | undefined =>
  cookie.split(/;\s*/).find(pair => pair.startsWith(`${COOKIE}=`))?.slice(COOKIE.length + 1)

/** A cookie that nobody can read is none. */
function storedChoice(document: Document): ConsentDetails | undefined {
  try {
    const stored = JSON.parse(decodeURIComponent(cookieText(document) ?? '')) as Record<string, unknown>
    const decided = keys.filter(([key]) => typeof stored[key] === 'number')
    return {
      defaultPolicy: Boolean(stored['temp']),
      policy: Object.fromEntries(decided.map(([key, category]) => [category, stored[key] === 1])),
      ...(typeof stored['ts'] === 'number' && { createdDate: new Date(stored['ts'] * 60_000) }),
    }
  } catch {
    return undefined
  }
}

function isOwnDomain({ location, serviceTopology }: PageWindow): boolean {
  const { ownDomains = [], baseDomain } = serviceTopology
  return [...ownDomains, baseDomain].some(domain => domain && `.${location.hostname}`.endsWith(`.${domain}`))
}

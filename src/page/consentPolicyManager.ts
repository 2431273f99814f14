// The visitor's choice of cookies and data use. It stands before everything that could make use of either.
import type { ConsentDetails, ConsentOptions, ConsentPolicyManager, PageWindow } from './globals'
import type { ConsentCategories, ConsentCategory } from './records'

const COOKIE = 'consent-policy'
const ENDPOINT = '/_api/cookie-consent-policy/v1/consent-policies'
/** As the cookie and the header name them, in this order. */
const keys = Object.entries<ConsentCategory>({
  func: 'functional',
  anl: 'analytics',
  adv: 'advertising',
  dt3: 'dataToThirdParty',
  ess: 'essential',
})

interface ConsentAnswer {
  consent: { policy: ConsentCategories; timestamp?: string }
}

export function startConsent(window: PageWindow): void {
  window.consentPolicyManager = createConsentPolicyManager(window)
  announce(window, 'consentPolicyManagerReady', window.consentPolicyManager)
}

export function createConsentPolicyManager(window: PageWindow): ConsentPolicyManager {
  const { document } = window
  const isOwnHost = isOwnDomain(window)
  let baseUrl = ''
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

  async function send(choice: ConsentCategories): Promise<ConsentDetails> {
    const token = isOwnHost ? undefined : metaSiteToken(window)
    const response = await window.fetch(endpoint(isOwnHost ? '' : baseUrl), {
      method: 'POST',
      headers: { 'content-type': 'application/json', ...(token && { authorization: token }) },
      // The service keeps the place: what stands behind it may open an account.
      body: JSON.stringify({ policy: choice, location: window.location.href.replace(/[?#].*/, ''), ...(baseUrl && { baseUrl }) }),
      // Visitors choose and leave.
      keepalive: true,
    })
    if (!response.ok) throw response.status
    const { consent } = (await response.json()) as ConsentAnswer
    const createdDate = consent.timestamp && { createdDate: new Date(consent.timestamp) }
    return { defaultPolicy: false, policy: { ...consent.policy }, ...createdDate }
  }

  return {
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
      const { baseUrl: base = baseUrl, consentPolicy } = isText ? { baseUrl: options, consentPolicy: sitePolicy } : options
      const next = consentPolicy && decide(defaultPolicy(), consentPolicy)
      const isNews = shouldTriggerConsentPolicyChanged({ consentPolicy: next })
      baseUrl = base.replace(/\/$/, '')
      sitePolicy = next
      initRan = true
      // Last: who hears of the change may ask for the header at once.
      if (isNews) announce(document, 'consentPolicyChanged', { defaultPolicy: true, policy: { ...next } })
    },

    setConsentPolicy(policy, onSuccess, onError) {
      if (typeof policy !== 'object' || !policy) {
        const message = 'setConsentPolicy: no policy sent as parameter'
        console.error(message)
        onError?.(message)
        return
      }
      send({ ...getValidPolicy(policy), essential: true })
        .then(details => {
          announce(document, 'consentPolicyChanged', details)
          onSuccess?.(details)
        })
        .catch((reason: unknown) => onError?.(`Failed setting policy. details: ${reason}`))
        .catch((error: unknown) => console.error(error))
    },

    resetPolicy() {
      if (storedChoice(document)?.defaultPolicy !== false) return false
      forgetChoice(window, baseUrl)
      if (cookieText(document)) return false
      window.setTimeout(() => announce(document, 'consentPolicyChanged', getCurrentConsentPolicy()), 5)
      return true
    },
  }
}

const announce = (target: EventTarget, type: string, detail: unknown): void =>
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

/** A cookie does not tell for which domain and path it was set: every one that could hold it is cleared. */
function forgetChoice({ document, location }: PageWindow, baseUrl: string): void {
  const labels = location.hostname.split('.')
  const domains = ['', ...labels.slice(1).map((_, index) => `; domain=${labels.slice(index).join('.')}`)]
  for (const path of ['/', new URL(baseUrl || '/', location.href).pathname]) {
    for (const domain of domains) document.cookie = `${COOKIE}=; expires=${new Date(0).toUTCString()}${domain}; path=${path}`
  }
}

function isOwnDomain({ location, serviceTopology }: PageWindow): boolean {
  const { ownDomains = [], baseDomain } = serviceTopology
  return [...ownDomains, baseDomain].some(domain => domain && `.${location.hostname}`.endsWith(`.${domain}`))
}

const endpoint = (base: string): string => (!base || base.startsWith('http') ? base : `//${base}`) + ENDPOINT

/** Proves to the service for which site the choice is, where no cookie of its own can. */
function metaSiteToken({ quvEmbedsAPI, rendererModel }: PageWindow): string | undefined {
  const entry = rendererModel.clientSpecMap['-666']
  return entry?.type === 'metasite' ? quvEmbedsAPI?.getAppToken?.(entry.appDefinitionId) : undefined
}

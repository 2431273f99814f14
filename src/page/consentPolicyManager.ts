// The visitor's choice of cookies and data use. It stands before everything that could make use of either.
import type { ConsentDetails, ConsentOptions, ConsentPolicyManager, ConsentShortKeys, PageWindow } from './globals'
import type { ConsentCategories } from './records'

const COOKIE = 'consent-policy'
const ENDPOINT = '/_api/cookie-consent-policy/v1/consent-policies'
const categories = ['essential', 'functional', 'analytics', 'advertising', 'dataToThirdParty'] as const
const shortKeys: ConsentShortKeys = { func: 'functional', anl: 'analytics', adv: 'advertising', dt3: 'dataToThirdParty', ess: 'essential' }
const keys = Object.entries(shortKeys)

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

  const defaultPolicy = (): ConsentCategories =>
    sitePolicy ? { ...sitePolicy } : { essential: true, functional: true, analytics: true, advertising: !isOwnHost, dataToThirdParty: true }
  const getCurrentConsentPolicy = (): ConsentDetails => storedChoice(document) ?? { defaultPolicy: true, policy: defaultPolicy() }
  const getValidPolicy = (policy: unknown): ConsentCategories => decide(getCurrentConsentPolicy().policy, policy)

  const shouldTriggerConsentPolicyChanged = ({ consentPolicy }: ConsentOptions): boolean => {
    const current = getCurrentConsentPolicy()
    return Boolean(consentPolicy) && initRan && current.defaultPolicy && JSON.stringify(consentPolicy) !== JSON.stringify(current.policy)
  }

  async function send(choice: ConsentCategories): Promise<ConsentDetails> {
    const token = isOwnHost ? undefined : metaSiteToken(window)
    const response = await window.fetch(endpoint(isOwnHost ? '' : baseUrl), {
      method: 'POST',
      headers: { 'content-type': 'application/json', ...(token && { authorization: token }) },
      body: JSON.stringify({ policy: choice, location: window.location.href, ...(baseUrl && { baseUrl }) }),
      // Visitors choose and leave.
      keepalive: true,
    })
    if (!response.ok) throw response.status
    const { policy, timestamp } = ((await response.json()) as { consent: { policy: ConsentCategories; timestamp?: string } }).consent
    return { defaultPolicy: false, policy: { ...policy }, ...(timestamp && { createdDate: new Date(timestamp) }) }
  }

  return {
    getCurrentConsentPolicy,
    getValidPolicy,
    shouldTriggerConsentPolicyChanged,

    _getConsentPolicyHeader() {
      const { policy } = getCurrentConsentPolicy()
      return { [COOKIE]: encodeURIComponent(JSON.stringify(Object.fromEntries(keys.map(([key, category]) => [key, policy[category] ? 1 : 0])))) }
    },

    init(options) {
      const { baseUrl: base = '', consentPolicy } = typeof options === 'string' ? { baseUrl: options, consentPolicy: sitePolicy } : options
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
  const decided = categories.map(category => [category, (wish as ConsentCategories | null)?.[category]]).filter(([, value]) => typeof value === 'boolean')
  return { ...policy, ...Object.fromEntries(decided) }
}

const cookieText = ({ cookie }: Document): string | undefined =>
  cookie.split(/;\s*/).find(pair => pair.startsWith(`${COOKIE}=`))?.slice(COOKIE.length + 1)

/** A cookie that nobody can read is none. */
function storedChoice(document: Document): ConsentDetails | undefined {
  try {
    const stored = JSON.parse(decodeURIComponent(cookieText(document) ?? '')) as Record<string, unknown>
    const granted = keys.filter(([key]) => typeof stored[key] === 'number').map(([key, category]) => [category, stored[key] === 1])
    return {
      defaultPolicy: Boolean(stored['temp']),
      policy: Object.fromEntries(granted),
      ...(typeof stored['ts'] === 'number' && { createdDate: new Date(stored['ts'] * 60_000) }),
    }
  } catch {
    return undefined
  }
}

/** A cookie does not tell for which domain and path it was set: every one that could hold it is cleared. */
function forgetChoice({ document, location }: PageWindow, baseUrl: string): void {
  const labels = location.hostname.split('.')
  const parents = labels.slice(1).map((_, index) => `; domain=${labels.slice(index).join('.')}`)
  for (const path of ['/', new URL(baseUrl || '/', location.href).pathname]) {
    for (const domain of ['', ...parents]) document.cookie = `${COOKIE}=; expires=Thu, 01 Jan 1970 00:00:00 GMT${domain}; path=${path}`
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

// The second half of the consent manager, with which sites and visitors change the consent. It comes with the page's
// body.
import { COOKIE, keys } from './consentPolicyManager'
import type { ConsentDetails, ConsentHeader, ConsentOptions, ConsentPolicyManager } from './globals'
import type { ConsentCategories } from './records'

const ENDPOINT = '/_api/cookie-consent-policy/v1/consent-policies'

interface ConsentAnswer {
  consent: { policy: ConsentCategories; timestamp?: string }
}

export function takeChoices(window: Window): void {
  const manager = window.consentPolicyManager
  if (!manager) return
  Object.assign(manager, sitesPart(window, manager))
  Object.assign(manager, visitorsPart(window, manager))
  followOtherTabs(window, manager)
  announce(window, 'consentPolicyManagerReady', manager)
  for (const choice of manager.early.splice(0)) manager.setConsentPolicy(...choice)
}

const announce = (target: EventTarget, type: string, detail: unknown): void =>
  void target.dispatchEvent(new CustomEvent(type, { bubbles: true, detail }))

/** The visitor may choose anew in another tab or window. When he returns to this one, it follows. */
function followOtherTabs(window: Window, { getCurrentConsentPolicy }: ConsentPolicyManager): void {
  const { document } = window
  const read = (): string => JSON.stringify(getCurrentConsentPolicy().policy)
  let known = read()
  const compare = (): void => {
    if (read() !== known) announce(document, 'consentPolicyChanged', getCurrentConsentPolicy())
  }
  document.addEventListener('consentPolicyChanged', () => {
    known = read()
  })
  document.addEventListener('visibilitychange', compare)
  window.addEventListener('focus', compare)
}

type SitesPart = Pick<
  ConsentPolicyManager,
  '_getConsentPolicyHeader' | 'getValidPolicy' | 'shouldTriggerConsentPolicyChanged' | 'init'
>

function sitesPart({ document }: Window, { config, getCurrentConsentPolicy }: ConsentPolicyManager): SitesPart {
  /** The default that the page was written with. It holds again when `init` is called without one. */
  const first = config.consentPolicy
  let initRan = false
  const shouldTriggerConsentPolicyChanged = ({ consentPolicy }: ConsentOptions): boolean => {
    const { defaultPolicy, policy } = getCurrentConsentPolicy()
    return (
      Boolean(consentPolicy) && initRan && defaultPolicy && JSON.stringify(consentPolicy) !== JSON.stringify(policy)
    )
  }
  return {
    getValidPolicy: policy => decide(getCurrentConsentPolicy().policy, policy),
    shouldTriggerConsentPolicyChanged,

    _getConsentPolicyHeader() {
      const { policy } = getCurrentConsentPolicy()
      const text = JSON.stringify(Object.fromEntries(keys.map(([key, category]) => [key, policy[category] ? 1 : 0])))
      return { [COOKIE]: encodeURIComponent(text) } as unknown as ConsentHeader
    },

    init(options) {
      const { baseUrl = config.baseUrl, consentPolicy } =
        typeof options === 'string' ? { baseUrl: options, consentPolicy: config.consentPolicy } : options
      const next = consentPolicy ? decide(config.consentPolicy, consentPolicy) : first
      const isNews = shouldTriggerConsentPolicyChanged({ consentPolicy: consentPolicy && next })
      Object.assign(config, { baseUrl: baseUrl?.replace(/\/$/, ''), consentPolicy: next })
      initRan = true
      // The event comes last, because its listeners may ask for the new header at once.
      if (isNews) announce(document, 'consentPolicyChanged', { defaultPolicy: true, policy: { ...next } })
    },
  }
}

/** Applies the categories of `wish` that are true or false. Other values are ignored. */
function decide(policy: ConsentCategories, wish: unknown): ConsentCategories {
  const wished = keys.map(([, category]) => [category, (wish as ConsentCategories | null)?.[category]])
  return { ...policy, ...Object.fromEntries(wished.filter(([, value]) => typeof value === 'boolean')) }
}

function visitorsPart(
  window: Window,
  { config, getCurrentConsentPolicy, getValidPolicy }: ConsentPolicyManager,
): Pick<ConsentPolicyManager, 'setConsentPolicy' | 'resetPolicy'> {
  const { document } = window
  const isChosen = (): boolean => !getCurrentConsentPolicy().defaultPolicy
  return {
    setConsentPolicy(policy, onSuccess, onError) {
      if (typeof policy !== 'object' || !policy) {
        const message = 'setConsentPolicy: no policy sent as parameter'
        console.error(message)
        onError?.(message)
        return
      }
      send(window, config, { ...getValidPolicy(policy), essential: true })
        .then(details => {
          announce(document, 'consentPolicyChanged', details)
          onSuccess?.(details)
        })
        .catch((reason: unknown) => onError?.(`Failed setting policy. details: ${reason}`))
        .catch((error: unknown) => console.error(error))
    },

    resetPolicy() {
      if (!isChosen()) return false
      forgetChoice(window, config.baseUrl)
      if (isChosen()) return false
      window.setTimeout(() => announce(document, 'consentPolicyChanged', getCurrentConsentPolicy()), 5)
      return true
    },
  }
}

async function send(
  window: Window,
  { baseUrl = '', isOwnHost }: ConsentPolicyManager['config'],
  policy: ConsentCategories,
): Promise<ConsentDetails> {
  const token = isOwnHost ? undefined : metaSiteToken(window)
  const response = await window.fetch(endpoint(isOwnHost ? '' : baseUrl), {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...(token && { authorization: token }) },
    // The service stores the address, so the query and fragment are cut off: they may contain secrets.
    body: JSON.stringify({ policy, location: window.location.href.replace(/[?#].*/, ''), ...(baseUrl && { baseUrl }) }),
    // The request must survive if the visitor leaves right after his choice.
    keepalive: true,
  })
  if (!response.ok) throw response.status
  const { consent } = (await response.json()) as ConsentAnswer
  const createdDate = consent.timestamp && { createdDate: new Date(consent.timestamp) }
  return { defaultPolicy: false, policy: { ...consent.policy }, ...createdDate }
}

const endpoint = (base: string): string => (!base || base.startsWith('http') ? base : `//${base}`) + ENDPOINT

/** The token that tells the service which site the choice belongs to. */
function metaSiteToken({ quvEmbedsAPI, rendererModel }: Window): string | undefined {
  const entry = rendererModel.clientSpecMap['-666']
  return entry?.type === 'metasite' ? quvEmbedsAPI?.getAppToken?.(entry.appDefinitionId) : undefined
}

/** Deletes the cookie. Its domain and path can't be read, so all possible ones are tried. */
function forgetChoice({ document, location }: Window, baseUrl = ''): void {
  const labels = location.hostname.split('.')
  const domains = ['', ...labels.slice(1).map((_, index) => `; domain=${labels.slice(index).join('.')}`)]
  for (const path of ['/', new URL(baseUrl || '/', location.href).pathname]) {
    for (const domain of domains)
      document.cookie = `${COOKIE}=; expires=${new Date(0).toUTCString()}${domain}; path=${path}`
  }
}

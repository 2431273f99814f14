// The second half of the consent manager, with which sites and visitors change the consent. It comes later in the page's
// head, so that what the page needs first doesn't wait for it.
import { COOKIE } from './consentPolicyManager'
import type { ConsentDetails, ConsentPolicyManager } from './globals'
import type { ConsentCategories } from './records'

const ENDPOINT = '/_api/cookie-consent-policy/v1/consent-policies'

interface ConsentAnswer {
  consent: { policy: ConsentCategories; timestamp?: string }
}

type Decisions = Record<string, boolean>

export function takeChoices(window: Window): void {
  const manager = window.consentPolicyManager!
  takeDefaults(window, manager)
  takeChoice(window, manager)
  announce(window, 'consentPolicyManagerReady', manager)
}

const announce = (target: EventTarget, type: string, detail: unknown): void =>
  void target.dispatchEvent(new CustomEvent(type, { bubbles: true, detail }))
const announceChange = ({ document }: Window, details: ConsentDetails): void =>
  announce(document, 'consentPolicyChanged', details)

/** Lets the site say what is allowed before the visitor has chosen. */
function takeDefaults(window: Window, manager: ConsentPolicyManager): void {
  const { config, getCurrentConsentPolicy } = manager
  /** The default that the page was written with. It holds again when `init` is called without one. */
  const first = config.consentPolicy
  /** Applies the categories of a wish that are true or false. Other values are ignored. */
  const decide = (policy: Decisions, wish: Decisions | undefined): ConsentCategories => {
    const decided = { ...policy }
    for (const name in first) if (typeof wish?.[name] === 'boolean') decided[name] = wish[name]
    return decided
  }
  let initRan = false

  manager.getValidPolicy = policy => decide(getCurrentConsentPolicy().policy, policy as Decisions)
  manager.shouldTriggerConsentPolicyChanged = ({ consentPolicy }) => {
    const { defaultPolicy, policy } = getCurrentConsentPolicy()
    return (
      Boolean(consentPolicy) && initRan && defaultPolicy && JSON.stringify(consentPolicy) !== JSON.stringify(policy)
    )
  }
  manager.init = options => {
    const { baseUrl = config.baseUrl, consentPolicy } =
      typeof options === 'string' ? { ...config, baseUrl: options } : options
    const next = consentPolicy ? decide(config.consentPolicy, consentPolicy) : first
    const isNews = manager.shouldTriggerConsentPolicyChanged({ consentPolicy: consentPolicy && next })
    Object.assign(config, { baseUrl: baseUrl?.replace(/\/$/, ''), consentPolicy: next })
    initRan = true
    // The event comes last, because its listeners may ask for the new header at once.
    if (isNews) announceChange(window, getCurrentConsentPolicy())
  }
}

function takeChoice(window: Window, manager: ConsentPolicyManager): void {
  const { config, getCurrentConsentPolicy } = manager
  const isChosen = (): boolean => !getCurrentConsentPolicy().defaultPolicy

  manager.setConsentPolicy = (policy, onSuccess, onError) => {
    if (typeof policy !== 'object' || !policy) {
      const message = 'setConsentPolicy: no policy sent as parameter'
      console.error(message)
      onError?.(message)
      return
    }
    send(window, config, { ...manager.getValidPolicy(policy), essential: true })
      .then(details => {
        announceChange(window, details)
        onSuccess?.(details)
      })
      .catch((reason: unknown) => onError?.(`Failed setting policy. details: ${reason}`))
      .catch((error: unknown) => console.error(error))
  }
  manager.resetPolicy = () => {
    if (!isChosen()) return false
    forgetChoice(window, config.baseUrl)
    if (isChosen()) return false
    window.setTimeout(() => announceChange(window, getCurrentConsentPolicy()), 5)
    return true
  }
}

async function send(
  window: Window,
  { baseUrl = '', isOwnHost }: ConsentPolicyManager['config'],
  policy: ConsentCategories,
): Promise<ConsentDetails> {
  const token = isOwnHost ? undefined : metaSiteToken(window)
  // Without a base, the page's own server answers. One without a protocol has that of the page.
  const base = isOwnHost ? '' : baseUrl.replace(/^(?!http)(?=.)/, '//')
  const response = await window.fetch(base + ENDPOINT, {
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

// How visitors choose: the half of the consent manager that changes something. It comes with the page's body, before which
// nobody can choose.
import { announce, COOKIE } from './consentPolicyManager'
import type { ConsentDetails, ConsentPolicyManager, PageWindow } from './globals'
import type { ConsentCategories } from './records'

const ENDPOINT = '/_api/cookie-consent-policy/v1/consent-policies'

interface ConsentAnswer {
  consent: { policy: ConsentCategories; timestamp?: string }
}

export function takeChoices(window: PageWindow): void {
  const manager = window.consentPolicyManager
  if (manager) Object.assign(manager, choicesFor(window, manager))
}

function choicesFor(
  window: PageWindow, { config, getCurrentConsentPolicy, getValidPolicy }: ConsentPolicyManager,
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
  window: PageWindow, { baseUrl, isOwnHost }: ConsentPolicyManager['config'], policy: ConsentCategories,
): Promise<ConsentDetails> {
  const token = isOwnHost ? undefined : metaSiteToken(window)
  const response = await window.fetch(endpoint(isOwnHost ? '' : baseUrl), {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...(token && { authorization: token }) },
    // The service keeps the place: what stands behind it may open an account.
    body: JSON.stringify({ policy, location: window.location.href.replace(/[?#].*/, ''), ...(baseUrl && { baseUrl }) }),
    // Visitors choose and leave.
    keepalive: true,
  })
  if (!response.ok) throw response.status
  const { consent } = (await response.json()) as ConsentAnswer
  const createdDate = consent.timestamp && { createdDate: new Date(consent.timestamp) }
  return { defaultPolicy: false, policy: { ...consent.policy }, ...createdDate }
}

const endpoint = (base: string): string => (!base || base.startsWith('http') ? base : `//${base}`) + ENDPOINT

/** Proves to the service for which site the choice is, where no cookie of its own can. */
function metaSiteToken({ quvEmbedsAPI, rendererModel }: PageWindow): string | undefined {
  const entry = rendererModel.clientSpecMap['-666']
  return entry?.type === 'metasite' ? quvEmbedsAPI?.getAppToken?.(entry.appDefinitionId) : undefined
}

/** A cookie does not tell for which domain and path it was set: every one that could hold it is cleared. */
function forgetChoice({ document, location }: PageWindow, baseUrl: string): void {
  const labels = location.hostname.split('.')
  const domains = ['', ...labels.slice(1).map((_, index) => `; domain=${labels.slice(index).join('.')}`)]
  for (const path of ['/', new URL(baseUrl || '/', location.href).pathname]) {
    for (const domain of domains) document.cookie = `${COOKIE}=; expires=${new Date(0).toUTCString()}${domain}; path=${path}`
  }
}

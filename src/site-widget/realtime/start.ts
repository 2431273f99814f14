// When the client of the real-time database is loaded: it is large, and most visitors have no news. So first a small
// request asks whether there is any.
import { isFilled, isRecord } from '../../helpers/records'
import type { ChatBus } from '../messages/bus'
import type { Http } from '../server/http'
import type { Phases } from '../start/phases'

interface Options {
  phases: Phases
  bus: ChatBus
  http: Http
  /** Loads the client's code. Later calls get the same code. */
  load(): Promise<unknown>
  /** The service that exchanges tokens. */
  identityUrl: string
  chatToken: string | undefined
  isLean: boolean
  onActionButton(act: () => void): void
}

const LATEST = 5000
const ATTEMPTS = 2

export function startRealtime(window: Window, options: Options): void {
  const { phases, bus, load, chatToken, isLean, onActionButton } = options
  let isLoading = false
  async function connect(): Promise<void> {
    isLoading = true
    // Without this code the visitor can write all the same. It is asked for again: see `client/connect.ts`.
    await load().catch(() => {})
    phases.reach('connectivity')
  }
  /** The chat is in sight, so the visitor may soon use it. */
  function begin(): void {
    window.removeEventListener('mouseover', begin)
    window.removeEventListener('focusin', begin)
    endExpand()
    clearTimeout(timer)
    void connect().then(() => phases.reach('interactivity'))
  }
  window.addEventListener('mouseover', begin)
  window.addEventListener('focusin', begin)
  const endExpand = bus.on('EXPAND_CHAT_WIDGET', begin)
  const timer = setTimeout(begin, LATEST)
  onActionButton(begin)

  if (isLean && chatToken)
    void lookForNews(options, chatToken, () => isLoading)
      .then(connect)
      .catch(() => {})
  else void connect()
}

/** Resolves when there is news, or after the last attempt. */
async function lookForNews({ http, identityUrl }: Options, token: string, isDone: () => boolean): Promise<void> {
  const address = await fetchRealtimeEventsUrl(http, identityUrl, token)
  for (let attempt = 1; !isDone(); attempt++) {
    const events = await http('GET', address).catch(() => true)
    if (attempt === ATTEMPTS || events === true || (isRecord(events) && isFilled(events))) return
    await new Promise(resolve => setTimeout(resolve, LATEST / ATTEMPTS))
  }
}

async function fetchRealtimeEventsUrl(http: Http, identityUrl: string, token: string): Promise<string> {
  const { options, authKey, eventsPath } = (await http('POST', '/_api/chat-web/v1/real-time-tokens', {
    body: { token },
  })) as { options: { apiKey: string; databaseURL: string }; authKey: string; eventsPath: string }
  const { idToken } = (await http('POST', `${identityUrl}/identitytoolkit/v3/relyingparty/verifyCustomToken`, {
    query: { key: options.apiKey },
    body: { token: authKey, returnSecureToken: true },
  })) as { idToken: string }
  return `${options.databaseURL}${eventsPath.slice(1)}.json?auth=${idToken}`
}

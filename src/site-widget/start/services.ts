// Makes what the parts of the chat share. The code of some comes with their first use.
import { rareSettings } from '../../helpers/rareSettings'
import type { Chat } from '../chat'
import type { ChatClient } from '../client/client'
import type { HostBridge } from '../host/bridge'
import { createFrameSize } from '../host/frameSize'
import { createBus } from '../messages/bus'
import type { RealtimeClient } from '../realtime/client'
import { watchErrors } from '../reports/errorWatch'
import { createOperations, type OperationsPage } from '../reports/operations'
import { createReport } from '../reports/report'
import { createChatServer } from '../server/chatServer'
import { createHttp } from '../server/http'
import type { ChatState } from '../store/state'
import { createAvailabilityWatch } from './availability'
import { once } from './once'
import type { ChatPage, LanguageSettings } from './page'
import { createPhases } from './phases'
import { untilDone } from './untilDone'

export type ChatWindow = Window & typeof globalThis & ChatPage & OperationsPage

export function createChat(
  window: ChatWindow,
  state: ChatState,
  { host, languages, translate }: { host: HostBridge; languages: LanguageSettings; translate: Chat['translate'] },
): Chat {
  const instance = host.getInstance()
  const http = createHttp(window, instance, languages)
  const server = createChatServer(http, instance, window.__CHAT_INIT_URL__)
  const bus = createBus()
  const phases = createPhases()
  const breadcrumb = watchErrors(window, {
    userId: host.getUid() || host.getAid(),
    widgetMode: state.widgetMode,
    viewMode: state.viewMode,
    deviceType: state.deviceType,
    locale: state.locale,
    isBranded: state.chatInitResult.isBranded ?? 'No Chat Init Result',
  })
  /** Where sign-ins are checked, if not at the usual service. */
  const identityUrl = window.__IDENTITY_URL__ || undefined
  const loadClient = once(async () => {
    const { openClient } = await untilDone(window, () => import('../client/open'), reportError)
    const renew = async () => (await server.init({ deviceType: state.deviceType, backend: 'CHAT' })).coreChatToken
    return openClient(window.parent, host.getCompId(), { http, bus, renew })
  })
  let tellClient!: (client: ChatClient) => void
  const signedIn = new Promise<ChatClient>(resolve => {
    tellClient = resolve
  })
  return {
    window,
    operations: createOperations(window),
    host,
    frame: createFrameSize(host.resizeWindow),
    bus,
    phases,
    http,
    identityUrl: identityUrl ?? rareSettings.identityService,
    server,
    files: { publicFiles: window.__PUBLIC_FILES_URL__ ?? '', privateFiles: window.__PRIVATE_FILES_URL__ ?? '' },
    availability: createAvailabilityWatch(),
    languages,
    translate,
    firstWords: { text: '', isSent: false },
    breadcrumb,
    report: createReport(
      once(async () => {
        const { createBiLogger } = await import('../reports/bi')
        const { socialChatEnabled: isSocial, businessChatEnabled: isBusiness } = state
        return createBiLogger(window, host, { isSocial, isBusiness })
      }),
    ),
    realtime: once(async (): Promise<RealtimeClient> => {
      const [{ createRealtimeClient }, { openDatabase, SERVER_TIME }] = await Promise.all([
        import('../realtime/client'),
        import('../realtime/database'),
      ])
      return createRealtimeClient({ open: openDatabase, serverTime: SERVER_TIME, identityUrl, breadcrumb })
    }),
    client: () => signedIn,
    storage: async () => (await loadClient()).storage,
    async signIn(who) {
      const { client } = await loadClient()
      client.init(who)
      tellClient(client)
    },
  }
}

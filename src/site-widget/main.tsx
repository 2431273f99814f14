// The chat: a program of its own, in a frame at the corner of the site. This is its start.
import { render } from 'preact'
import { settings } from '../helpers/settings'
import type { Chat } from './chat'
import type { ChatClient } from './client/client'
import { createHostBridge } from './host/bridge'
import { createFrameSize, wantedSize } from './host/frameSize'
import { createBus } from './messages/bus'
import type { RealtimeClient } from './realtime/client'
import { startRealtime } from './realtime/start'
import { watchErrors } from './reports/errorWatch'
import { createOperations, type OperationsPage } from './reports/operations'
import { createReport } from './reports/report'
import { createChatServer } from './server/chatServer'
import { createHttp } from './server/http'
import { createAvailabilityWatch } from './start/availability'
import { followHostSettings } from './start/hostSettings'
import { initChatApp } from './start/init'
import { once } from './start/once'
import { type ChatPage, readLanguageSettings, readSiteJson } from './start/page'
import { createPhases } from './start/phases'
import { respond } from './start/responses'
import { readStart } from './start/state'
import { hasExperiment, isMobile, shouldShowChat } from './store/selectors'
import { actions, type ChatState } from './store/state'
import { createChatStore } from './store/store'
import { loadTexts } from './texts/texts'
import { ChatWidgetRoot } from './view/ChatWidgetRoot'
import { ChatContext } from './view/context'

export async function start(window: Window & typeof globalThis & ChatPage & OperationsPage): Promise<void> {
  const operations = createOperations(window)
  const host = createHostBridge(window)
  const languages = readLanguageSettings(window.location.search, window.__SITE_LANGUAGE__)
  const translate = await loadTexts(languages.lang)
  const siteStyle = readSiteJson(window, settings.chatApplication)
  const state = readStart(window, host, languages, siteStyle, translate)

  const instance = host.getInstance()
  const http = createHttp(window, instance, languages)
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
  const identityUrl = window.__IDENTITY_URL__ || undefined
  const chat: Chat = {
    window,
    operations,
    host,
    frame: createFrameSize(host.resizeWindow),
    bus,
    phases,
    http,
    server: createChatServer(http, instance, window.__CHAT_INIT_URL__),
    files: { publicFiles: window.__PUBLIC_FILES_URL__ ?? '', privateFiles: window.__PRIVATE_FILES_URL__ ?? '' },
    availability: createAvailabilityWatch(),
    languages,
    translate,
    breadcrumb,
    report: createReport(
      once(async () => {
        const { createBiLogger } = await import('./reports/bi')
        const { socialChatEnabled: isSocial, businessChatEnabled: isBusiness } = state
        return createBiLogger(window, host, { isSocial, isBusiness })
      }),
    ),
    realtime: once(async (): Promise<RealtimeClient> => {
      const [{ createRealtimeClient }, { openDatabase, SERVER_TIME }] = await Promise.all([
        import('./realtime/client'),
        import('./realtime/database'),
      ])
      return createRealtimeClient({ open: openDatabase, serverTime: SERVER_TIME, identityUrl, breadcrumb })
    }),
    client: once(async (): Promise<ChatClient> => {
      const { createChatClient } = await import('./client/client')
      return createChatClient({ http, bus, storage: frameStorage(window) })
    }),
  }
  operations.appLoadingPhaseStart('Bootstrap')
  const store = createChatStore(state, chat)
  followSize(chat, store)
  respond(chat, store)

  operations.appLoadingPhaseStart('Paint')
  const root = window.document.getElementById('root')!
  window.document.documentElement.lang = languages.lang
  render(
    <ChatContext.Provider value={{ chat, store }}>
      <ChatWidgetRoot />
    </ChatContext.Provider>,
    root,
  )
  reportDisplay(chat, store.getState())
  store.dispatch(initChatApp()).catch(reportError)
  // The design's pattern is worked out by its effect.
  store.dispatch(actions.updateDesign(state.editorSettingsDesign))
  followHostSettings(chat, store).catch(reportError)
  if (state.widgetMode !== 'site') {
    phases.reach('connectivity')
    void host.onReady().then(() => phases.reach('interactivity'), reportError)
  } else
    startRealtime(window, {
      phases,
      bus,
      http,
      load: chat.realtime,
      identityUrl: identityUrl ?? 'https://www.googleapis.com',
      chatToken: state.chatInitResult.coreChatToken,
      isLean: hasExperiment(state, 'specs.chat.LeanWidget'),
      onActionButton: host.onActionButton,
    })
  host.reportApplicationLoaded()
  operations.appLoaded()
}

function reportDisplay({ window, report }: Chat, state: ChatState): void {
  if (!shouldShowChat(state)) return
  report('CHAT_DISPLAYED', {
    platform: isMobile(state) ? 'QAB' : 'desktop',
    load_time: Date.now() - (window.startLoadTime ?? Date.now()),
    is_full_render: window.location.href.includes('fullRender'),
    layoutName: state.editorSettingsLayout.collapsedAsRounded ? 'collapsedAsRounded' : 'selectedRadiusOption',
  })
}

/** Storage may be forbidden in frames. */
function frameStorage(window: Window): Storage | undefined {
  try {
    return window.localStorage
  } catch {
    return undefined
  }
}

/** The frame is always as large as what it shows. */
function followSize({ frame }: Chat, store: ReturnType<typeof createChatStore>): void {
  let before = store.getState()
  void frame.fit(before)
  store.subscribe(() => {
    const state = store.getState()
    const closes = before.widgetExpanded && !state.widgetExpanded
    const isOther = JSON.stringify(wantedSize(state)) !== JSON.stringify(wantedSize(before))
    before = state
    if (isOther) void frame.fit(state, closes ? 'afterClosing' : undefined)
  })
}

void start(window as Window & typeof globalThis & ChatPage).catch(reportError)

// The chat: a program of its own, in a frame at the corner of the site. This is its start.
import { render } from 'preact'
import { settings } from '../helpers/settings'
import type { Chat } from './chat'
import { createHostBridge } from './host/bridge'
import { followSize } from './host/frameSize'
import { startRealtime } from './realtime/start'
import { followHostSettings } from './start/hostSettings'
import { initChatApp } from './start/init'
import { readLanguageSettings, readSiteJson } from './start/page'
import { respond } from './start/responses'
import { type ChatWindow, createChat } from './start/services'
import { readStart } from './start/state'
import { hasExperiment, isForShow, isMobile, shouldShowChat } from './store/selectors'
import { actions, type ChatState } from './store/state'
import { createChatStore } from './store/store'
import { languageOf } from './texts/languages'
import { loadTexts } from './texts/texts'
import { ChatWidgetRoot } from './view/ChatWidgetRoot'
import { ChatContext } from './view/context'

async function start(window: ChatWindow): Promise<void> {
  const host = createHostBridge(window)
  const languages = readLanguageSettings(window.location.search, window.__SITE_LANGUAGE__)
  const language = languageOf(languages.lang)
  // Nothing is drawn before the texts are there: the first state and the chat's services are both
  // made with `translate`.
  const translate = await loadTexts(language)
  const siteStyle = readSiteJson(window, settings.chatApplication)
  const state = readStart(window, host, languages, siteStyle, translate)

  const chat = createChat(window, state, { host, languages, translate })
  const { operations } = chat
  operations.appLoadingPhaseStart('Bootstrap')
  const store = createChatStore(state, chat)
  // Asks for the first size before anything is rendered, and subscribes before the first dispatch
  // below, so no change of state escapes it.
  followSize(chat, store)
  respond(chat, store)

  operations.appLoadingPhaseStart('Paint')
  const root = window.document.getElementById('root')!
  window.document.documentElement.lang = language
  render(
    <ChatContext.Provider value={{ chat, store }}>
      <ChatWidgetRoot />
    </ChatContext.Provider>,
    root,
  )
  reportDisplay(chat, store.getState())
  // Not awaited. If it fails, the error is reported and the rest of the start goes on, down to
  // `appLoaded`.
  store.dispatch(initChatApp()).catch(reportError)
  // The design's pattern is worked out by its effect.
  store.dispatch(actions.updateDesign(state.editorSettingsDesign))
  followHostSettings(chat, store).catch(reportError)
  connectLater(chat, state)
  host.reportApplicationLoaded()
  operations.appLoaded()
}

/** The page comes first. In the editor there is no visitor to wait for, and in a template no connection. */
function connectLater({ window, host, phases, bus, http, realtime, identityUrl }: Chat, state: ChatState): void {
  // Only a real visit starts the realtime part, which is given `phases`. Elsewhere the phases are
  // reached by hand below.
  if (state.widgetMode === 'site' && !isForShow(state)) {
    const isLean = hasExperiment(state, 'specs.chat.LeanWidget')
    const chatToken = state.chatInitResult.coreChatToken
    const { onActionButton } = host
    startRealtime(window, { phases, bus, http, load: realtime, identityUrl, chatToken, isLean, onActionButton })
    return
  }
  const begin = (): void => phases.reach('interactivity')
  // `reportDisplay` waits for this phase before it sends its report, so it must be reached here
  // too, although nothing connects.
  phases.reach('connectivity')
  window.requestIdleCallback?.(begin)
  // An idle moment or the host's answer, whichever comes first, begins the phase; a refusal counts
  // like an answer. `begin` can therefore run twice. The idle callback is optional because not
  // every browser has it.
  host.onReady().then(begin, begin)
}

function reportDisplay({ window, report, phases }: Chat, state: ChatState): void {
  if (!shouldShowChat(state)) return
  // Gathered before the wait for `connectivity`, so the load time ends with the rendering and
  // leaves out the connecting. Started at 1000 and rendered at 3500, it is 2500. Without a start
  // time it is about 0.
  const fields = {
    platform: isMobile(state) ? 'QAB' : 'desktop',
    load_time: Date.now() - (window.startLoadTime ?? Date.now()),
    is_full_render: window.location.href.includes('fullRender'),
    layoutName: state.editorSettingsLayout.collapsedAsRounded ? 'collapsedAsRounded' : 'selectedRadiusOption',
  }
  void phases.reached('connectivity').then(() => report('CHAT_DISPLAYED', fields))
}

// `start` is async, so even an error thrown in its first lines arrives here as a rejection, and
// the browser's `reportError` passes it on as an uncaught one.
void start(window as ChatWindow).catch(reportError)

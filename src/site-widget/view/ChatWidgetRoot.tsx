// Everything that the chat shows. The card and the conversation come when they are first needed.
import { useEffect, useState } from 'preact/hooks'
import { isComposing } from '../../helpers/visitor/composing'
import { followReleases } from '../start/releases'
import { isInLeftCorner, selectPrimaryColor, selectTextColor } from '../store/selectors'
import { directionOf, languageOf } from '../texts/languages'
import { ChatFrame } from './ChatFrame'
import { useChat, useSelected } from './context'
import { FirstWords } from './FirstWords'
import { useLater } from './useLater'

/**
 * Draws the whole chat and decides when its larger parts are loaded. Once connectivity is reached
 * the message card is fetched; once interactivity is reached, or as soon as the chat is open, the
 * conversation is. Until the conversation reports that it is ready, an open chat shows a plain
 * field for the first words. Nothing is drawn before both colours are known and, outside the site
 * mode, before the SDK is initialised.
 */
export function ChatWidgetRoot() {
  const { chat, store } = useChat()
  const [isConnected, setConnected] = useState(false)
  const [isInteractive, setInteractive] = useState(false)
  const [isEmpty, setEmpty] = useState(false)
  const [isRoomThere, setRoomThere] = useState(false)
  const language = useSelected(state => languageOf(state.locale))
  const corner = useSelected(state => (isInLeftCorner(state) ? 'left' : 'right'))
  useEffect(() => {
    chat.breadcrumb('MountedWidget', 'BusinessOnly')
    followReleases(chat, store)
    void chat.phases.reached('connectivity').then(() => setConnected(true))
    void chat.phases.reached('interactivity').then(() => setInteractive(true))
  }, [chat])
  const isExpanded = useSelected(state => state.widgetExpanded)
  // Without colours, nobody could read anything. They may still come from the page around.
  const isReady = useSelected(
    state =>
      Boolean(selectPrimaryColor(state) && selectTextColor(state)) &&
      (state.widgetMode === 'site' || state.isChatSdkInit),
  )
  const card = useLater(isConnected, () => import('./NewMessagePopup'))
  const loadRoom = async () => {
    chat.operations.interactionStarted('loading-interactivity-chunk')
    const found = await import('../room/ChatRoomScreen')
    chat.operations.interactionEnded('loading-interactivity-chunk')
    return found
  }
  // Opening the chat early doesn't wait for the phase. useLater asks only once, so reaching
  // interactivity afterwards starts no second load.
  const room = useLater(isInteractive || isExpanded, loadRoom)
  // Waits for connectivity before asking for the realtime client, so a click made too early still
  // counts later. The empty handler swallows a failure of either step.
  const goOnline = (): void =>
    void chat.phases
      .reached('connectivity')
      .then(chat.realtime)
      .then(
        client => client.goOnlineIfOffline(),
        () => {},
      )
  // Must stay below all the hooks, as leaving earlier would change their number between two draws.
  // The effects and loads above run even while nothing is drawn.
  if (!isReady) return null
  return (
    // Each click and each letter is a sign that the visitor is still there.
    <div
      dir={directionOf(language)}
      lang={language}
      data-corner={corner}
      onClick={goOnline}
      onInput={goOnline}
      onKeyDown={event => event.key === 'Escape' && !isComposing(event) && isExpanded && chat.bus.collapse()}
    >
      {card && <card.NewMessagePopup />}
      <ChatFrame isEmpty={isEmpty}>
        {room && <room.ChatRoomScreen onEmpty={setEmpty} onReady={() => setRoomThere(true)} />}
        {isExpanded && !isRoomThere && <FirstWords />}
      </ChatFrame>
    </div>
  )
}

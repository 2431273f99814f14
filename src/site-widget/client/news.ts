// Messages that the visitor hasn't seen yet: a card tells of them, or the number beside the button.
import type { Chat, ChatStore } from '../chat'
import type { ChatMessage } from '../messages/message'
import { forgetNews } from '../store/expansion'
import { hasExperiment, selectRoomId, showsCards } from '../store/selectors'
import { actions } from '../store/state'

/** After so many milliseconds, the card goes by itself. */
const CLOSES = 5000

export function followNews(chat: Chat, { dispatch, getState }: Pick<ChatStore, 'dispatch' | 'getState'>): void {
  let timer: ReturnType<typeof setTimeout> | undefined

  /** The visitor sees it, or it is told already. */
  const isOld = ({ id, chatroomId }: ChatMessage): boolean => {
    const { widgetExpanded, news } = getState()
    return (
      (widgetExpanded && selectRoomId(getState()) === chatroomId) || news.messages.some(message => message.id === id)
    )
  }
  async function tell(message: ChatMessage): Promise<void> {
    if (isOld(message)) return
    const isCardShown = showsCards(getState())
    const client = await chat.client()
    // The owner's card has the chat's own title.
    const isOther = message.chatroomId !== getState().businessChatRoomId
    const room = isCardShown && isOther ? await client.getChatroom(message).catch(() => undefined) : undefined
    // The visitor may have opened the chat meanwhile, and the same message may have come twice.
    if (isOld(message)) return
    const { news, unreadCount } = getState()
    dispatch(actions.updateNews({ messages: [...news.messages, message], room }))
    // While the card is open, it says enough by itself.
    if (unreadCount || !isCardShown) dispatch(actions.updateUnreadCount(unreadCount + 1))
    if (!isCardShown) return
    dispatch(actions.updateIsNotificationShown(true))
    clearTimeout(timer)
    if (!hasExperiment(getState(), 'specs.chat.NotificationStayOpen'))
      timer = setTimeout(() => dispatch(hideCard()), CLOSES)
  }
  chat.bus.on('crm.events.newRealtimeMessage', message => void tell(message).catch(reportError))
  // Read in another window. What came since is still news.
  chat.bus.on('crm.events.messagesRead', ({ sequence }) => {
    const isLater = getState().news.messages.some(message => message.sequence > sequence)
    if (!isLater) dispatch(forgetNews())
  })
}

/** The card goes. How many messages are unread stays known. */
export const hideCard = () => (dispatch: ChatStore['dispatch'], getState: ChatStore['getState']) => {
  const { news, unreadCount } = getState()
  if (!unreadCount) dispatch(actions.updateUnreadCount(news.messages.length))
  dispatch(actions.updateIsNotificationShown(false))
}

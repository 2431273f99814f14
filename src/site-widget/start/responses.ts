// How the chat responds: to the visitor who opens and closes it, to messages, and to the site's pages.
import { isRecord } from '../../helpers/records'
import type { Chat, ChatStore } from '../chat'
import { fromText } from '../messages/message'
import { collapseChat, expandChat, firstExpand } from '../store/expansion'
import {
  isAway,
  isMobile,
  isNotificationOnNewMessage,
  isResponsiveMobile,
  selectHeaderTexts,
  selectPrimaryColor,
  shouldShowChat,
} from '../store/selectors'
import { actions } from '../store/state'
import type { RequestName } from './requests'

/** What others on the site can ask of the chat: see `requests.ts`, which comes with the first request. */
const requests: Readonly<Record<RequestName, 'early' | 'now'>> = {
  // Who asks for it before the chat is there gets it too.
  expandWidget: 'early',
  collapseWidget: 'now',
  getChatState: 'now',
  getChatSettings: 'now',
  sendMessage: 'now',
  focusChannel: 'now',
  getChannel: 'now',
  startChannel: 'now',
  startPrivateChat: 'now',
}

/** The site's analytics services hear of these too. */
const analyticsEvent = (name: string) => ({
  event: name,
  eventAction: name,
  eventCategory: 'Engagement',
  eventLabel: 'Chat',
})
const PAGE_VISIBILITY = 'page-visibility'

export function respond(chat: Chat, store: ChatStore): void {
  const { bus, host, phases, report } = chat
  const { dispatch, getState } = store

  const hasOwnButton = (): boolean => isMobile(getState()) && !isResponsiveMobile(getState())
  const setButton = (visible: boolean, notifications: boolean): void =>
    host.setActionButton({ visible, notifications, color: selectPrimaryColor(getState()) })

  bus.on('EXPAND_CHAT_WIDGET', async ({ direction = 'uou', referrer = 'widget' }) => {
    host.trackEvent('CustomEvent', analyticsEvent('Chat - Opened'))
    report('EXPAND_CHAT', { widget_sub_type: getState().host, direction, triggerBy: referrer, chatRoomType: '' })
    if (hasOwnButton()) host.showFullScreen(true)
    await dispatch(expandChat())
    host.publish('expanded', {})
    dispatch(firstExpand())
    await sendAwayMessage()
  })
  bus.on('COLLAPSE_CHAT_WIDGET', ({ referrer }) => {
    if (referrer !== PAGE_VISIBILITY) host.trackEvent('CustomEvent', analyticsEvent('Chat - Closed'))
    if (hasOwnButton()) {
      host.showFullScreen(false)
      setButton(getState().chatOnPage, false)
    }
    dispatch(collapseChat())
    host.publish('collapsed', {})
  })
  host.onActionButton(() => bus.expand())
  for (const [name, when] of Object.entries(requests)) {
    host.subscribe(name, when === 'early', ({ data }) => {
      const request = isRecord(data) ? data : {}
      void import('./requests')
        .then(({ answerRequest }) => answerRequest(name as RequestName, request, chat, store))
        .catch(reportError)
    })
  }

  let wasAwayMessageSent = false
  /** Who is known gets an answer even when nobody is there. Others find a form. */
  async function sendAwayMessage(): Promise<void> {
    if (wasAwayMessageSent) return
    wasAwayMessageSent = true
    const state = getState()
    if (!isAway(state) || state.hasMessages || !state.isLcfMandatory.isContact || state.disableAutoMessages) return
    const text = selectHeaderTexts(state).offlineChatMessage
    const message = fromText({ text, chatroomId: state.businessChatRoomId, userId: 'business' })
    const client = await chat.client()
    client.addMessage(message)
  }

  bus.on('crm.events.newRealtimeMessage', message => {
    phases.reach('interactivity')
    dispatch(actions.updateHasMessages(true))
    // Who has messages sees the chat on every page.
    dispatch(actions.updateVisibilitySettings({ publicVisibility: true }))
    dispatch(actions.setChatOnPage(true))
    host.publish('newMessage', message)
    report('REALTIME_ACTIVITY', { shard_id: getState().shardId })
    const state = getState()
    if (hasOwnButton()) setButton(true, true)
    else if (!state.widgetExpanded && !isMobile(state) && !isNotificationOnNewMessage(state))
      bus.expand({ direction: 'user', referrer: 'widget' })
  })
  bus.on('crm.events.messageSent', message => {
    dispatch(actions.updateHasMessages(true))
    host.publish('messageSent', message)
    report('SEND_MESSAGE', { chatRoomType: '', widget_sub_type: getState().host })
  })
  bus.on('ExternalHost', event => {
    if (event.subType === 'VisitorMerge')
      void import('../client/connect').then(({ mergeVisitor }) => dispatch(mergeVisitor(event))).catch(reportError)
  })

  /** The owner can choose on which pages the chat is. */
  function followPage(pageId: string | undefined | void): void {
    const { hasMessages, editorSettingsBehaviour, chatOnPage } = getState()
    if (hasMessages || !pageId) return
    const { pagesWithChat = ['*'] } = editorSettingsBehaviour
    const belongs = pagesWithChat.includes('*') || pagesWithChat.includes(pageId)
    if (belongs === chatOnPage) return
    dispatch(actions.setChatOnPage(belongs))
    bus.collapse({ referrer: PAGE_VISIBILITY })
  }
  if (getState().visibilitySettings.publicVisibility) {
    host.onPageNavigation(({ toPage }) => followPage(toPage))
    if (!getState().editorSettingsBehaviour.pagesWithChat?.includes('*'))
      host.getCurrentPageId().then(followPage, () => {})
  }

  host.isResponsive().then(
    isResponsive => {
      dispatch(actions.updateIsResponsive(isResponsive))
      if (hasOwnButton() && shouldShowChat(getState())) setButton(true, false)
    },
    () => {},
  )
}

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
import { actions, type ChatState } from '../store/state'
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
  const button = createActionButton(chat, store)
  openAndClose(chat, store, button)
  followMessages(chat, store, button)
  followPages(chat, store)
  answerOthers(chat, store)
}

type ActionButton = ReturnType<typeof createActionButton>
/** On most phones, the chat has a place in the site's bar of quick actions, and covers the whole window when it's open. */
function createActionButton({ host }: Chat, { dispatch, getState }: ChatStore) {
  const isUsed = (): boolean => isMobile(getState()) && !isResponsiveMobile(getState())
  const show = (visible: boolean, notifications: boolean): void => {
    if (isUsed()) host.setActionButton({ visible, notifications, color: selectPrimaryColor(getState()) })
  }
  host.isResponsive().then(
    isResponsive => {
      dispatch(actions.updateIsResponsive(isResponsive))
      if (shouldShowChat(getState())) show(true, false)
    },
    () => {},
  )
  return { isUsed, show }
}

function openAndClose(chat: Chat, { dispatch, getState }: ChatStore, button: ActionButton): void {
  const { bus, host, report } = chat
  let wasOpened = false
  bus.on('EXPAND_CHAT_WIDGET', async ({ direction = 'uou', referrer = 'widget' }) => {
    host.trackEvent('CustomEvent', analyticsEvent('Chat - Opened'))
    report('EXPAND_CHAT', { widget_sub_type: getState().host, direction, triggerBy: referrer, chatRoomType: '' })
    if (button.isUsed()) host.showFullScreen(true)
    await dispatch(expandChat())
    host.publish('expanded', {})
    dispatch(firstExpand())
    if (wasOpened) return
    wasOpened = true
    await sendAwayMessage(chat, getState())
  })
  bus.on('COLLAPSE_CHAT_WIDGET', ({ referrer }) => {
    if (referrer !== PAGE_VISIBILITY) host.trackEvent('CustomEvent', analyticsEvent('Chat - Closed'))
    if (button.isUsed()) host.showFullScreen(false)
    button.show(getState().chatOnPage, false)
    dispatch(collapseChat())
    host.publish('collapsed', {})
  })
  host.onActionButton(() => bus.expand())
}

/** Who is known gets an answer even when nobody is there. Others find a form. */
async function sendAwayMessage({ client }: Chat, state: ChatState): Promise<void> {
  if (!isAway(state) || state.hasMessages || !state.isLcfMandatory.isContact || state.disableAutoMessages) return
  const text = selectHeaderTexts(state).offlineChatMessage
  const message = fromText({ text, chatroomId: state.businessChatRoomId, userId: 'business' })
  const { addMessage } = await client()
  addMessage(message)
}

function followMessages({ bus, host, phases, report }: Chat, store: ChatStore, button: ActionButton): void {
  const { dispatch, getState } = store
  bus.on('crm.events.newRealtimeMessage', message => {
    phases.reach('interactivity')
    dispatch(actions.updateHasMessages(true))
    // Who has messages sees the chat on every page.
    dispatch(actions.updateVisibilitySettings({ publicVisibility: true }))
    dispatch(actions.setChatOnPage(true))
    host.publish('newMessage', message)
    const state = getState()
    report('REALTIME_ACTIVITY', { shard_id: state.shardId })
    button.show(true, !state.widgetExpanded)
    if (!state.widgetExpanded && !isMobile(state) && !isNotificationOnNewMessage(state))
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
}

/** The owner can choose on which pages the chat is. */
function followPages({ bus, host }: Chat, { dispatch, getState }: ChatStore): void {
  const { visibilitySettings, editorSettingsBehaviour } = getState()
  if (!visibilitySettings.publicVisibility) return
  const follow = (pageId: string | undefined | void): void => {
    const { hasMessages, editorSettingsBehaviour, chatOnPage } = getState()
    if (hasMessages || !pageId) return
    const { pagesWithChat = ['*'] } = editorSettingsBehaviour
    const belongs = pagesWithChat.includes('*') || pagesWithChat.includes(pageId)
    if (belongs === chatOnPage) return
    dispatch(actions.setChatOnPage(belongs))
    bus.collapse({ referrer: PAGE_VISIBILITY })
  }
  host.onPageNavigation(({ toPage }) => follow(toPage))
  if (!editorSettingsBehaviour.pagesWithChat?.includes('*')) host.getCurrentPageId().then(follow, () => {})
}

function answerOthers(chat: Chat, store: ChatStore): void {
  for (const [name, when] of Object.entries(requests)) {
    chat.host.subscribe(name, when === 'early', ({ data }) => {
      const request = isRecord(data) ? data : {}
      void import('./requests')
        .then(({ answerRequest }) => answerRequest(name as RequestName, request, chat, store))
        .catch(reportError)
    })
  }
}

// How the chat responds: to the visitor who opens and closes it, to messages, and to the site's pages.
import { isRecord } from '../../helpers/records'
import type { Chat, ChatStore } from '../chat'
import { collapseChat, expandChat, firstExpand } from '../store/expansion'
import {
  isMobile,
  isNotificationOnNewMessage,
  isQuickAction,
  selectPrimaryColor,
  shouldShowChat,
} from '../store/selectors'
import { actions } from '../store/state'
import type { RequestName } from './requests'
import { untilDone } from './untilDone'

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
  showActionButton(chat, store)
  openAndClose(chat, store)
  followMessages(chat, store)
  followPages(chat, store)
  answerOthers(chat, store)
}

/** The chat's place in the bar of quick actions follows the state, as soon as the page has said whether it has one. */
function showActionButton({ bus, host, window }: Chat, { dispatch, getState, subscribe }: ChatStore): void {
  let last = ''
  const show = (): void => {
    const state = getState()
    if (!isQuickAction(state)) return
    const notifications = state.unreadCount > 0 && !state.widgetExpanded
    const button = { visible: shouldShowChat(state), notifications, color: selectPrimaryColor(state) }
    if (JSON.stringify(button) === last) return
    last = JSON.stringify(button)
    host.setActionButton(button)
  }
  // Without an answer, phones would have no way to the chat.
  void untilDone(window, host.isResponsive).then(isResponsive => {
    dispatch(actions.updateIsResponsive(isResponsive))
    show()
    subscribe(show)
  })
  host.onActionButton(() => bus.expand())
}

function openAndClose(chat: Chat, { dispatch, getState }: ChatStore): void {
  const { bus, host, report } = chat
  let wasOpened = false
  let isOpening = false
  bus.on('EXPAND_CHAT_WIDGET', async ({ direction = 'uou', referrer = 'widget' }) => {
    // Several answers may ask for it while its frame still grows.
    if (isOpening) return
    isOpening = true
    host.trackEvent('CustomEvent', analyticsEvent('Chat - Opened'))
    report('EXPAND_CHAT', { widget_sub_type: getState().host, direction, triggerBy: referrer, chatRoomType: '' })
    await dispatch(expandChat()).finally(() => {
      isOpening = false
    })
    host.publish('expanded', {})
    host.keepOpen(true)
    dispatch(firstExpand())
    if (!wasOpened)
      void import('../client/connect').then(({ sendAwayMessage }) => dispatch(sendAwayMessage())).catch(() => {})
    wasOpened = true
  })
  bus.on('COLLAPSE_CHAT_WIDGET', ({ referrer }) => {
    if (referrer !== PAGE_VISIBILITY) host.trackEvent('CustomEvent', analyticsEvent('Chat - Closed'))
    dispatch(collapseChat())
    host.publish('collapsed', {})
    host.keepOpen(false)
  })
  const stayOpen = (wasOpen: boolean): void => {
    // On phones, it would cover the page to which the log-in has led.
    if (wasOpen && !isMobile(getState()) && shouldShowChat(getState())) void dispatch(expandChat())
  }
  host.wasOpen().then(stayOpen, () => {})
}

function followMessages({ bus, host, phases, report }: Chat, { dispatch, getState }: ChatStore): void {
  bus.on('crm.events.newRealtimeMessage', message => {
    phases.reach('interactivity')
    dispatch(actions.updateHasMessages(true))
    // Whoever gets an answer must be able to read it.
    dispatch(actions.updateVisibilitySettings({ publicVisibility: true }))
    host.publish('newMessage', message)
    const state = getState()
    report('REALTIME_ACTIVITY', { shard_id: state.shardId })
    if (!state.widgetExpanded && !isMobile(state) && !isNotificationOnNewMessage(state))
      bus.expand({ direction: 'user', referrer: 'widget' })
  })
  bus.on('crm.events.messageSent', message => {
    dispatch(actions.updateHasMessages(true))
    // The site's code finds the text here, whatever the message consists of.
    host.publish('messageSent', { ...message, text: message.data[0]?.data.text })
    report('SEND_MESSAGE', { chatRoomType: '', widget_sub_type: getState().host })
  })
  bus.on('ExternalHost', event => {
    if (event.subType === 'VisitorMerge')
      void import('../client/connect').then(({ mergeVisitor }) => dispatch(mergeVisitor(event))).catch(reportError)
  })
}

/** The owner can choose on which pages the chat is. On phones, it makes way for the next page. */
function followPages({ bus, host }: Chat, { dispatch, getState }: ChatStore): void {
  const { visibilitySettings, editorSettingsBehaviour } = getState()
  const isPublic = visibilitySettings.publicVisibility
  const follow = (pageId: string | undefined | void): void => {
    const { hasMessages, editorSettingsBehaviour, chatOnPage } = getState()
    if (!pageId) return
    const { pagesWithChat = ['*'] } = editorSettingsBehaviour
    const belongs = pagesWithChat.includes('*') || pagesWithChat.includes(pageId)
    if (belongs === chatOnPage) return
    dispatch(actions.setChatOnPage(belongs))
    if (!hasMessages) bus.collapse({ referrer: PAGE_VISIBILITY })
  }
  host.onPageNavigation(({ toPage }) => {
    // There it covers the window. Who goes back would see nothing happen.
    if (isMobile(getState()) && getState().widgetExpanded) bus.collapse({ referrer: PAGE_VISIBILITY })
    if (isPublic) follow(toPage)
  })
  if (isPublic && !editorSettingsBehaviour.pagesWithChat?.includes('*')) host.getCurrentPageId().then(follow, () => {})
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

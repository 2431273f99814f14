// What follows as soon as the connection can stand: the conversations, the visitor's presence, and the count of visits.
import type { Chat, ChatStore, ChatThunk } from '../chat'
import { createVisitCount } from '../host/visitCount'
import type { ServerEvent } from '../messages/bus'
import { fromText } from '../messages/message'
import { playSounds } from '../sounds/sounds'
import { initChatApp } from '../start/init'
import type { ChatInitResult } from '../start/page'
import { untilDone } from '../start/untilDone'
import { hasExperiment, isAway, selectHeaderTexts } from '../store/selectors'
import { actions } from '../store/state'
import { followNews } from './news'

/** Tries until it succeeds. Visitors may open a page where they have no line. */
export const connect =
  (start: ChatInitResult, isAgain: boolean): ChatThunk<Promise<void>> =>
  async (dispatch, getState, chat) => {
    if (!isAgain) {
      await dispatch(actions.initChatSdk(start))
      followNews(chat, { dispatch, getState })
      playSounds(chat.bus, () => !document.hidden && getState().widgetExpanded)
      followWindow(chat, dispatch)
    }
    // From now on he can write.
    dispatch(actions.updateIsChatSdkInit(true))
    untilDone(chat.window, () => dispatch(resume(start))).catch(reportError)
    let current = start
    await untilDone(chat.window, async () => {
      // A merge has begun a connection of its own.
      if (getState().coreChatToken !== start.coreChatToken) return
      try {
        await dispatch(openConnection(current, isAgain))
      } catch (error) {
        chat.breadcrumb('realtime', `No connection: ${error}`)
        // Meanwhile, each try brings what has arrived.
        dispatch(resume(start)).catch(() => {})
        // The key of an old page may have run out.
        const query = { deviceType: getState().deviceType, backend: 'CHAT', correlationId: start.correlationId }
        current = await chat.server.init(query).catch(() => current)
        throw error
      }
    })
  }

/** A conversation that leads nowhere. */
export const showEmptyRoom = (): ChatThunk<Promise<void>> => async (dispatch, _, chat) => {
  await chat.signIn({ chatToken: '', userId: '' })
  const { chatroomId, change } = (await chat.client()).conversation('template')
  change({ isLoaded: true })
  dispatch(actions.updateBusinessChatRoomId(chatroomId))
  dispatch(actions.updateIsChatSdkInit(true))
}

/** Goes on with the conversation from earlier pages, and tells of messages that came while the visitor was away. */
const resume =
  ({ derivedChatroomId }: ChatInitResult): ChatThunk<Promise<void>> =>
  async (dispatch, getState, chat) => {
    const client = await chat.client()
    const { room, missed } = await client.resume(derivedChatroomId)
    if (room.lastMessage) dispatch(actions.updateHasMessages(true))
    const { widgetExpanded, unreadCount, news } = getState()
    // Messages that are told of are counted then: see `news.ts`.
    const earlier = room.unreadCount - missed.length - news.messages.length
    if (earlier > 0 && !widgetExpanded && !unreadCount) dispatch(actions.updateUnreadCount(earlier))
    client.tell(missed)
  }

const openConnection =
  (start: ChatInitResult, isAgain: boolean): ChatThunk<Promise<void>> =>
  async (_, getState, chat) => {
    const { host, server, breadcrumb } = chat
    const [client, realtime, storage] = await Promise.all([chat.client(), chat.realtime(), chat.storage()])
    const visitCount = createVisitCount(storage, host.getInstanceId(), breadcrumb)
    const state = getState()
    const isServed = hasExperiment(state, 'specs.chat.PresenceNG')
    await realtime.init(start, isServed ? presenceService : undefined)
    realtime.subscribe(Date.parse(start.timestamp), client.receive, client.refresh)
    // Nobody who writes waits for the page around, which answers late or never.
    void tellPresence().catch(() => {})

    function presenceService(record: object): void {
      const userPresence = { ...record, status: 'ONLINE' }
      server.setPresence(userPresence, getState().coreChatToken, { operation: 'UPDATE' }).catch(() => {})
    }

    async function tellPresence(): Promise<void> {
      const shared = {
        deviceType: state.deviceType,
        location: start.location,
        timestamp: start.timestamp,
        derivedChatroomId: start.derivedChatroomId,
        isContact: getState().isLcfMandatory.isContact,
      }
      await realtime.updatePresence(shared, false)
      const pageName = await host.getPageTitle().catch(() => '')
      await realtime.updatePresence({ pageName }, false)
      await reportVisit(pageName)
      if (!isAgain) {
        const follow = async (isOtherPage: boolean): Promise<void> => {
          const title = await host.getPageTitle()
          await realtime.updatePresence({ pageName: title })
          if (isOtherPage) await reportVisit(title)
        }
        host.onPageNavigation(() => void follow(true).catch(() => {}))
        host.onMetadataChange(() => void follow(false).catch(() => {}))
        await visitCount.incVisitCount()
      }
      await realtime.updatePresence({ visitCount: await visitCount.getVisitCount() }, false)
    }
    async function reportVisit(pageName: string): Promise<void> {
      const pageId = await host.getCurrentPageId()
      if (pageId) await server.reportVisitorOnPageEvent(pageId, host.getAid(), pageName).catch(() => {})
    }
  }

/** The visitor's device loses its line and finds it again, and he leaves the page and comes back. */
function followWindow({ window, bus, realtime, client }: Chat, dispatch: ChatStore['dispatch']): void {
  const wake = (): void =>
    void realtime().then(
      client => client.goOnlineIfOffline(),
      () => {},
    )
  window.addEventListener('online', () => void client().then(({ refresh }) => refresh()))
  // Browsers keep a page for Back only if it has no open connection.
  window.addEventListener('pagehide', () => dispatch(actions.realtimeGoOffline()))
  window.addEventListener('pageshow', wake)
  // After some hours without him the connection rests. He must not miss what came meanwhile.
  window.document.addEventListener('visibilitychange', () => window.document.hidden || wake())
  bus.on('EXPAND_CHAT_WIDGET', wake)
}

/** Who is known and begins to write gets an answer even when nobody is there. Others find a form. */
export const sendAwayMessage = (): ChatThunk<Promise<void>> => async (_, getState, chat) => {
  const state = getState()
  const { businessChatRoomId: chatroomId, isLcfMandatory, disableAutoMessages } = state
  if (!isAway(state) || !isLcfMandatory.isContact || disableAutoMessages) return
  const { getChatroom, addMessage } = await chat.client()
  const { lastMessage } = await getChatroom({ chatroomId })
  const text = selectHeaderTexts(state).offlineChatMessage
  if (!lastMessage) addMessage(fromText({ text, chatroomId, userId: 'business' }))
}

/** The server has found out who the visitor is. He may have another conversation from before. */
export const mergeVisitor =
  ({ mergedIntoChatroomId, visitorChatroomId }: ServerEvent): ChatThunk<Promise<void>> =>
  async (dispatch, getState, chat) => {
    if (mergedIntoChatroomId) dispatch(actions.updateAllowInput(true))
    dispatch(actions.updateIsLcfMandatory({ ...getState().isLcfMandatory, isContact: true }))
    const realtime = await chat.realtime()
    await realtime.updatePresence({ isContact: true })
    if (!mergedIntoChatroomId || mergedIntoChatroomId === visitorChatroomId) return
    const client = await chat.client()
    client.disconnect()
    await dispatch(
      initChatApp({
        refresh: true,
        oldVisitorInstanceId: realtime.getVisitorInstanceId(),
        prevChatToken: getState().coreChatToken,
      }),
    )
  }

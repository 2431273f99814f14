// Runs the chat's program without a screen, between neighbours that say what a test wants: the page around its frame,
// the services, and the database.
import { onTestFinished } from 'vitest'
import { isRecord } from '../../../src/helpers/records'
import { settings } from '../../../src/helpers/settings'
import type { Chat } from '../../../src/site-widget/chat'
import { createHostBridge } from '../../../src/site-widget/host/bridge'
import { followSize } from '../../../src/site-widget/host/frameSize'
import { createRealtimeClient } from '../../../src/site-widget/realtime/client'
import type { Database } from '../../../src/site-widget/realtime/database'
import { followHostSettings } from '../../../src/site-widget/start/hostSettings'
import { initChatApp } from '../../../src/site-widget/start/init'
import { readLanguageSettings, readSiteJson } from '../../../src/site-widget/start/page'
import { respond } from '../../../src/site-widget/start/responses'
import { type ChatWindow, createChat } from '../../../src/site-widget/start/services'
import { readStart } from '../../../src/site-widget/start/state'
import { isAway, isInLeftCorner, selectHeaderTexts, selectPrimaryColor } from '../../../src/site-widget/store/selectors'
import { createChatStore } from '../../../src/site-widget/store/store'
import { translator } from '../../../src/site-widget/texts/texts'
import { serverTime } from './database'
import { globals, query } from './framePage'
import { type Call, replyOf } from './page'
import { type Answer, services } from './services'
import { connect, connected, openStorage } from './storage'

interface Neighbours {
  /** What differs in the frame's address, and in the globals of its page. */
  query?: object
  globals?: object
  /** Other answers of the services, by request. */
  services?: Readonly<Record<string, Answer>>
  /** Other answers of the page around, by type of the call. */
  page?: readonly { call: Call; res: unknown }[]
}
/**
 * Compares JSON text, so absent data equals an empty record, but the order of keys counts: `{ a:
 * 1, b: 2 }` is not like `{ b: 2, a: 1 }`.
 */
const isLike = (one: unknown, other: unknown): boolean => JSON.stringify(one ?? {}) === JSON.stringify(other ?? {})

/**
 * Nothing in here is awaited: the promise settles while the start-up request and the page's
 * answers are still under way, so a test has to wait for the state it expects in `seen()`. Call it
 * inside a running test, since `onTestFinished` needs one.
 */
export async function openProgram(neighbours: Neighbours = {}) {
  const said: Call[] = []
  const requests: string[] = []
  const sizes: string[] = []
  const written: [path: string, value: unknown][] = []
  // Does nothing until the program subscribes to its list, so an event given to `happen` before
  // that is lost.
  let hearEvent: (event: unknown) => void = () => {}
  let since: number | undefined
  let connections = 0
  const storage = openStorage()

  const answerTo = (call: Call): unknown => {
    // Type and data both have to match, so another answer for the `layout` key leaves the call for
    // `behaviour` to `replyOf`. A match whose `res` is `undefined` silences the page for that
    // call.
    const other = neighbours.page?.find(({ call: { type, data } }) => type === call.type && isLike(data, call.data))
    if (other) return other.res
    if (call.type !== 'resizeWindow') return replyOf(call)
    // The values are joined in the order the call lists them: `{ width: 376, height: 549 }`
    // becomes "376 x 549", the form that the cases expect.
    const size = Object.values(call.data ?? {}).join(' x ')
    // Has to be read before the push, or every size would equal the last one. A repeated size gets
    // `undefined`, hence no answer, while a new one gets `null`, which is sent.
    const isSame = size === sizes.at(-1)
    sizes.push(size)
    return isSame ? undefined : null
  }
  const parent = {
    postMessage(message: string, _: string, [port]: MessagePort[] = []) {
      // This text is no JSON, so it has to be caught before the parse below, which would throw on
      // it.
      if (message === connect) {
        // The handler stands before the greeting goes out, so the frame's first line, sent in
        // reply to it, finds a listener.
        port!.onmessage = ({ data }) => port!.postMessage(storage(String(data)))
        port!.postMessage(connected)
        return
      }
      const call = JSON.parse(message) as Call
      said.push(call)
      const res = answerTo(call)
      // Only `undefined` means silence. An answer of `null`, as for `onReady`, still travels.
      if (res !== undefined) tell({ intent: 'TPA_RESPONSE', callId: call.callId, type: call.type, res, status: true })
    },
  }
  const tell = (message: object): void =>
    void setTimeout(() =>
      window.dispatchEvent(Object.assign(new Event('message'), { source: parent, data: JSON.stringify(message) })),
    )
  const search = `?${new URLSearchParams({ ...query, ...neighbours.query })}`
  // An `EventTarget` at the base gives the program working listeners and lets `tell` dispatch to
  // them. The spreads come last, so a test's `globals` win over the usual ones and over every
  // field above, `fetch` included.
  const window = Object.assign(new EventTarget(), {
    parent,
    location: { search, origin: 'https://chat.example', href: `https://chat.example/${search}` },
    document: Object.assign(new EventTarget(), { hidden: false, cookie: '', readyState: 'complete' }),
    setTimeout,
    clearTimeout,
    async fetch(address: string, { method = 'GET' }: RequestInit = {}) {
      // The key is method and path without host or query, such as "GET
      // /_api/crm-inbox-server/chat/uploadToken". `new URL` needs an absolute address and throws
      // on a relative one.
      const request = `${method} ${new URL(address).pathname}`
      requests.push(request)
      // A test's answer comes before the usual one, and a request that neither knows succeeds with
      // an empty record.
      const { status, body } = neighbours.services?.[request] ?? services[request] ?? { status: 200, body: {} }
      return new Response(JSON.stringify(body), { status })
    },
    ...globals,
    ...neighbours.globals,
  }) as unknown as ChatWindow

  const host = createHostBridge(window)
  const languages = readLanguageSettings(search, window.__SITE_LANGUAGE__)
  const translate = translator()
  const state = readStart(window, host, languages, readSiteJson(window, settings.chatApplication), translate)
  const realtime = createRealtimeClient({
    serverTime,
    breadcrumb: () => {},
    async open() {
      // Counts every opening, so a test can tell a reconnection from a connection that was kept.
      connections++
      return {
        write: async (path: string, value: unknown) => void written.push([path, value]),
        removeOnDisconnect: async () => {},
        // Only the latest subscription is kept: its listener receives what `happen` sends, and its
        // starting time shows up as `since`.
        onItems(_: string, from: number, hear: typeof hearEvent) {
          since = from
          hearEvent = hear
          return () => {}
        },
        // Every watched path reports `true` at once, so a watch on the connection finds it
        // established.
        onValue(_: string, hear: (value: unknown) => void) {
          hear(true)
          return () => {}
        },
        close: async () => {},
      } as unknown as Database
    },
  })
  // Everything but `realtime` is the real chat, so the database is the one service replaced here
  // rather than at the window.
  const chat: Chat = { ...createChat(window, state, { host, languages, translate }), realtime: async () => realtime }
  const store = createChatStore(state, chat)
  followSize(chat, store)
  respond(chat, store)
  // A start that fails is swallowed, so a test of a refusal can look at the resulting state
  // instead of ending in an unhandled rejection.
  store.dispatch(initChatApp()).catch(() => {})
  void followHostSettings(chat, store)
  // Both phases are reached by hand and without waiting for the start above, so work that hangs on
  // them may run before the start-up answer is in.
  chat.phases.reach('connectivity')
  chat.phases.reach('interactivity')
  onTestFinished(() => realtime.close())

  return {
    chat,
    store,
    said,
    requests,
    tell,
    /** An event in the visitor's list of the database. */
    happen: (event: unknown): void => hearEvent(event),
    /** What a visitor would notice, and what the neighbours do. */
    seen() {
      const now = store.getState()
      const { onlineTitle: title, onlineMessage: message } = selectHeaderTexts(now)
      // The value of the last write, whatever its path. Before any write it is `undefined`, and
      // `visits` and `isContact` are then `undefined` too.
      const presence = written.at(-1)?.[1]
      return {
        title,
        message,
        color: selectPrimaryColor(now),
        corner: isInLeftCorner(now) ? 'left' : 'right',
        isOpen: now.widgetExpanded,
        isOffline: isAway(now),
        canWrite: now.allowInput,
        isBranded: Boolean(now.isBranded),
        unread: now.unreadCount,
        room: now.businessChatRoomId,
        size: sizes.at(-1),
        senders: now.widgetSenderData,
        visits: isRecord(presence) ? presence['visitCount'] : undefined,
        isContact: isRecord(presence) ? presence['isContact'] : undefined,
        since,
        connections,
      }
    },
  }
}

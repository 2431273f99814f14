// Drives the conversations: gets them from the server, sends what the visitor writes, and tells the rest of the chat
// what arrives. The real-time connection hands it the events.
import { encoded } from '../../helpers/addresses/address'
import type { ChatBus, ServerEvent } from '../messages/bus'
import type { ChatMessage } from '../messages/message'
import { type Http, RequestFailure } from '../server/http'
import { type Conversation, createConversation } from './conversation'
import { createMemory, type FrameStorage } from './memory'
import { createOutbox, type Letter, type Outbox } from './outbox'

export interface ChatroomRecord {
  id: string
  name: string
  thumbnail?: string | null
  isPrivate: boolean
  otherParticipantId: string
  email?: string
  unreadCount: number
  seenByOther: number
  seen: number
  lastMessage?: ChatMessage
}
export interface Identity {
  chatToken: string
  /** Whose messages are one's own. */
  userId: string
  /** His conversation with the owner, if he is a visitor. */
  chatroomId?: string
  headers?: Readonly<Record<string, string>>
}
interface Options {
  http: Http
  bus: ChatBus
  storage: FrameStorage
  /** Gets a new token for one that has run out: pages may stay open for days. */
  renew?(): Promise<string>
}

const ROOMS = '/_api/chat-web/v1/chatrooms'
/** Whoever types says so this often, and counts as typing for a little longer. */
const TYPING_PAUSE = 3000
const TYPING_ENDS = 5000

export type ChatClient = ReturnType<typeof createChatClient>

export function createChatClient({ http, bus, storage, renew }: Options) {
  let identity: Identity | undefined
  const memory = createMemory(storage)
  const conversations = new Map<string, Conversation>()
  const outboxes = new Map<string, Outbox>()
  const roomListeners = new Set<(list: { rooms: ChatroomRecord[] }) => void>()
  const typingTimers = new Map<string, ReturnType<typeof setTimeout>>()
  const lastTyping = new Map<string, number>()
  const seen = new Map<string, number>()

  let renewal: Promise<string> | undefined
  async function ask<Answer>(method: string, path: string, options: { body?: object; query?: {} } = {}) {
    const who = identity
    const send = (chatToken = '') =>
      http(method, ROOMS + path, {
        headers: { Authorization: chatToken, ...who?.headers },
        ...options,
      }) as Promise<Answer>
    try {
      return await send(who?.chatToken)
    } catch (error) {
      if (!who || !renew || !(error instanceof RequestFailure) || error.status !== 401) throw error
      renewal ??= renew().finally(() => {
        renewal = undefined
      })
      who.chatToken = await renewal
      return send(who.chatToken)
    }
  }
  const below = (chatroomId: string, rest = ''): string => `/${encoded(chatroomId)}${rest}`
  const isOwn = ({ sender }: ChatMessage): boolean => sender?.userId === identity?.userId

  function conversation(chatroomId: string): Conversation {
    const known = conversations.get(chatroomId)
    if (known) return known
    const created = createConversation(chatroomId)
    conversations.set(chatroomId, created)
    const waiting = outboxOf(chatroomId).letters()
    created.add(
      waiting.map(({ message }) => message),
      'SENDING',
    )
    return created
  }

  function outboxOf(chatroomId: string): Outbox {
    const known = outboxes.get(chatroomId)
    if (known) return known
    const outbox = createOutbox({
      send: message => ask('POST', below(chatroomId, '/messages'), { body: message }),
      onSent(message) {
        conversation(chatroomId).add([message])
      },
      onRefused(message, reason) {
        reportError(reason)
        conversation(chatroomId).add([message], 'FAILED')
      },
      memory,
      key: `quv-chat-${identity?.userId}-${chatroomId}`,
    })
    outboxes.set(chatroomId, outbox)
    // Letters from an earlier page leave now.
    outbox.hurry()
    return outbox
  }

  function post(letter: Letter): void {
    const { message } = letter
    conversation(message.chatroomId).add([message], 'SENDING')
    outboxOf(message.chatroomId).post(letter)
  }

  interface Page {
    messages: ChatMessage[]
    hasMore: boolean
  }
  async function load(chatroomId: string): Promise<void> {
    const room = conversation(chatroomId)
    const [{ messages, hasMore }, { seenByOther, seen }] = await Promise.all([
      ask<Page>('GET', below(chatroomId, '/messages')),
      client.getChatroom({ chatroomId }),
    ])
    room.add(messages)
    room.change({ hasOlder: hasMore, isLoaded: true, seenByOther, seen })
  }
  /** Gets what has arrived since the last message, however much that is. */
  async function catchUp(room: Conversation): Promise<void> {
    if (!room.get().isLoaded) return load(room.chatroomId)
    let after = room.knownUntil()
    // Without any message so far, the first page is the newest one.
    if (!after) return load(room.chatroomId)
    for (let hasMore = true; hasMore; ) {
      const page = await ask<Page>('GET', below(room.chatroomId, '/messages'), { query: { after } })
      for (const message of page.messages) take(message)
      hasMore = page.hasMore
      after = page.messages.at(-1)?.sequence ?? after
    }
  }

  function arrive(message: ChatMessage): void {
    const room = conversation(message.chatroomId)
    const last = room.knownUntil()
    // After a break, the first event may be newer than what was missed. Then all of it comes in its order.
    if (room.get().isLoaded && last && message.sequence > last + 1) void catchUp(room).catch(() => take(message))
    else take(message)
  }
  /** Shows a message, and tells of it if it is news. */
  function take(message: ChatMessage): void {
    const room = conversation(message.chatroomId)
    if (room.has(message.id)) return
    room.add([message])
    if (isOwn(message)) return
    setTyping(message.chatroomId, false)
    if (message.sequence > told(message.chatroomId)) memory.keep(toldKey(message.chatroomId), String(message.sequence))
    bus.emit('crm.events.newRealtimeMessage', message)
  }

  const toldKey = (chatroomId: string): string => `quv-chat-told-${identity?.userId}-${chatroomId}`
  const told = (chatroomId: string): number => Number(memory.read(toldKey(chatroomId)))

  function setTyping(chatroomId: string, isOtherTyping: boolean): void {
    clearTimeout(typingTimers.get(chatroomId))
    const room = conversation(chatroomId)
    if (room.get().isOtherTyping !== isOtherTyping) room.change({ isOtherTyping })
    if (isOtherTyping)
      typingTimers.set(
        chatroomId,
        setTimeout(() => setTyping(chatroomId, false), TYPING_ENDS),
      )
  }

  const tellRooms = async (): Promise<void> => {
    if (!roomListeners.size) return
    const list = await ask<{ rooms: ChatroomRecord[] }>('GET', '')
    for (const listener of [...roomListeners]) listener(list)
  }

  const handlers: Readonly<Record<string, (event: ServerEvent, chatroomId: string) => void>> = {
    MessageSent: ({ message }) => arrive(message as ChatMessage),
    TypingStarted: ({ userId }, id) => userId !== identity?.userId && setTyping(id, true),
    TypingStopped: ({ userId }, id) => userId !== identity?.userId && setTyping(id, false),
    ChatroomRead({ userId, sequence }, chatroomId) {
      const room = conversation(chatroomId)
      // Read in another window of the same visitor: it is no news here either.
      if (userId === identity?.userId) bus.emit('crm.events.messagesRead', { chatroomId, sequence: Number(sequence) })
      else room.change({ seenByOther: Math.max(Number(sequence), room.get().seenByOther) })
    },
  }

  const client = {
    /** The server may find out later who a visitor is. Then he has another conversation, and his letters go there. */
    init(who: Identity): void {
      const before = identity
      identity = who
      if (!before || (before.userId === who.userId && before.chatroomId === who.chatroomId)) return
      const waiting = [...outboxes.values()].flatMap(outbox => outbox.end())
      outboxes.clear()
      conversations.clear()
      const readdressed = (message: ChatMessage): ChatMessage => {
        const isForOwner = message.chatroomId === before.chatroomId
        const chatroomId = (isForOwner && who.chatroomId) || message.chatroomId
        return { ...message, chatroomId, sender: { type: 'user', userId: who.userId } }
      }
      for (const { message, prepare } of waiting)
        post({ message: readdressed(message), ...(prepare && { prepare: async () => readdressed(await prepare()) }) })
    },
    disconnect(): void {
      for (const outbox of outboxes.values()) outbox.stop()
      for (const timer of typingTimers.values()) clearTimeout(timer)
    },
    /** An event from the server. */
    receive(event: ServerEvent): void {
      const chatroomId = String(event.chatroomId ?? '')
      if (Object.hasOwn(handlers, event.type)) handlers[event.type]!(event, chatroomId)
      else bus.emit('ExternalHost', { subType: event.type, ...event })
      if (event.type !== 'TypingStarted' && event.type !== 'TypingStopped') void tellRooms().catch(() => {})
    },
    /** The line is back: gets what was missed, and sends what waits. */
    refresh(): void {
      for (const outbox of outboxes.values()) outbox.hurry()
      for (const room of conversations.values()) void catchUp(room).catch(() => {})
      void tellRooms().catch(() => {})
    },
    subscribeToChatRoomsList(hear: (list: { rooms: ChatroomRecord[] }) => void): () => void {
      roomListeners.add(hear)
      void tellRooms().catch(() => {})
      return () => void roomListeners.delete(hear)
    },
    getChatroom: ({ chatroomId }: { chatroomId: string }) => ask<ChatroomRecord>('GET', below(chatroomId)),

    conversation,
    load,
    isOwn,
    userId: (): string => identity?.userId ?? '',
    /** What the visitor has begun to write. He finds it again on the next page. */
    draft: (chatroomId: string): string => memory.read(`quv-chat-draft-${chatroomId}`),
    keepDraft: (chatroomId: string, text: string) => memory.keep(`quv-chat-draft-${chatroomId}`, text),
    async loadOlder(chatroomId: string): Promise<void> {
      const room = conversation(chatroomId)
      const before = room.get().entries.find(({ message }) => message.sequence)?.message.sequence
      if (!before) return
      const { messages, hasMore } = await ask<Page>('GET', below(chatroomId, '/messages'), { query: { before } })
      room.add(messages)
      room.change({ hasOlder: hasMore })
    },
    /** Shows a message that only this window knows. */
    addMessage: (message: ChatMessage) => conversation(message.chatroomId).add([message]),
    /** Shows the message at once, and sends it as soon as the line allows. */
    sendMessage(message: ChatMessage, prepare?: Letter['prepare']): void {
      post({ message, ...(prepare && { prepare }) })
      lastTyping.delete(message.chatroomId)
      bus.emit('crm.events.messageSent', message)
    },
    resend({ chatroomId, id }: ChatMessage): void {
      const message = outboxOf(chatroomId).resend(id)
      if (message) conversation(chatroomId).add([message], 'SENDING')
    },
    /**
     * Goes on with a conversation from earlier pages: sends what still waits, and tells of messages that came while the
     * visitor was away. A window that tells of one remembers it for all others and for later.
     */
    async resume(chatroomId: string): Promise<ChatroomRecord> {
      conversation(chatroomId)
      const room = await client.getChatroom({ chatroomId })
      const last = room.lastMessage?.sequence ?? 0
      if (room.unreadCount && last > told(chatroomId)) {
        const page = await ask<Page>('GET', below(chatroomId, '/messages'), {
          query: { after: Math.max(room.seen, told(chatroomId)) },
        })
        for (const message of page.messages) take(message)
      }
      return room
    },
    /** The visitor is writing, or has stopped. */
    reportTyping(chatroomId: string, isTyping: boolean): void {
      const last = lastTyping.get(chatroomId) ?? 0
      if (isTyping ? Date.now() - last < TYPING_PAUSE : !last) return
      if (isTyping) lastTyping.set(chatroomId, Date.now())
      else lastTyping.delete(chatroomId)
      void ask('POST', below(chatroomId, '/typing'), { body: { isTyping } }).catch(() => {})
    },
    /** The visitor has all messages of a conversation before his eyes. */
    reportSeen(chatroomId: string): void {
      const sequence = conversation(chatroomId).lastSequence()
      if (!sequence || sequence <= (seen.get(chatroomId) ?? 0)) return
      seen.set(chatroomId, sequence)
      const retry = (): void => void (seen.get(chatroomId) === sequence && seen.delete(chatroomId))
      void ask('POST', below(chatroomId, '/read'), { body: { sequence } }).catch(retry)
    },
  }
  return client
}

// What the visitor gets: pages of a conversation, and each new message once, also after a break.
import { isRecord } from '../../helpers/records'
import type { ChatBus } from '../messages/bus'
import type { ChatMessage } from '../messages/message'
import { readMessages } from '../messages/received'
import type { Ask } from './access'
import type { Conversation } from './conversation'
import type { Desk } from './desk'
import type { Memory } from './memory'
import type { ChatroomRecord, Rooms } from './rooms'

interface Options {
  ask: Ask
  rooms: Rooms
  bus: ChatBus
  memory: Memory
  desk: Desk
  conversation(chatroomId: string): Conversation
  isOwn(message: ChatMessage): boolean
}

export function createArrivals({ ask, rooms, bus, memory, desk, conversation, isOwn }: Options) {
  const toldKey = (chatroomId: string): string => `told ${chatroomId}`
  /** The last message that any window has told of. */
  const told = (chatroomId: string): number => Number(memory.read(toldKey(chatroomId)) ?? 0)

  async function page(chatroomId: string, query: { before?: number; after?: number } = {}) {
    const found = await ask('GET', [chatroomId, 'messages'], { query })
    const { messages, hasMore } = isRecord(found) ? found : {}
    return { messages: readMessages(messages), hasMore: hasMore === true }
  }
  async function load(chatroomId: string): Promise<void> {
    const room = conversation(chatroomId)
    const [{ messages, hasMore }, { seenByOther, seen }] = await Promise.all([page(chatroomId), rooms.get(chatroomId)])
    room.begin(messages, hasMore)
    room.change({ isLoaded: true, seenByOther, seen })
  }
  /** Gets what has arrived since the last message, however much that is. */
  async function catchUp(room: Conversation): Promise<void> {
    let after = room.knownUntil()
    // Without any message so far, the first page is the newest one.
    if (!room.get().isLoaded || !after) return load(room.chatroomId)
    for (let hasMore = true; hasMore; ) {
      const next = await page(room.chatroomId, { after })
      for (const message of next.messages) take(message)
      // A page that leads no further is the last one.
      const last = next.messages.at(-1)?.sequence ?? 0
      hasMore = next.hasMore && last > after
      after = last
    }
  }
  /** Shows a message, and tells of it if it is news. */
  function take(message: ChatMessage): void {
    const room = conversation(message.chatroomId)
    if (room.has(message.id)) return
    const isFromHere = room.get().entries.some(entry => entry.message.id === message.id)
    if (isOwn(message) && !isFromHere) desk.forgetSentDraft(message)
    room.add([message])
    if (!isOwn(message)) tell([message])
  }
  /** Tells the rest of the chat of news. Other windows and later pages don't tell of them again. */
  function tell(news: readonly ChatMessage[]): void {
    for (const message of news) {
      const { chatroomId, sequence } = message
      if (sequence > told(chatroomId)) memory.keep(toldKey(chatroomId), sequence)
      bus.emit('crm.events.newRealtimeMessage', message)
    }
  }
  return {
    load,
    catchUp,
    tell,
    arrive(message: ChatMessage): void {
      const room = conversation(message.chatroomId)
      const last = room.knownUntil()
      // After a break, the first event may be newer than what was missed. Then all of it comes in its order.
      if (room.get().isLoaded && last && message.sequence > last + 1) void catchUp(room).catch(() => take(message))
      else take(message)
    },
    async loadOlder(chatroomId: string): Promise<void> {
      const room = conversation(chatroomId)
      const before = room.get().entries.find(({ message }) => message.sequence)?.message.sequence
      if (!before) return
      const { messages, hasMore } = await page(chatroomId, { before })
      room.add(messages)
      room.change({ hasOlder: hasMore })
    },
    /** The conversation from earlier pages, and what has come since that no window has told of. */
    async resume(chatroomId: string): Promise<{ room: ChatroomRecord; missed: ChatMessage[] }> {
      const conversed = conversation(chatroomId)
      const room = await rooms.get(chatroomId)
      const after = Math.max(room.seen, told(chatroomId))
      if (!room.unreadCount || (room.lastMessage?.sequence ?? 0) <= after) return { room, missed: [] }
      const known = new Set(conversed.get().entries.map(({ message }) => message.id))
      await load(chatroomId)
      const missed = conversed
        .get()
        .entries.map(({ message }) => message)
        .filter(message => message.sequence > after && !isOwn(message) && !known.has(message.id))
      return { room, missed }
    },
  }
}

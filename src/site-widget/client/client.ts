// Drives the conversations. Each subject has a file of its own, and this one joins them: who talks (`access`), what he
// sends (`letters`), what he gets (`arrivals`), who is typing (`typing`), and which conversations there are (`rooms`).
// The real-time connection hands it the events.
import type { ChatBus, ServerEvent } from '../messages/bus'
import type { ChatMessage } from '../messages/message'
import { readMessage } from '../messages/received'
import type { Http } from '../server/http'
import { createAccess, type Identity } from './access'
import { createArrivals } from './arrivals'
import { type Conversation, createConversation } from './conversation'
import { createDesk } from './desk'
import { createLetters } from './letters'
import type { Memory } from './memory'
import type { Letter } from './outbox'
import { createRooms } from './rooms'
import { createTyping } from './typing'
import type { Tasks } from './windows'

export interface ClientOptions {
  http: Http
  bus: ChatBus
  memory: Memory
  renew?(): Promise<string>
  windowId?: string
  tasks?: Tasks
}
export type ChatClient = ReturnType<typeof createChatClient>

/** Without other windows. */
const alone: Tasks = { begin() {}, whenLeft: (_, act) => act() }

export function createChatClient({ http, bus, memory, renew, windowId, tasks = alone }: ClientOptions) {
  const { ask, who, enter } = createAccess(http, renew)
  const userId = (): string => who()?.userId ?? ''
  const isOwn = ({ sender }: ChatMessage): boolean => sender !== undefined && sender.userId === userId()

  const conversations = new Map<string, Conversation>()
  function conversation(chatroomId: string): Conversation {
    const known = conversations.get(chatroomId)
    if (known) return known
    const created = createConversation(chatroomId)
    conversations.set(chatroomId, created)
    created.add(letters.waiting(chatroomId), 'SENDING')
    // Another window may still upload them.
    for (const file of desk.lostFiles(chatroomId)) tasks.whenLeft(file.id, () => created.add([file], 'LOST'))
    return created
  }
  const rooms = createRooms(ask)
  const desk = createDesk(memory, who, windowId)
  const letters = createLetters({ ask, desk, conversation })
  const typing = createTyping(ask, conversation)
  const arrivals = createArrivals({ ask, rooms, bus, memory, desk, conversation, isOwn })
  const seen = new Map<string, number>()

  const handlers: Readonly<Record<string, (event: ServerEvent, chatroomId: string) => void>> = {
    MessageSent({ message: found }) {
      const message = readMessage(found)
      if (!message) return
      if (!isOwn(message)) typing.hear(message.chatroomId, false)
      arrivals.arrive(message)
    },
    TypingStarted: (event, id) => event['userId'] !== userId() && typing.hear(id, true),
    TypingStopped: (event, id) => event['userId'] !== userId() && typing.hear(id, false),
    ChatroomRead(event, chatroomId) {
      const room = conversation(chatroomId)
      const sequence = Number(event['sequence'])
      // Read in another window of the same visitor: it is no news here either.
      if (event['userId'] === userId()) bus.emit('crm.events.messagesRead', { chatroomId, sequence })
      else room.change({ seenByOther: Math.max(sequence, room.get().seenByOther) })
    },
  }

  return {
    /** The server may find out later who a visitor is. Then he has another conversation, and his letters go there. */
    init(identity: Identity): void {
      const before = who()
      enter(identity)
      if (!before) return desk.moveIn()
      if (before.userId === identity.userId && before.chatroomId === identity.chatroomId) return
      conversations.clear()
      letters.move(before, identity)
    },
    disconnect(): void {
      letters.stop()
      typing.stop()
    },
    /** An event from the server. */
    receive(event: ServerEvent): void {
      const chatroomId = String(event.chatroomId ?? '')
      if (Object.hasOwn(handlers, event.type)) handlers[event.type]!(event, chatroomId)
      else bus.emit('ExternalHost', { subType: event.type, ...event })
      if (event.type !== 'TypingStarted' && event.type !== 'TypingStopped') rooms.tell()
    },
    /** The line is back: gets what was missed, and sends what waits. */
    refresh(): void {
      letters.hurry()
      for (const room of conversations.values()) void arrivals.catchUp(room).catch(() => {})
      rooms.tell()
    },

    conversation,
    isOwn,
    userId,
    getChatrooms: rooms.all,
    getChatroom: ({ chatroomId }: { chatroomId: string }) => rooms.get(chatroomId),
    subscribeToChatRoomsList: rooms.subscribe,
    load: arrivals.load,
    loadOlder: arrivals.loadOlder,
    /** Goes on with a conversation from earlier pages: sends what still waits, and finds what came meanwhile. */
    resume: arrivals.resume,
    tell: arrivals.tell,

    draft: desk.draft,
    keepDraft: desk.keepDraft,
    reportTyping: typing.report,
    /** Shows a message that only this window knows. */
    addMessage: (message: ChatMessage) => conversation(message.chatroomId).add([message]),
    /** Shows the message at once, and sends it as soon as the line allows. */
    sendMessage(message: ChatMessage, prepare?: Letter['prepare']): void {
      if (prepare) tasks.begin(message.id)
      letters.post({ message, ...(prepare && { prepare }) })
      typing.hasSent(message.chatroomId)
      bus.emit('crm.events.messageSent', message)
    },
    resend: letters.resend,
    /** The visitor has all messages of a conversation before his eyes. */
    reportSeen(chatroomId: string): void {
      const room = conversation(chatroomId)
      for (const { message, status } of room.get().entries) if (status === 'LOST') desk.forgetFileName(message)
      const sequence = room.lastSequence()
      if (!sequence || sequence <= (seen.get(chatroomId) ?? 0)) return
      seen.set(chatroomId, sequence)
      const retry = (): void => void (seen.get(chatroomId) === sequence && seen.delete(chatroomId))
      void ask('POST', [chatroomId, 'read'], { body: { sequence } }).catch(retry)
    },
  }
}

// One conversation as the visitor sees it. What doesn't change keeps its identity, so that only new messages are drawn.
import type { ChatMessage } from '../messages/message'

/** A message is lost if its page has ended before its file was uploaded. */
type SendStatus = 'SENT' | 'SENDING' | 'FAILED' | 'LOST'
export interface Entry {
  readonly message: ChatMessage
  readonly status: SendStatus
}
export interface ConversationState {
  /** In their order. Messages that aren't sent yet come last. */
  readonly entries: readonly Entry[]
  readonly hasOlder: boolean
  readonly isLoaded: boolean
  /** The last message that the other one has seen, by its sequence. */
  readonly seenByOther: number
  /** The last one that the visitor himself had seen when the conversation was loaded. */
  readonly seen: number
  readonly isOtherTyping: boolean
}

export type Conversation = ReturnType<typeof createConversation>

export function createConversation(chatroomId: string) {
  let state: ConversationState = {
    entries: [],
    hasOlder: false,
    isLoaded: false,
    seenByOther: 0,
    seen: 0,
    isOtherTyping: false,
  }
  const known = new Map<string, Entry>()
  const listeners = new Set<() => void>()

  const change = (changes: Partial<ConversationState>): void => {
    state = { ...state, ...changes }
    for (const listener of [...listeners]) listener()
  }
  return {
    chatroomId,
    get: () => state,
    subscribe(listener: () => void): () => void {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
    change,
    has: (id: string): boolean => known.get(id)?.status === 'SENT',
    /** Takes messages in, each once. Those from the server replace the visitor's own copies. */
    add(messages: readonly ChatMessage[], status: SendStatus = 'SENT'): void {
      const fresh = messages.filter(({ id }) => {
        const old = known.get(id)
        // What the server has is final. A late copy from here changes nothing.
        return !old || (old.status !== 'SENT' && old.status !== status)
      })
      if (!fresh.length) return
      for (const message of fresh) known.set(message.id, { message, status })
      const last = state.entries.at(-1)
      const isAppended = fresh.every(({ id }) => !state.entries.some(entry => entry.message.id === id))
      const added = fresh.map(({ id }) => known.get(id)!)
      const isNewest = !last || added.every(entry => isBefore(last, entry))
      const entries =
        isAppended && isNewest ? [...state.entries, ...added.sort(byPlace)] : [...known.values()].sort(byPlace)
      change({ entries })
    },
    /** Takes in the newest page. What stood before it comes again with older pages, because some may be missing between. */
    begin(messages: readonly ChatMessage[], hasOlder: boolean): void {
      const first = messages[0]?.sequence ?? 0
      const entries = state.entries.filter(
        ({ message, status }) => status !== 'SENT' || !message.sequence || message.sequence >= first,
      )
      for (const { message } of state.entries) known.delete(message.id)
      for (const entry of entries) known.set(entry.message.id, entry)
      state = { ...state, entries, hasOlder }
      this.add(messages)
    },
    /** Up to this message, none is missing between those that are known. */
    knownUntil(): number {
      let last = 0
      for (const { message, status } of state.entries) {
        if (status !== 'SENT' || !message.sequence) continue
        if (last && message.sequence > last + 1) break
        last = message.sequence
      }
      return last
    },
    lastSequence: (): number => state.entries.findLast(({ status }) => status === 'SENT')?.message.sequence ?? 0,
  }
}

/** The server counts its messages. Those that only this window knows, like the note that nobody is there, go by time. */
function byPlace(one: Entry, other: Entry): number {
  if (isWaiting(one) || isWaiting(other))
    return Number(isWaiting(one)) - Number(isWaiting(other)) || one.message.createdAt - other.message.createdAt
  const [first, second] = [one.message, other.message]
  return first.sequence && second.sequence ? first.sequence - second.sequence : first.createdAt - second.createdAt
}
const isWaiting = ({ status }: Entry): boolean => status === 'SENDING' || status === 'FAILED'
const isBefore = (one: Entry, other: Entry): boolean => byPlace(one, other) < 0

// Events between the parts of the chat.
import type { ChatMessage } from './message'

interface ExpandOptions {
  /** Who has caused it: "uou" stands for the visitor himself, "user" for somebody who writes to him. */
  direction?: string
  referrer?: string
}
/** What the chat's server tells of a conversation. */
export interface ServerEvent {
  type: string
  subType?: string
  timestamp?: number
  chatroomId?: string
  [field: string]: unknown
}
interface ChatEvents {
  'crm.events.newRealtimeMessage': ChatMessage
  'crm.events.messageSent': ChatMessage
  /** All up to this one. */
  'crm.events.messagesRead': { chatroomId: string; sequence: number }
  ExternalHost: ServerEvent
  EXPAND_CHAT_WIDGET: ExpandOptions
  COLLAPSE_CHAT_WIDGET: ExpandOptions
}
type Listener<Name extends keyof ChatEvents> = (payload: ChatEvents[Name]) => void

export type ChatBus = ReturnType<typeof createBus>

export function createBus() {
  const listeners = new Map<string, Set<(payload: never) => void>>()
  const emit = <Name extends keyof ChatEvents>(name: Name, payload: ChatEvents[Name]): void => {
    for (const listener of [...(listeners.get(name) ?? [])]) {
      // One that fails keeps the event from nobody.
      try {
        listener(payload as never)
      } catch (error) {
        reportError(error)
      }
    }
  }
  return {
    emit,
    /** Hears an event until the returned function is called. */
    on<Name extends keyof ChatEvents>(name: Name, listener: Listener<Name>): () => void {
      const all = listeners.get(name) ?? new Set()
      listeners.set(name, all.add(listener))
      return () => void all.delete(listener)
    },
    /** Ask the chat to open or to close. */
    expand: (options: ExpandOptions = {}) => emit('EXPAND_CHAT_WIDGET', options),
    collapse: (options: ExpandOptions = {}) => emit('COLLAPSE_CHAT_WIDGET', options),
  }
}

// What the visitor sends: an outbox for each of his conversations.
import type { ChatMessage } from '../messages/message'
import { readMessage } from '../messages/received'
import type { Ask, Identity } from './access'
import type { Conversation } from './conversation'
import { addressed, type Desk } from './desk'
import { createOutbox, type Letter, type Outbox } from './outbox'

interface Options {
  ask: Ask
  desk: Desk
  conversation(chatroomId: string): Conversation
}

export function createLetters({ ask, desk, conversation }: Options) {
  const outboxes = new Map<string, Outbox>()

  /** Letters from an earlier page leave as soon as somebody looks. */
  function outboxOf(chatroomId: string): Outbox {
    const known = outboxes.get(chatroomId)
    if (known) return known
    const outbox = createOutbox({
      chatroomId,
      desk,
      send: async message => readMessage(await ask('POST', [chatroomId, 'messages'], { body: message })) ?? message,
      onSent: message => conversation(chatroomId).add([message]),
      onRefused(message, reason) {
        reportError(reason)
        conversation(chatroomId).add([message], 'FAILED')
      },
    })
    outboxes.set(chatroomId, outbox)
    outbox.hurry()
    return outbox
  }
  function post(letter: Letter): void {
    const { chatroomId } = letter.message
    conversation(chatroomId).add([letter.message], 'SENDING')
    outboxOf(chatroomId).post(letter)
  }
  return {
    post,
    waiting: (chatroomId: string): ChatMessage[] =>
      outboxOf(chatroomId)
        .letters()
        .map(({ message }) => message),
    resend({ chatroomId, id }: ChatMessage): void {
      const message = outboxOf(chatroomId).resend(id)
      if (message) conversation(chatroomId).add([message], 'SENDING')
    },
    hurry(): void {
      for (const outbox of outboxes.values()) outbox.hurry()
    },
    stop(): void {
      for (const outbox of outboxes.values()) outbox.stop()
    },
    /** The visitor has turned out to be somebody else, and writes to the owner in another conversation. */
    move(before: Identity, who: Identity): void {
      const old = [...outboxes]
      outboxes.clear()
      for (const [chatroomId, outbox] of old) {
        const place = (chatroomId === before.chatroomId && who.chatroomId) || chatroomId
        conversation(place)
        for (const { message, prepare } of outbox.end())
          post({
            message: addressed(message, place, who),
            prepare: async () => addressed(await prepare!(), place, who),
          })
      }
    },
  }
}
export type Letters = ReturnType<typeof createLetters>

// What the visitor has written and the server doesn't have yet. It is sent one by one, in order, and outlives the page.
import { isRecord, parseJson } from '../../helpers/records'
import type { ChatMessage } from '../messages/message'
import { RequestFailure } from '../server/http'
import type { Memory } from './memory'

/** A message, and what must happen before it can be sent: its file is uploaded. */
export interface Letter {
  message: ChatMessage
  prepare?: () => Promise<ChatMessage>
}
interface Options {
  /** The server keeps a message once, however often it gets it. */
  send(message: ChatMessage): Promise<ChatMessage>
  onSent(message: ChatMessage): void
  /** The server refuses the message, so it isn't sent again without the visitor. */
  onRefused(message: ChatMessage, reason: unknown): void
  memory: Memory
  key: string
}

/** Milliseconds until the next attempt, from the first on. */
const PAUSES = [1000, 2000, 5000, 10_000, 30_000]

export type Outbox = ReturnType<typeof createOutbox>

export function createOutbox({ send, onSent, onRefused, memory, key }: Options) {
  // Letters that were refused on an earlier page get another try too.
  let letters: Letter[] = stored().map(message => ({ message }))
  /** The letters of this window. It leaves those of others where they are kept. */
  const known = new Set(letters.map(({ message }) => message.id))
  let refused: Letter[] = []
  let isSending = false
  let failures = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  function stored(): ChatMessage[] {
    const list = parseJson(memory.read(key))
    return Array.isArray(list) ? list.filter(item => isRecord(item) && typeof item['id'] === 'string') : []
  }
  /** A file can't be kept here. Its message is, as soon as the file is with the server. */
  function keep(): void {
    const ready = [...refused, ...letters].filter(({ prepare }) => !prepare).map(({ message }) => message)
    const all = [...stored().filter(({ id }) => !known.has(id)), ...ready]
    memory.keep(key, all.length ? JSON.stringify(all) : '')
  }

  async function work(): Promise<void> {
    clearTimeout(timer)
    if (isSending) return
    isSending = true
    try {
      while (letters.length) {
        const letter = letters[0]!
        try {
          if (letter.prepare) {
            letter.message = await letter.prepare()
            delete letter.prepare
            keep()
          }
          const sent = await send(letter.message)
          letters = letters.filter(other => other !== letter)
          keep()
          failures = 0
          onSent(sent)
        } catch (reason) {
          // Another outbox has it now.
          if (!letters.includes(letter)) return
          if (reason instanceof RequestFailure && reason.isPassing) {
            timer = setTimeout(work, PAUSES[Math.min(failures++, PAUSES.length - 1)])
            return
          }
          letters = letters.filter(other => other !== letter)
          refused.push(letter)
          keep()
          onRefused(letter.message, reason)
        }
      }
    } finally {
      isSending = false
    }
  }
  return {
    letters: (): readonly Letter[] => letters,
    post(letter: Letter): void {
      letters.push(letter)
      known.add(letter.message.id)
      keep()
      void work()
    },
    /** Sends a refused letter again, and returns its message. */
    resend(id: string): ChatMessage | undefined {
      const letter = refused.find(({ message }) => message.id === id)
      if (!letter) return undefined
      refused = refused.filter(other => other !== letter)
      letters.push(letter)
      void work()
      return letter.message
    },
    /** The line may be back: tries again at once. */
    hurry(): void {
      failures = 0
      void work()
    },
    stop: () => clearTimeout(timer),
    /** Gives up all letters that the server hasn't taken, for another outbox. */
    end(): readonly Letter[] {
      clearTimeout(timer)
      const left = [...refused, ...letters]
      refused = letters = []
      keep()
      return left
    },
  }
}

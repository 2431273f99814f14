// Who is writing just now.
import type { Ask } from './access'
import type { Conversation } from './conversation'

/** Whoever types says so this often, and counts as typing for a little longer. */
const PAUSE = 3000
const ENDS = 5000

export function createTyping(ask: Ask, conversation: (chatroomId: string) => Conversation) {
  const timers = new Map<string, ReturnType<typeof setTimeout>>()
  const lastTold = new Map<string, number>()

  /** The other one is writing, or has stopped. */
  function hear(chatroomId: string, isOtherTyping: boolean): void {
    clearTimeout(timers.get(chatroomId))
    const room = conversation(chatroomId)
    if (room.get().isOtherTyping !== isOtherTyping) room.change({ isOtherTyping })
    if (isOtherTyping)
      timers.set(
        chatroomId,
        setTimeout(() => hear(chatroomId, false), ENDS),
      )
  }
  return {
    hear,
    /** The visitor is writing, or has stopped. */
    report(chatroomId: string, isTyping: boolean): void {
      const last = lastTold.get(chatroomId) ?? 0
      if (isTyping ? Date.now() - last < PAUSE : !last) return
      if (isTyping) lastTold.set(chatroomId, Date.now())
      else lastTold.delete(chatroomId)
      void ask('POST', [chatroomId, 'typing'], { body: { isTyping } }).catch(() => {})
    },
    /** A message says by itself that he has stopped. */
    hasSent: (chatroomId: string) => lastTold.delete(chatroomId),
    stop(): void {
      for (const timer of timers.values()) clearTimeout(timer)
    },
  }
}
export type Typing = ReturnType<typeof createTyping>

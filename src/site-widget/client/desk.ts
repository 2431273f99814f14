// What the visitor has begun: his drafts, and the letters that haven't left yet. He finds them again on the next page.
import type { ChatMessage } from '../messages/message'
import { readMessage } from '../messages/received'
import type { Identity } from './access'
import type { Memory } from './memory'

const VISITOR = 'visitor'
/** The conversation with the owner. It has another id as soon as the server knows who the visitor is. */
const OWNER = 'owner'

export function createDesk(memory: Memory, who: () => Identity | undefined) {
  const writer = (): string => who()?.memberId || VISITOR
  const placeOf = (chatroomId: string, by = writer()): string =>
    `${by} ${chatroomId === who()?.chatroomId ? OWNER : chatroomId}`
  const letterKey = ({ chatroomId, id }: ChatMessage): string => `letter ${placeOf(chatroomId)} ${id}`
  const draftKey = (chatroomId: string): string => `draft ${placeOf(chatroomId)}`

  const draft = (chatroomId: string): string => String(memory.read(draftKey(chatroomId)) ?? '')
  const keepDraft = (chatroomId: string, text: string): void => {
    if (text) memory.keep(draftKey(chatroomId), text)
    else memory.forget(draftKey(chatroomId))
  }

  return {
    /** Each letter has an entry of its own, so that windows don't overwrite those of others. */
    letters: (chatroomId: string): ChatMessage[] =>
      memory
        .keysOf(`letter ${placeOf(chatroomId)} `)
        .flatMap(key => readMessage(memory.read(key)) ?? [])
        .map(letter => addressed(letter, chatroomId, who()))
        .sort((one, other) => one.createdAt - other.createdAt),
    keepLetter: (letter: ChatMessage) => memory.keep(letterKey(letter), letter),
    forgetLetter: (letter: ChatMessage) => memory.forget(letterKey(letter)),
    draft,
    keepDraft,
    /** A draft is in all windows of the visitor. Once one of them has sent it, he doesn't find it in the others. */
    forgetSentDraft({ chatroomId, data }: ChatMessage): void {
      const begun = draft(chatroomId).trim()
      if (begun && data[0]?.data.text?.startsWith(begun)) keepDraft(chatroomId, '')
    },
    /** Who logs in takes with him what he has written before. What a member has written waits until he comes back. */
    moveIn(): void {
      if (writer() === VISITOR) return
      for (const kind of ['letter', 'draft'])
        for (const key of memory.keysOf(`${kind} ${VISITOR} ${OWNER}`)) {
          const place = key.replace(` ${VISITOR} `, ` ${writer()} `)
          if (memory.read(place) === undefined) memory.keep(place, memory.read(key))
          memory.forget(key)
        }
    },
  }
}
export type Desk = ReturnType<typeof createDesk>

/** The same letter in another conversation, by who writes now. */
export const addressed = (letter: ChatMessage, chatroomId: string, who: Identity | undefined): ChatMessage => ({
  ...letter,
  chatroomId,
  ...(who && { sender: { type: 'user', userId: who.userId } }),
})

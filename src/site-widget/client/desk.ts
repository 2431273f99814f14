// What the visitor has begun: his drafts, and the letters that haven't left yet. He finds them again on the next page.
import { isRecord } from '../../helpers/records'
import type { ChatMessage } from '../messages/message'
import { readMessage, textOf } from '../messages/received'
import type { Identity } from './access'
import type { Memory } from './memory'

const VISITOR = 'visitor'
/** The conversation with the owner. It has another id as soon as the server knows who the visitor is. */
const OWNER = 'owner'
/** A visit is over when the visitor has opened no page and written nothing for so many milliseconds. */
const VISIT = 30 * 60_000

interface Draft {
  text: string
  written: number
}
/** Of a letter whose file isn't uploaded yet, only the file's name can be kept. */
type Kind = 'letter' | 'file'

export function createDesk(memory: Memory, who: () => Identity | undefined, windowId = '') {
  const writer = (): string => who()?.memberId || VISITOR
  const placeOf = (chatroomId: string): string => `${writer()} ${chatroomId === who()?.chatroomId ? OWNER : chatroomId}`
  const letterKey = (kind: Kind, { chatroomId, id }: ChatMessage): string => `${kind} ${placeOf(chatroomId)} ${id}`
  const draftsKey = (chatroomId: string): string => `draft ${placeOf(chatroomId)} `

  /** Each letter has an entry of its own, so that windows don't overwrite those of others. */
  const lettersOf = (kind: Kind, chatroomId: string): ChatMessage[] =>
    memory
      .keysOf(`${kind} ${placeOf(chatroomId)} `)
      .flatMap(key => readMessage(memory.read(key)) ?? [])
      .map(letter => addressed(letter, chatroomId, who()))
      .sort((one, other) => one.createdAt - other.createdAt)

  const keepForVisit = (key: string, kept: object): void => memory.keep(key, { ...kept, time: Date.now() })
  /** Ends what is left of earlier visits, and of members who have logged out. Each page prolongs the visit. */
  function endVisits(): void {
    for (const kind of ['draft', 'file'])
      for (const key of memory.keysOf(`${kind} `)) {
        const kept = memory.read(key)
        const isOwn = [writer(), VISITOR].some(by => key.startsWith(`${kind} ${by} `))
        if (isOwn && isRecord(kept) && Date.now() - Number(kept['time']) < VISIT) keepForVisit(key, kept)
        else memory.forget(key)
      }
  }

  function draftAt(key: string): Draft {
    const kept = memory.read(key)
    const { text, written } = isRecord(kept) ? kept : {}
    return { text: textOf(text) ?? '', written: Number(written) || 0 }
  }
  /** Each window has a draft of its own. A new one begins with what was written last in any. */
  function draft(chatroomId: string): string {
    const own = draftsKey(chatroomId) + windowId
    const keys = memory.keysOf(draftsKey(chatroomId))
    const drafts = (keys.includes(own) ? [own] : keys).map(draftAt)
    return drafts.sort((one, other) => other.written - one.written)[0]?.text ?? ''
  }
  const keepDraft = (chatroomId: string, text: string): void =>
    keepForVisit(draftsKey(chatroomId) + windowId, { text, written: Date.now() } satisfies Draft)

  return {
    letters: (chatroomId: string): ChatMessage[] => lettersOf('letter', chatroomId),
    keepLetter: (letter: ChatMessage) => memory.keep(letterKey('letter', letter), letter),
    forgetLetter: (letter: ChatMessage) => memory.forget(letterKey('letter', letter)),
    /** The files that earlier pages didn't finish uploading: messages with their names. */
    lostFiles: (chatroomId: string): ChatMessage[] => lettersOf('file', chatroomId),
    keepFileName(letter: ChatMessage): void {
      const summary = letter.data[0]?.data.fileName ?? letter.summary
      keepForVisit(letterKey('file', letter), { ...letter, summary, data: [] })
    },
    forgetFileName: (letter: ChatMessage) => memory.forget(letterKey('file', letter)),
    draft,
    keepDraft,
    /** A draft is in all windows of the visitor. Once one of them has sent it, he doesn't find it in the others. */
    forgetSentDraft({ chatroomId, data }: ChatMessage): void {
      const begun = draft(chatroomId).trim()
      if (begun && data[0]?.data.text?.startsWith(begun)) keepDraft(chatroomId, '')
    },
    /** Who logs in takes with him what he has written before. A member's letters wait until he comes back. */
    moveIn(): void {
      endVisits()
      if (writer() === VISITOR) return
      for (const kind of ['letter', 'file', 'draft'])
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

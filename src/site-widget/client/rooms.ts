// What is known of the conversations as such: who is in them, and what is unread.
import { isRecord } from '../../helpers/records'
import type { ChatMessage } from '../messages/message'
import { amountOf, readMessage, recordsIn, textOf } from '../messages/received'
import type { Ask } from './access'

export interface ChatroomRecord {
  id: string
  name: string
  thumbnail?: string
  isPrivate: boolean
  otherParticipantId: string
  email?: string
  unreadCount: number
  /** The last messages that the other one and the visitor himself have seen, by their sequences. */
  seenByOther: number
  seen: number
  lastMessage?: ChatMessage
}

export function readRoom(found: unknown): ChatroomRecord {
  const fields = isRecord(found) ? found : {}
  const [thumbnail, email] = [textOf(fields['thumbnail']), textOf(fields['email'])]
  const lastMessage = readMessage(fields['lastMessage'])
  return {
    id: textOf(fields['id']) ?? '',
    name: textOf(fields['name']) ?? '',
    ...(thumbnail && { thumbnail }),
    isPrivate: fields['isPrivate'] === true,
    otherParticipantId: textOf(fields['otherParticipantId']) ?? '',
    ...(email && { email }),
    unreadCount: amountOf(fields['unreadCount']) ?? 0,
    seenByOther: amountOf(fields['seenByOther']) ?? 0,
    seen: amountOf(fields['seen']) ?? 0,
    ...(lastMessage && { lastMessage }),
  }
}

type Hear = (list: { rooms: ChatroomRecord[] }) => void

export function createRooms(ask: Ask) {
  const listeners = new Set<Hear>()
  const all = async (): Promise<ChatroomRecord[]> => {
    const list = await ask('GET', [])
    return recordsIn(isRecord(list) ? list['rooms'] : undefined).map(readRoom)
  }
  const tell = (): void => {
    if (!listeners.size) return
    all().then(
      rooms => {
        for (const listener of [...listeners]) listener({ rooms })
      },
      () => {},
    )
  }
  return {
    all,
    /** Something about them has changed. */
    tell,
    get: async (chatroomId: string): Promise<ChatroomRecord> => readRoom(await ask('GET', [chatroomId])),
    subscribe(hear: Hear): () => void {
      listeners.add(hear)
      tell()
      return () => void listeners.delete(hear)
    },
  }
}
export type Rooms = ReturnType<typeof createRooms>

// The chats of a site: its rooms with their messages, and the events by which both sides hear of changes.
import { createHash, randomUUID } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type { Members } from '../members/accounts'
import { stored } from './neighbours/database'
import { Realtime } from './realtime'

export const SITE = 'example'
/** Who talks: a visitor by his id, or the site's owner. */
export const OWNER = 'owner'
const MOST_EVENTS = 200

export interface StoredMessage {
  id: string
  chatroomId: string
  sequence: number
  createdAt: number
  sender: { type: string; userId: string }
  [field: string]: unknown
}
export interface Room {
  id: string
  visitorId: string
  /** The rooms that were merged into this one. */
  others?: string[]
  name: string
  email?: string
  messages: StoredMessage[]
  /** The last message that each side has seen, by its sequence. */
  seen: Record<string, number>
}
/** What the owner chooses on his page. */
export interface ChatSettings {
  isOpen: boolean
  opensOnMessage: boolean
  wantsAddress: boolean
  isRound: boolean
  isLeft: boolean
  isForPots: boolean
  isTemplate: boolean
}
interface File {
  rooms: Room[]
  settings: ChatSettings
  /** The types of the files that were sent, by their names. They lie in a folder beside this one. */
  uploads?: Record<string, string>
}
interface Upload {
  type: string
  read(): Buffer
}

const uuidOf = (text: string): string =>
  createHash('md5')
    .update(text)
    .digest('hex')
    .replace(/^(.{8})(.{4})(.{4})(.{4})(.{12})$/, '$1-$2-$3-$4-$5')

export const eventsPath = (userId: string): string => `sites/${SITE}/messages/${userId}`
export const presencePath = (userId: string, session: string): string =>
  `sites/${SITE}/visitor-presence/${userId}|${session}`

class Chats {
  realtime = new Realtime()
  settings: ChatSettings = {
    isOpen: true,
    opensOnMessage: false,
    wantsAddress: false,
    isRound: false,
    isLeft: false,
    isForPots: false,
    isTemplate: false,
  }
  private rooms = new Map<string, Room>()
  private uploads = new Map<string, Upload>()

  /** Without a file, the chats last until the host closes. */
  constructor(private file?: string) {
    if (!file || !existsSync(file)) return
    const { rooms, settings, uploads = {} } = JSON.parse(readFileSync(file, 'utf8')) as File
    Object.assign(this.settings, settings)
    for (const room of rooms) this.rooms.set(room.id, room)
    for (const [name, type] of Object.entries(uploads))
      this.uploads.set(name, { type, read: () => readFileSync(this.placeOf(name)) })
  }

  private placeOf(upload: string): string {
    return join(dirname(this.file!), 'chat-files', upload)
  }

  private save(): void {
    if (!this.file) return
    mkdirSync(dirname(this.file), { recursive: true })
    const uploads = Object.fromEntries([...this.uploads].map(([name, { type }]) => [name, type]))
    const kept: File = { rooms: [...this.rooms.values()], settings: this.settings, uploads }
    writeFileSync(this.file, JSON.stringify(kept))
  }

  /** Keeps a file that somebody sends. */
  keep(name: string, type: string, body: Buffer): void {
    this.uploads.set(name, { type, read: () => body })
    if (!this.file) return
    mkdirSync(dirname(this.placeOf(name)), { recursive: true })
    writeFileSync(this.placeOf(name), body)
    this.save()
  }
  uploaded = (name: string): Upload | undefined => this.uploads.get(name)

  choose(settings: Partial<ChatSettings>): void {
    Object.assign(this.settings, settings)
    this.save()
  }

  roomOfVisitor(visitorId: string): Room {
    const id = uuidOf(visitorId)
    const known = this.roomWith(id)
    if (known) return known
    const room = { id, visitorId, name: `Visitor ${visitorId.slice(0, 4)}`, messages: [], seen: {} }
    this.rooms.set(id, room)
    return room
  }

  roomFor(userId: string, id: string): Room | undefined {
    const room = this.roomWith(id)
    return userId === OWNER || room === this.roomWith(uuidOf(userId)) ? room : undefined
  }

  /** A room is also known by the ids of those that were merged into it. */
  private roomWith(id: string): Room | undefined {
    return this.rooms.get(id) ?? [...this.rooms.values()].find(({ others }) => others?.includes(id))
  }

  /** The rooms that somebody talks in, the newest first. */
  roomsFor(userId: string): Room[] {
    const all = userId === OWNER ? [...this.rooms.values()] : [this.roomOfVisitor(userId)]
    const newest = ({ messages }: Room): number => messages.at(-1)?.createdAt ?? 0
    return all.filter(({ messages }) => userId !== OWNER || messages.length).sort((a, b) => newest(b) - newest(a))
  }

  /** Adds a message once, however often it is sent. */
  add(room: Room, userId: string, message: Record<string, unknown>): StoredMessage {
    const id = typeof message['id'] === 'string' ? message['id'] : randomUUID()
    const known = room.messages.find(other => other.id === id)
    if (known) return known
    const sender = { type: userId === OWNER ? 'business' : 'user', userId }
    const sequence = room.messages.length + 1
    const kept = stored({
      ...message,
      id,
      chatroomId: room.id,
      sequence,
      createdAt: Date.now(),
      sender,
    }) as StoredMessage
    room.messages.push(kept)
    this.tell(room, { type: 'MessageSent', message: kept })
    this.see(room, userId, sequence)
    return kept
  }

  see(room: Room, userId: string, sequence: number): void {
    if (sequence <= (room.seen[userId] ?? 0)) return
    room.seen[userId] = sequence
    this.tell(room, { type: 'ChatroomRead', userId, sequence })
    this.save()
  }

  type(room: Room, userId: string, isTyping: boolean): void {
    this.tell(room, { type: isTyping ? 'TypingStarted' : 'TypingStopped', userId })
  }

  /** The visitor has said who he is. */
  meet(room: Room, name: string, email: string): void {
    Object.assign(room, { name, email })
    this.save()
    this.tell(room, { type: 'VisitorMerge', visitorChatroomId: room.id, mergedIntoChatroomId: room.id })
  }

  /** The visitors of both rooms are one. The messages of the first go into the second. */
  merge(room: Room, into: Room): void {
    for (const message of room.messages) {
      const userId = message.sender.userId === OWNER ? OWNER : into.visitorId
      const sequence = into.messages.length + 1
      into.messages.push({ ...message, chatroomId: into.id, sequence, sender: { ...message.sender, userId } })
    }
    into.others = [...(into.others ?? []), room.id, ...(room.others ?? [])]
    this.rooms.delete(room.id)
    this.save()
    this.tell(room, { type: 'VisitorMerge', visitorChatroomId: room.id, mergedIntoChatroomId: into.id })
  }

  private tell(room: Room, event: Record<string, unknown>): void {
    for (const userId of [room.visitorId, OWNER]) {
      const path = eventsPath(userId).split('/')
      this.realtime.push(path, { chatroomId: room.id, timestamp: Date.now(), ...event })
      const keys = Object.keys(this.realtime.at(path) ?? {})
      if (keys.length > MOST_EVENTS) this.realtime.write([...path, keys[0]!], null)
    }
  }
}

const all = new WeakMap<Members, Chats>()
/** The chats of a host, by its members. */
export function chatsOf(members: Members, file?: string): Chats {
  const chats = all.get(members) ?? new Chats(file)
  all.set(members, chats)
  return chats
}

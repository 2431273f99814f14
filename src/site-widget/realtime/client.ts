// The visitor's live connection: it brings the events of his conversations, and tells the owner that he is there.

import { isRecord, parseJson } from '../../helpers/records'
import type { ServerEvent } from '../messages/bus'
import type { ChatInitResult } from '../start/page'
import type { Connection, Database } from './database'

export interface Presence {
  timestamp: string | number
  /** The database puts its own time here with each change. */
  lastSeenTimestamp: unknown
  pageName: string
  location: string
  deviceType: string
  visitCount?: number
  derivedChatroomId?: string
  isContact?: boolean
}
/** Who else hears of the presence, if anybody. */
type PresenceService = (record: { userId: string; sessionId: string; group: string; data: Presence }) => void

const MINUTE = 60_000
const HEARTBEAT = 90_000
/** After so many minutes without a sign of the visitor, the connection rests. */
const LONGEST_REST = 120
/** A line that isn't there after so long is refused by the network. */
const LINE_PATIENCE = 10_000
/** A visitor who was away for longer begins a new visit. */
const SAME_VISIT = 180_000

export type RealtimeClient = ReturnType<typeof createRealtimeClient>

interface Options {
  open(connection: Connection): Promise<Database>
  /** What stands for the database's time. */
  serverTime: unknown
  identityUrl?: string | undefined
  breadcrumb(category: string, message: string): void
}

export function createRealtimeClient({ open, serverTime, identityUrl, breadcrumb }: Options) {
  let paths: Pick<ChatInitResult, 'messagePath' | 'presencePath' | 'visitorInstanceId'> | undefined
  let database: Database | undefined
  let presenceService: PresenceService | undefined
  let presence: Presence = { timestamp: '', lastSeenTimestamp: serverTime, pageName: '', location: '', deviceType: '' }
  /** Before the connection stands, a change of the presence waits here. */
  let isPresenceKnown = false
  let lastActive = Date.now()
  let heartbeat: ReturnType<typeof setInterval> | undefined
  let endings: (() => void)[] = []
  let hadLine = false

  const writePresence = async (): Promise<void> => {
    if (database && paths && isPresenceKnown) await database.write(paths.presencePath, presence)
  }
  function setHeartbeat(): void {
    clearInterval(heartbeat)
    heartbeat = setInterval(() => {
      if (Math.floor((Date.now() - lastActive) / MINUTE) >= LONGEST_REST) client.goOffline()
      else void client.updatePresence({}, false).catch(() => {})
    }, HEARTBEAT)
  }
  async function close(): Promise<void> {
    clearInterval(heartbeat)
    heartbeat = undefined
    for (const end of endings) end()
    endings = []
    const old = database
    database = undefined
    await old?.close()
  }

  const client = {
    /** Signs the visitor in. A connection that stands already is closed first. */
    async init(start: ChatInitResult, service?: PresenceService): Promise<void> {
      breadcrumb('realtime', 'Initializing')
      await close()
      paths = start
      presenceService = service
      lastActive = Date.now()
      const { options, authKey } = start
      database = await open({ options, authKey, identityUrl })
      setHeartbeat()
      breadcrumb('realtime', 'Initialized')
    },
    /** Hears all events since a time, and when the connection comes back. */
    subscribe(since: number, hear: (event: ServerEvent) => void, onReturn: () => void): void {
      if (!database || !paths) return
      const { messagePath, presencePath } = paths
      const current = database
      let isFirst = true
      let lostAt = 0
      const timer = setTimeout(() => hadLine || current.takeOtherWay(), LINE_PATIENCE)
      endings.push(
        () => clearTimeout(timer),
        current.onItems(messagePath, since, item => {
          const event = typeof item === 'string' ? parseJson(item) : item
          if (isRecord(event) && typeof event['type'] === 'string') hear(event as ServerEvent)
        }),
        current.onValue('.info/connected', isConnected => {
          if (!isConnected) {
            lostAt = Date.now()
            return
          }
          hadLine = true
          // First the will, then the presence: else a break between the two leaves a visitor who never goes.
          void current.removeOnDisconnect(presencePath).catch(() => {})
          if (!isFirst && Date.now() - lostAt > SAME_VISIT) presence = { ...presence, timestamp: Date.now() }
          void writePresence().catch(() => {})
          if (!isFirst) onReturn()
          isFirst = false
        }),
      )
    },
    async updatePresence(change: Partial<Presence>, isForService = true): Promise<void> {
      presence = { ...presence, ...change }
      isPresenceKnown = true
      if (database && !heartbeat) client.goOnlineIfOffline()
      await writePresence()
      if (!isForService || !presenceService || !paths) return
      const [userId = '', sessionId = ''] = paths.visitorInstanceId.split('|')
      presenceService({ userId, sessionId, group: paths.presencePath.split('/')[1] ?? '', data: presence })
    },
    /** The visitor has done something. */
    goOnlineIfOffline(): void {
      lastActive = Date.now()
      if (!database || heartbeat) return
      database.goOnline()
      setHeartbeat()
      void client.updatePresence({}, false).catch(() => {})
    },
    goOffline(): void {
      clearInterval(heartbeat)
      heartbeat = undefined
      database?.goOffline()
    },
    getVisitorInstanceId: () => paths?.visitorInstanceId ?? '',
    close,
  }
  return client
}

// The client of the outside real-time database. Everything of it is in this file's chunk.
import { deleteApp, initializeApp, setLogLevel } from '@firebase/app'
import { connectAuthEmulator, initializeAuth, inMemoryPersistence, signInWithCustomToken } from '@firebase/auth'
import {
  forceLongPolling,
  forceWebSockets,
  getDatabase,
  goOffline,
  goOnline,
  onChildAdded,
  onDisconnect,
  onValue,
  orderByChild,
  query,
  ref,
  serverTimestamp,
  set,
  startAt,
} from '@firebase/database'
import { newId } from '../../helpers/newId'
import type { ChatInitResult } from '../start/page'

/** The database writes its own time in its place. */
export const SERVER_TIME = serverTimestamp()

// It warns of each app that is closed while it still opens. Who calls hears of all failures anyway.
setLogLevel('error')

export interface Connection {
  options: ChatInitResult['options']
  authKey: string
  /** Where the sign-in is checked, if not at the usual service. */
  identityUrl?: string | undefined
}
export type Database = Awaited<ReturnType<typeof openDatabase>>

export async function openDatabase({ options, authKey, identityUrl }: Connection) {
  const app = initializeApp(options, newId())
  const auth = initializeAuth(app, { persistence: inMemoryPersistence })
  if (identityUrl) connectAuthEmulator(auth, identityUrl, { disableWarnings: true })
  await signInWithCustomToken(auth, authKey).catch(async (error: unknown) => {
    await deleteApp(app)
    throw error
  })
  // Otherwise the client changes to long requests after the first break. Those cost far more: see `takeOtherWay`.
  forceWebSockets()
  const database = getDatabase(app)
  return {
    write: (path: string, value: unknown): Promise<void> => set(ref(database, path), value),
    removeOnDisconnect: (path: string): Promise<void> => onDisconnect(ref(database, path)).remove(),
    /** Hears the items of a list whose time isn't earlier, and all new ones. */
    onItems: (path: string, since: number, hear: (item: unknown) => void): (() => void) =>
      onChildAdded(query(ref(database, path), orderByChild('timestamp'), startAt(since)), item => hear(item.val())),
    onValue: (path: string, hear: (value: unknown) => void): (() => void) =>
      onValue(ref(database, path), found => hear(found.val())),
    goOnline: () => goOnline(database),
    goOffline: () => goOffline(database),
    /** Long requests get through where a network refuses sockets. */
    takeOtherWay(): void {
      forceLongPolling()
      goOffline(database)
      goOnline(database)
    },
    close: () => deleteApp(app),
  }
}

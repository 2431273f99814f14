// A small real-time database. It speaks the protocol of its usual client, so breaks, returns and presence are real.
//
// Messages are JSON. {t: 'c'} ones open the connection. {t: 'd', d: {r, a, b}} asks for an action, and the answer bears
// the same `r`. Without `r`, the server tells of new data.

import { randomUUID } from 'node:crypto'
import type { EventEmitter } from 'node:events'
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { type WebSocket, WebSocketServer } from 'ws'
import { isRecord, own, parseJson } from '../../src/helpers/records'
import { LongRequests } from './longRequests'
import { stored } from './neighbours/database'
import { claimsOf } from './tokens'

type Json = Record<string, unknown>
interface Listener {
  send(message: object): void
  path: string[]
  /** Of a query: the place under which the client keeps it, the field that orders the items, and its first value. */
  tag?: number
  field?: string
  from?: number
}

/**
 * Empty steps fall away, so `/a//b/` and `a/b` both give `a` and `b`.
 */
const steps = (path: unknown): string[] => String(path).split('/').filter(Boolean)
/**
 * A path also counts as below itself. Whole steps are compared, so `rooms/10` isn't below
 * `rooms/1`. An empty `top` has everything below it.
 */
const isBelow = (path: readonly string[], top: readonly string[]): boolean =>
  top.every((step, index) => path[index] === step)

export class Realtime {
  /**
   * The whole tree is in memory only and begins empty with each start of the server.
   */
  private data: Json = {}
  /**
   * The listeners of all connections together, so that a write by one reaches the others. Each
   * connection also keeps a set of its own, to take them out again when it closes.
   */
  private listeners = new Set<Listener>()
  private sockets = new WebSocketServer({ noServer: true })
  /**
   * Connections that come by way of `LongRequests` go through the same `serve`, so both kinds know
   * the same actions and rights.
   */
  longRequests = new LongRequests((line, host) => this.serve(line, host))

  accept(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    this.sockets.handleUpgrade(request, socket, head, connection => this.serve(connection, request.headers.host ?? ''))
  }

  /** Breaks all connections, as a bad line would. */
  cut(): void {
    // Each connection still fires `close`, so its wills are carried out and its listeners removed,
    // just as when a network fails.
    for (const connection of this.sockets.clients) connection.terminate()
    this.longRequests.cut()
  }

  /**
   * Gives null where there is nothing. A record that it finds is the one in the tree and not a
   * copy, so callers must not change it.
   */
  at(path: readonly string[]): unknown {
    return path.reduce<unknown>((value, step) => (isRecord(value) ? own(value, step) : undefined), this.data) ?? null
  }

  /**
   * Puts the value in place of all that was at the path, then tells the listeners. The path needs
   * at least one step. Records missing on the way are made, and a plain value in the way gives
   * place to a record.
   */
  write(path: readonly string[], value: unknown): void {
    const known = stored(withTimes(value))
    const place = path.slice(0, -1).reduce<Json>((parent, step) => {
      const next = own(parent, step)
      const child = isRecord(next) ? next : {}
      parent[step] = child
      return child
    }, this.data)
    const last = path.at(-1)!
    // `stored` gives undefined for what isn't to be kept, and the key then goes, so that `at`
    // answers null for it.
    if (known === undefined) delete place[last]
    else place[last] = known
    // A write at or below a listener's path tells a plain listener just what was written. A query
    // gets the whole item instead, because it has to judge the item by its field: with a query at
    // `a/b`, a write to `a/b/c/d` tells of `a/b/c`. A write above the listener may have changed
    // all it sees, so it gets its own path anew.
    for (const listener of this.listeners) {
      if (isBelow(path, listener.path))
        this.tell(listener, listener.tag ? path.slice(0, listener.path.length + 1) : path)
      else if (isBelow(listener.path, path)) this.tell(listener, listener.path)
    }
  }

  /** Adds an item to a list. Its key grows with the time. */
  push(path: readonly string[], value: Json): void {
    // The milliseconds come first and have the same number of digits, so the order of the keys as
    // text is that of time. The random part keeps two items of one millisecond apart.
    this.write([...path, `${Date.now()}-${randomUUID().slice(0, 8)}`], value)
  }

  private tell(
    { send, path: top, tag, field = '', from = Number.NEGATIVE_INFINITY }: Listener,
    path: readonly string[],
  ): void {
    const value = this.at(path)
    const isWanted = (item: unknown): boolean => isRecord(item) && Number(item[field]) >= from
    const isList = tag !== undefined && path.length === top.length
    // A query hears nothing of an item before its first value. With `from` 100, an item whose
    // field is 99 is passed over. A null does go out, since the client must learn that an item was
    // removed.
    if (tag !== undefined && !isList && value !== null && !isWanted(value)) return
    const wanted =
      isList && isRecord(value) ? Object.fromEntries(Object.entries(value).filter(([, item]) => isWanted(item))) : value
    send({ t: 'd', d: { a: 'd', b: { p: path.join('/'), d: wanted, ...(tag !== undefined && { t: tag }) } } })
  }

  private serve(connection: Pick<WebSocket, 'send' | 'terminate'> & EventEmitter, host: string): void {
    // Within this method, the name hides the `own` that is imported above.
    const own = new Set<Listener>()
    /** What happens when the connection drops, by path. */
    const wills = new Map<string, unknown>()
    // Empty until `auth` succeeds, so before that only the actions in `free` are allowed.
    let paths: string[][] = []
    const send = (message: object): void => connection.send(JSON.stringify(message))
    const mayUse = (path: string[]): boolean => paths.some(top => isBelow(path, top))
    // The same path may be listened to both plainly and by queries, so the tag has to match as
    // well. A Set allows deletion while it is being walked.
    const forget = (path: string, tag: unknown): void => {
      for (const listener of own) {
        if (listener.path.join('/') !== path || listener.tag !== tag) continue
        own.delete(listener)
        this.listeners.delete(listener)
      }
    }

    // Each action gives back its result. A text that isn't empty is the code of an error; an empty
    // text or a record means success.
    const actions: Record<string, (body: Json, path: string[]) => unknown> = {
      s: () => ({}),
      auth: ({ cred }) => {
        const claims = claimsOf(cred)
        if (!claims) return 'expired_token'
        // The rights come from the token alone, and a new token replaces those of the one before.
        paths = (claims['paths'] as string[]).map(steps)
        return { auth: claims }
      },
      unauth: () => {
        paths = []
        return {}
      },
      // The listener is added and gets the present data at once, so the client has its first value
      // before the "ok" for its question.
      q: ({ q, t }, path) => {
        const query = isRecord(q) ? { field: String(q['i']), from: Number(q['sp'] ?? Number.NEGATIVE_INFINITY) } : {}
        const listener: Listener = { send, path, ...query, ...(typeof t === 'number' && { tag: t }) }
        own.add(listener)
        this.listeners.add(listener)
        this.tell(listener, path)
        return {}
      },
      n: ({ t }, path) => {
        forget(path.join('/'), t)
        return {}
      },
      p: ({ d }, path) => {
        this.write(path, d)
        return ''
      },
      // A later will for the same path replaces the earlier one, and `oc` withdraws it again by
      // exactly that path.
      o: ({ d }, path) => {
        wills.set(path.join('/'), d)
        return ''
      },
      oc: (_, path) => {
        wills.delete(path.join('/'))
        return ''
      },
    }
    // These work without rights to a path. `n` needs none, because it can only end listeners of
    // its own connection.
    const free = new Set(['s', 'auth', 'unauth', 'n'])

    let parts: string[] = []
    let missing = 0
    connection.on('message', (raw: Buffer) => {
      const text = raw.toString()
      // Long messages come in parts, after a number that counts them. "0" only keeps the connection open.
      if (!missing && /^\d+$/.test(text)) {
        // With "3", the next three messages are parts: the first two only lower `missing` to 1,
        // and the third is joined with them and parsed. While parts are awaited, one made up of
        // digits is taken as a part and not as a new number.
        missing = Number(text)
        parts = []
        return
      }
      parts.push(text)
      if (missing > 1) {
        missing -= 1
        return
      }
      const message = parseJson(parts.join(''))
      missing = 0
      parts = []
      const asked = isRecord(message) && message['t'] === 'd' && isRecord(message['d']) ? message['d'] : undefined
      if (!asked) return
      const body = isRecord(asked['b']) ? asked['b'] : {}
      const [name, path] = [String(asked['a']), steps(body['p'])]
      // `hasOwn` keeps names such as `constructor`, which each object inherits, from passing for
      // actions.
      const action = Object.hasOwn(actions, name) ? actions[name] : undefined
      const isAllowed = free.has(name) || mayUse(path)
      const result = !action ? 'unknown_action' : isAllowed ? action(body, path) : 'permission_denied'
      const isDone = typeof result !== 'string' || result === ''
      send({ t: 'd', d: { r: asked['r'], b: { s: isDone ? 'ok' : result, d: isDone ? result : '' } } })
    })
    connection.on('error', () => connection.terminate())
    connection.on('close', () => {
      // The listeners go first, so that the wills below aren't sent to the connection that has
      // just closed. The wills pass through `write`, so a time asked for in one is that of the
      // break and not that of its arrival.
      for (const listener of own) this.listeners.delete(listener)
      for (const [path, value] of wills) this.write(steps(path), value)
    })
    send({ t: 'c', d: { t: 'h', d: { ts: Date.now(), v: '5', h: host, s: randomUUID() } } })
  }
}

/** Puts the server's time where the client asks for it. */
function withTimes(value: unknown): unknown {
  // Walks down through nested records, so `{ at: { '.sv': 'timestamp' } }` becomes a record whose
  // `at` is the present time in milliseconds.
  if (!isRecord(value)) return value
  if (value['.sv'] === 'timestamp') return Date.now()
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, withTimes(item)]))
}

// When the live connection is loaded, and what it does while the visitor comes and goes.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createBus } from '../messages/bus'
import type { Http } from '../server/http'
import type { ChatInitResult } from '../start/page'
import { createPhases } from '../start/phases'
import { createRealtimeClient } from './client'
import type { Database } from './database'
import { startRealtime } from './start'

// The clock is faked along with the timers, so `Date.now()` moves on as a test advances them. The
// client measures the visitor's rest by it.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * Runs `startRealtime` on a bare event target. `events` holds the answers to the looks for news,
 * where null means none; `asked` collects the path of each request.
 */
function begin({ events = [null] as unknown[], isLean = true } = {}) {
  const window = new EventTarget() as Window
  const load = vi.fn(async () => {})
  const asked: string[] = []
  const http: Http = async (_, path) => {
    asked.push(path)
    if (path.includes('real-time-tokens'))
      return { options: { apiKey: 'k', databaseURL: 'https://db.example/' }, authKey: 'a', eventsPath: '/sites/s' }
    if (path.includes('verifyCustomToken')) return { idToken: 't' }
    // The last answer stays for all further looks: `[null, { one: {} }]` gives nothing first, then
    // news.
    return events.length > 1 ? events.shift() : events[0]
  }
  const phases = createPhases()
  const bus = createBus()
  const options = { phases, bus, http, load, identityUrl: '', chatToken: 'c', isLean, onActionButton: () => {} }
  startRealtime(window, options)
  return { window, load, asked }
}

// `after` is the time in milliseconds until the code loads. 2500 is the wait between the two
// looks, half of the 5000 after which it loads in any case.
test.each<[claim: string, options: object, after: number]>([
  ['without the check it loads at once', { isLean: false }, 0],
  ['with news too', { events: [{ one: {} }] }, 0],
  ['without news after the second look', {}, 2500],
  ['news may come between the two', { events: [null, { one: {} }] }, 2500],
])('%s', async (_, options, after) => {
  const { load } = begin(options)
  // Stops one millisecond early, at 2499 for 2500, and the 2 more below pass the mark. Advancing
  // by 0 still lets pending promises settle.
  await vi.advanceTimersByTimeAsync(Math.max(0, after - 1))
  expect(load.mock.calls.length > 0).toBe(!after)
  await vi.advanceTimersByTimeAsync(2)
  expect(load).toHaveBeenCalled()
})

test('a visitor who comes near waits for nothing, and the looks end', async () => {
  const { window, load, asked } = begin()
  await vi.advanceTimersByTimeAsync(0)
  // The two requests for tokens and the first look have been made by now.
  const before = asked.length
  window.dispatchEvent(new Event('mouseover'))
  expect(load).toHaveBeenCalled()
  // Long enough for the wait after the first look to end. The loop then sees that loading has
  // begun and asks no more.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(asked).toHaveLength(before)
})

const start = { messagePath: 'm', presencePath: 'sites/p/v', visitorInstanceId: 'v|s' } as ChatInitResult
/**
 * A client on a database that only logs its calls. `tell` plays the database's report on whether
 * the line is open.
 */
function connect() {
  const log: string[] = []
  let tell: (isConnected: unknown) => void = () => {}
  const open = async () =>
    ({
      write: async (path: string, { pageName }: { pageName: string }) => void log.push(`${path} ${pageName}`),
      removeOnDisconnect: async () => void log.push('will'),
      onItems: () => () => {},
      onValue: (_: string, hear: typeof tell) => {
        tell = hear
        return () => void log.push('deaf')
      },
      goOnline: () => void log.push('online'),
      goOffline: () => void log.push('offline'),
      takeOtherWay: () => void log.push('other way'),
      close: async () => void log.push('closed'),
    }) as unknown as Database
  const client = createRealtimeClient({ open, serverTime: 'now', breadcrumb: () => {} })
  // Wrapped, because each `subscribe` puts a new listener into the variable; handing out its
  // present value would give the empty function for good.
  return { client, log, tell: (isConnected: boolean) => tell(isConnected) }
}

test('what is known of the visitor before the connection stands is told as soon as it does', async () => {
  const { client, log, tell } = connect()
  await client.updatePresence({ pageName: 'Home' })
  expect(log).toEqual([])
  await client.init(start)
  const onReturn = vi.fn()
  client.subscribe(0, () => {}, onReturn)
  tell(true)
  // The order counts: removal on disconnect must be arranged before the presence is written.
  expect(log).toEqual(['will', 'sites/p/v Home'])
  tell(false)
  tell(true)
  // The first opening of the line is no return, so only the second one counts.
  expect(onReturn).toHaveBeenCalledOnce()
  // A merge of visitors begins a new connection, and the old one is no more.
  await client.init(start)
  expect(log.slice(-2)).toEqual(['deaf', 'closed'])
})

test.each([
  ['where no line has ever opened, it takes another way', false],
  ['but not after a break, even in a new connection', true],
])('%s', async (_, hadLine) => {
  const { client, log, tell } = connect()
  // The second connection never gets a line. What the first one learned is kept in the client, not
  // in the connection, and decides whether the timer acts.
  for (const isOpen of [hadLine, false]) {
    await client.init(start)
    client.subscribe(0, vi.fn(), vi.fn())
    tell(isOpen)
  }
  await vi.advanceTimersByTimeAsync(60_000)
  // One entry, not two, where no line opened: the second `init` closes the first connection and
  // clears its timer.
  expect(log.filter(entry => entry === 'other way')).toHaveLength(hadLine ? 0 : 1)
})

test('after two hours without a sign of him it rests, and his next click wakes it', async () => {
  const { client, log } = connect()
  await client.init(start)
  // The heartbeat checks every 90 seconds. Its 80th beat falls on minute 120 exactly, the first at
  // which the client rests, so 119 minutes are too few and 122 enough.
  await vi.advanceTimersByTimeAsync(119 * 60_000)
  expect(log).not.toContain('offline')
  await vi.advanceTimersByTimeAsync(3 * 60_000)
  expect(log.at(-1)).toBe('offline')
  client.goOnlineIfOffline()
  // Not the last entry, since waking also writes the presence right after going online.
  expect(log).toContain('online')
})

/*
 * Runs the senders, the stay reports, the visit times and the network speeds without a browser
 * page. Most tests start with open, which builds a small window, creates real senders on it and
 * collects what they send. The beacon function splits each address into its query parameters, so
 * numbers come back as text in the expectations. The clock is faked around each test, which lets
 * an hour pass at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { speedOf } from './network'
import { reportStay } from './presence'
import { createSenders } from './senders'
import { sinceLastVisit } from './timings'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * Without a policy the consent manager answers with undefined, and reports go out. An empty policy
 * object refuses them. The timers are looked up at each call, so the window gets the faked ones.
 */
function open({ policy, ...session }: { policy?: object; pn?: number } = {}) {
  const sent: Record<string, string>[] = []
  const sendBeacon = (address: string) => void sent.push(Object.fromEntries(new URL(address).searchParams))
  const window = {
    quvBiSession: { viewerSessionId: '0000000a-1', initialTimestamp: Date.now(), sendBeacon, ...session },
    performance,
    setInterval,
    clearInterval,
    consentPolicyManager: { getCurrentConsentPolicy: () => ({ policy }) },
    rendererModel: { metaSiteId: 'meta', userId: 'owner', siteInfo: { siteId: 'site' }, premiumFeatures: [] },
    serviceTopology: { biServerUrl: 'https://bi.example/' },
    location: { hash: '' },
  } as unknown as Window
  return { window, sent, ...createSenders(window, {}) }
}

test('an event of site code has the names that the service knows', () => {
  const { sendBI, sent } = open()
  sendBI('ugc-viewer', 432, 42, { dc: 'north', stage: 'a&b' }, 10)
  // For this session the ratio 10 lets an event through and 3 holds it back, so one report is
  // expected.
  sendBI('ugc-viewer', 432, 42, {}, 3)
  expect(sent).toEqual([
    expect.objectContaining({ server: 'north', stage: 'a&b', evid: '432', src: '42', uid: 'owner', did: 'site' }),
  ])
  const refusing = open({ policy: {} })
  refusing.sendBI('ugc-viewer', 432, 42, {})
  expect(refusing.sent).toEqual([])
})

// Of 1024 characters, a first value of 2000 takes all, and the second still gets its 32. After
// 1000, 24 are left, but the least of 32 applies. Values of 20 fit uncut.
test.each([
  [
    [2000, 100],
    [1024, 32],
  ],
  [
    [1000, 100],
    [1000, 32],
  ],
  [
    [1000, 20, 20],
    [1000, 20, 20],
  ],
])('the values of an error share their room: %s', (given, expected) => {
  const { sendError, sent } = open()
  sendError({ errorName: 'LOST', errorCode: 1 }, ...given.map(length => 'a'.repeat(length)))
  expect(given.map((_, index) => sent[0]![`p${index + 1}`]!.length)).toEqual(expected)
  expect(sent[0]).toMatchObject({ errn: 'LOST', sev: '40', evid: '10' })
})

test.each([
  ['on a page that never finishes', {}, 60],
  ['on the next page', { pn: 2 }, 6],
])('a visitor who stays is heard for a while: %s', (_, session, expected) => {
  const told: unknown[] = []
  reportStay(open(session).window, (...event) => told.push(event))
  // An hour holds 720 ticks, far more than either limit. No timer may be left, which shows that
  // the interval ended itself.
  vi.advanceTimersByTime(3_600_000)
  expect([told.length, vi.getTimerCount()]).toEqual([expected, 0])
})

test('the time of a visit is kept for the next one, until the visitor withdraws his consent', () => {
  const kept = new Map<string, string>()
  const localStorage = {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, text: string) => void kept.set(key, text),
    removeItem: (key: string) => void kept.delete(key),
  }
  // The window hands out this very object, so changing it below acts as the withdrawal.
  const policy = { analytics: true, functional: true }
  const window = Object.assign(new EventTarget(), open({ policy }).window, { localStorage }) as unknown as Window
  expect(sinceLastVisit(window)).toBeUndefined()
  vi.advanceTimersByTime(5000)
  expect(sinceLastVisit(window)).toBe(5)
  policy.analytics = false
  // The listener that sinceLastVisit added removes the time. An empty map also shows that the key
  // for trying out the storage is gone.
  window.dispatchEvent(new Event('consentPolicyChanged'))
  expect(kept.size).toBe(0)
})

test('the speed of a network is told by its middle', () => {
  const files = [5, 40, 9, 10].map(wait => ({
    startTime: 1,
    requestStart: 2,
    responseStart: 2 + wait,
    responseEnd: 50,
    transferSize: 10,
  }))
  // The sorted waits are 5, 9, 10 and 40: the middle is 9.5, rounded to 10, while the slow file
  // pulls the mean up to 16.
  expect(speedOf(files as unknown as PerformanceResourceTiming[])).toEqual({
    nrqs: 4,
    tbd: 40,
    tld: 49,
    mttfb: 10,
    attfb: 16,
  })
})

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Fields, factory, getCommonConfigValue, manager, setHost } from '.'
import { ConsentPolicyAccessor, shouldMuteByCategory } from './consent'
import type { BiLogger } from './logger'

const sent: { address: string; body: any }[] = []
let page: EventTarget
let policy: object | undefined
let takesBeacons = true

beforeEach(() => {
  vi.useFakeTimers()
  sent.length = 0
  policy = undefined
  takesBeacons = true
  page = new EventTarget()
  vi.stubGlobal('navigator', {
    sendBeacon: (address: string, body?: string) =>
      takesBeacons && sent.push({ address, body: body && JSON.parse(body) }) > 0,
  })
  vi.stubGlobal('document', { cookie: '_quvCIDX=ann; _quvUIDX=x|user|y' })
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
  // The consent accessor keeps the manager that it found first, so all tests share this one.
  vi.stubGlobal('consentPolicyManager', {
    getCurrentConsentPolicy: () => ({ policy }),
    _getConsentPolicyHeader: () => ({ 'consent-policy': 'header' }),
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})
const queryOf = ({ address }: { address: string }): Fields =>
  Object.fromEntries(new URLSearchParams(address.split('?')[1]))

test('an event tells what its factory knows, then its own', async () => {
  setHost('https://www.bakery.example/bi/')
  const made = factory().updateDefaults({ bsi: () => 'session|1' })
  const { log } = made.logger()
  made.updateDefaults({ late: Promise.resolve('yes') })
  await log({ src: 42, evid: 351, text: 'a&b=c', gone: undefined }, { endpoint: 'ugc-viewer' })
  expect(sent[0]!.address).toMatch(
    /^\/\/www\.bakery\.example\/bi\/ugc-viewer\?bsi=session%7C1&_brandId=quv&_ms=\d+&_client_id=ann&_uuid=user&/,
  )
  expect(queryOf(sent[0]!)).toMatchObject({ late: 'yes', src: '42', text: 'a&b=c', gone: 'undefined', _lv: '2.0.875' })
  await log({ src: 42 })
  expect(queryOf(sent[1]!)['_']).not.toBe(queryOf(sent[0]!)['_'])
})

test('an event can be logged by its key', async () => {
  const { log } = factory()
    .setEvents({ opened: { evid: 524, from: 'map' } })
    .logger()
  await log('opened', { from: 'call' })
  expect(queryOf(sent[0]!)).toMatchObject({ evid: '524', from: 'call' })
  expect(() => log('constructor')).toThrow("Event with key 'constructor' not found in event map.")
})

test('events wait for each other, and arrive with their own times', async () => {
  const { log } = factory({ useBatch: true, endpoint: 'all' })
    .updateDefaults({ now: () => Date.now(), plain: 1 })
    .logger()
  const settled: number[] = []
  for (const evid of [1, 2, 3]) {
    void log({ evid }, { endpoint: evid === 2 ? 'own' : undefined } as Fields).then(() => settled.push(evid))
    await vi.advanceTimersByTimeAsync(100)
  }
  await vi.advanceTimersByTimeAsync(150)
  expect(sent).toEqual([])
  await vi.advanceTimersByTimeAsync(50)
  expect(settled).toEqual([1, 2, 3])
  const [{ address, body }] = sent as [(typeof sent)[0]]
  expect([address.split('/').at(-1), body.dt, body.g]).toEqual([
    'all',
    500,
    { plain: 1, _client_id: 'ann', _uuid: 'user' },
  ])
  expect(body.e.map(({ dt, f }: any) => [dt, f.evid, f._rp])).toEqual([
    [0, 1, 'all'],
    [100, 2, 'own'],
    [200, 3, 'all'],
  ])
  expect(body.e[1].f.now - body.e[0].f.now).toBe(100)
})

test.each(['pagehide', 'visibilitychange'])('what waits leaves with the visitor: %s', event => {
  void factory({ useBatch: true }).logger().log({ evid: 1 })
  page.dispatchEvent(new Event(event))
  // The batch must be sent at once: nothing later runs on a page that was left.
  expect(sent).toHaveLength(1)
})

test('a page that always has something to tell is heard all the same', async () => {
  const { log } = factory({ useBatch: true }).logger()
  for (let time = 0; time < 12_000; time += 200) {
    void log({ evid: 1 })
    await vi.advanceTimersByTimeAsync(200)
  }
  expect(sent.length).toBe(2)
})

test.each<[string, object | undefined, (string | undefined)[]]>([
  ['no policy', undefined, ['essential', 'functional', 'analytics', undefined]],
  ['no analytics', { essential: true, functional: true, analytics: false }, ['essential', 'functional']],
  ['no choice in a policy', { essential: true }, ['essential']],
])('%s decides which events leave', async (_, given, expected) => {
  policy = given
  const { log } = factory()
    .withNonEssentialContext({ visitorId: () => 'ann' })
    .logger()
  for (const category of ['essential', 'functional', 'analytics', undefined])
    await log({ category: String(category) }, { category })
  expect(sent.map(report => queryOf(report)['category'])).toEqual(expected.map(String))
  const { _visitorId, _client_id, _uuid } = queryOf(sent[0]!)
  expect([_visitorId, _client_id, _uuid]).toEqual(given ? [undefined, undefined, undefined] : ['ann', 'ann', 'user'])
})

test('whoever reports hears of no failure on the way, but of his own mistakes', async () => {
  takesBeacons = false
  vi.stubGlobal(
    'Image',
    class {
      onerror = () => {}
      set src(_: string) {
        this.onerror()
      }
    },
  )
  const failures: unknown[] = []
  const made = factory().onError(error => failures.push(String(error)))
  await made.logger().log({ evid: 1 })
  expect(failures).toEqual(['Error: Transport Error: Cannot send bi using pixel'])

  const never = made
    .updateDefaults({ never: new Promise(() => {}) })
    .logger()
    .log({ evid: 1 })
  const told = expect(never).rejects.toThrow("Cannot get default value 'never for BI Event'")
  await vi.advanceTimersByTimeAsync(5000)
  await told
  expect(() => made.logger().log(undefined as never)).toThrow('Event object or event key must be provided.')
  await made
    .setMuted(true)
    .logger()
    .log(undefined as never)
  expect(() => factory({ publishMethod: 'pigeon' as never })).toThrow('Unsupported publish method "pigeon"')
})

test('a frame may take over the sending', async () => {
  const posted: unknown[] = []
  const logger = factory({ publishMethod: 'postMessage' })
    .withPublishFunction({ postMessage: message => posted.push(message) })
    .withTransformer({ postMessage: event => ({ type: 'reportBI', evid: event['evid'] }) })
    .logger()
  await logger.log({ evid: 1 })
  expect([posted, sent]).toEqual([[{ type: 'reportBI', evid: 1 }], []])
})

test('every new logger is announced', () => {
  const heard: BiLogger[] = []
  manager.onLoggerCreated(logger => heard.push(logger))
  factory().logger()
  manager.reset()
  factory().logger()
  expect(heard).toHaveLength(1)
})

test("an application's frame asks the service's library", () => {
  const commonConfig = { getAll: () => ({ brand: 'bramlo' }) }
  const Utils = { getCurrentConsentPolicy: () => ({ essential: true, analytics: false }), commonConfig }
  const accessor = new ConsentPolicyAccessor({ Quv: { Utils } })
  expect([accessor.getCurrentConsentPolicy().analytics, accessor.getConsentPolicyHeader(true)]).toEqual([false, ''])
  vi.stubGlobal('Quv', { Utils })
  expect([getCommonConfigValue('brand'), getCommonConfigValue('other')]).toEqual(['bramlo', undefined])
  expect(shouldMuteByCategory('essential')).toBe(false)
})

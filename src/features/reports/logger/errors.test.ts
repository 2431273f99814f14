// Checks that errors reach the service in order, once, with their callers' details and without secrets.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { takeConsole } from '../../../../tests/console'
// The client is hundreds of files. Where no earlier test has read them, that can take longer than a test waits.
import './errorService'
import { lateService } from './lateService'
import { createViewerLogger } from './viewerLogger'

let sent: Record<string, any>[] = []
beforeEach(() => {
  sent = []
  vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
    sent.push(JSON.parse(body.split('\n')[2]!))
    return new Response('{}')
  })
})
afterEach(() => vi.unstubAllGlobals())

const site = {
  metaSiteId: 'm',
  geo: 'PRT',
  siteInfo: { siteId: 's' },
  pageList: { pages: [{}, {}] },
  clientSpecMap: { 3: { type: 'onboarding', inUse: true } },
}
function open(search = '', more: object = {}) {
  const events = new EventTarget()
  const window = Object.assign(events, {
    setTimeout: () => 0,
    location: new URL(`https://a.example/shop${search}`),
    navigator: { userAgent: 'Chrome/120.0.0.0' },
    errorServiceAddress: 'https://key@errors.example/1',
    feskBase: 'https://static.example/quv-fesk/1.2.3/',
    rendererModel: site,
    publicModel: { externalBaseUrl: 'https://a.example', siteRevision: 4, deviceInfo: { deviceType: 'Desktop' } },
    ...more,
  })
  const logger = createViewerLogger({ isDebug: false, isLocal: false }, window as unknown as Window)
  return {
    ...logger,
    throw: (type: string, event: object) => events.dispatchEvent(Object.assign(new Event(type), event)),
  }
}
const arrived = (count: number) => vi.waitFor(() => expect(sent).toHaveLength(count))

test('an error tells its release, its site and its groups, and a loop of it is one', async () => {
  const { captureError, breadcrumb, setGlobalsForErrors } = open('?token=t0p#x')
  breadcrumb('before')
  setGlobalsForErrors({ tags: { modernBundle: true } })
  for (let i = 0; i < 1000; i++) captureError(new Error('broken'), { tags: { a: 'x', b: 'y' }, level: 'warning' })
  captureError(new Error('other'), { tags: { a: 'x' }, groupErrorsBy: 'values' })
  await arrived(2)
  expect(sent).toMatchObject([
    {
      level: 'warning',
      release: '1.2.3',
      user: { id: 'https://a.example' },
      fingerprint: ['{{ default }}', 'a', 'b'],
      exception: { values: [{ value: 'broken' }] },
      breadcrumbs: [{ message: 'before' }],
      request: { url: 'https://a.example/shop?token' },
      tags: {
        a: 'x',
        numberOfPages: 2,
        revision: 4,
        isFromTobril: true,
        deviceType: 'Desktop',
        environment: 'Production',
        userAgent: 'Chrome/120.0.0.0',
        modernBundle: true,
      },
    },
    { level: 'error', fingerprint: ['{{ default }}', 'x'] },
  ])
  expect(takeConsole()).toHaveLength(1001)
})

test("what nobody caught arrives too, but nothing of the visitor's extensions and apps or of browser rules", async () => {
  const earlyFaults = [new Event('popstate'), Object.assign(new Event('error'), { error: new Error('before us') })]
  const { throw: fail, enrichError } = open('', { earlyFaults })
  const error = new Error('Fetch failed.')
  enrichError(error, {
    tags: { failedRequestUrl: '/a' },
    extra: { failedRequest: { method: 'GET' } },
    fingerprint: ['/a'],
  })
  for (const file of ['chrome-extension://abc/a.js', 'iabjs://performance_logger'])
    fail('error', { error: Object.assign(new Error('x'), { stack: `Error: x\n    at f (${file}:1:2)` }) })
  fail('error', { error: new ReferenceError("Can't find variable: _AutofillCallbackHandler") })
  fail('error', { message: 'Script error.' })
  fail('unhandledrejection', { reason: new Error('The play() request was interrupted by a call to pause().') })
  fail('unhandledrejection', { reason: error })
  fail('unhandledrejection', { reason: new Response('', { status: 404, statusText: 'Not Found' }) })
  await arrived(3)
  expect(sent).toMatchObject([
    { tags: { uncaught: 'error' }, exception: { values: [{ value: 'before us' }] } },
    {
      tags: { failedRequestUrl: '/a' },
      extra: { failedRequest: { method: 'GET' } },
      fingerprint: ['{{ default }}', '/a'],
    },
    { exception: { values: [{ value: 'Fetch failed. Status: 404. Reason: Not Found.' }] } },
  ])
})

test('nothing secret leaves', async () => {
  const { captureError, breadcrumb } = open('?forgotPasswordToken=s3cret')
  breadcrumb('to /a?token=s3cret', { headers: { Authorization: 'Bearer s3cret' } })
  const cause = new Error('no answer at https://b.example/?instance=s3cret')
  captureError(new Error('ann.s3cret@mail.example', { cause }), {
    tags: { address: '/a?x=s3cret' },
    extras: { instance: 's3cret', nested: [{ password: 's3cret', visitor: '+351 912 345 678' }] },
  })
  await arrived(1)
  expect(JSON.stringify(sent)).not.toMatch(/s3cret|912 345/)
  takeConsole()
})

test('who leaves before the client has come sends what waits himself, once', async () => {
  const beacons: [string, string][] = []
  const navigator = {
    userAgent: 'Chrome/120.0.0.0',
    sendBeacon: (...given: [string, string]) => beacons.push(given) > 0,
  }
  const setTimeout = (act: () => void) => void act()
  const { captureError, appLoaded, throw: fail } = open('?token=s3cret', { navigator, setTimeout })
  appLoaded()
  await vi.dynamicImportSettled()
  const cause = new Error('no answer at https://b.example/?instance=s3cret')
  const error = new Error('broken', { cause })
  error.stack = 'Error: broken\n    at act (https://a.example/b.js:1:2)\n    at https://a.example/b.js:3:4'
  captureError(error, { tags: { a: 'x' }, extras: { password: 's3cret' } })
  fail('pagehide', {})
  fail('pagehide', {})
  await vi.dynamicImportSettled()
  expect([beacons.length, sent, JSON.stringify(beacons).includes('s3cret')]).toEqual([1, [], false])
  const [address, body] = beacons[0]!
  expect(address).toBe('https://errors.example/api/1/envelope/?sentry_version=7&sentry_key=key')
  const [head, type, event] = body.split('\n').map(line => JSON.parse(line))
  expect([head.event_id, type]).toEqual([event.event_id, { type: 'event' }])
  expect(event).toMatchObject({
    release: '1.2.3',
    level: 'error',
    fingerprint: ['{{ default }}', 'a'],
    tags: { a: 'x', numberOfPages: 2 },
    exception: { values: [{ value: expect.stringContaining('no answer') }, { type: 'Error', value: 'broken' }] },
  })
  expect(event.exception.values[1].stacktrace.frames).toEqual([
    { function: '?', filename: 'https://a.example/b.js', lineno: 3, colno: 4 },
    { function: 'act', filename: 'https://a.example/b.js', lineno: 1, colno: 2 },
  ])
  takeConsole()
})

const policy = (essential: boolean) => ({
  consentPolicyManager: { getCurrentConsentPolicy: () => ({ policy: { essential } }) },
})
test.each([
  ['a visitor who refuses all', '', policy(false), 0],
  ['one who takes what must be', '', policy(true), 1],
  ['a page under test', '?suppressbi=true', {}, 0],
])('%s', async (_, search, more, count) => {
  const { captureError } = open(search, more)
  captureError(new Error('first'))
  await vi.dynamicImportSettled()
  await new Promise(resolve => setTimeout(resolve, 50))
  expect([sent.length, takeConsole().length]).toEqual([count, 1])
})

test('code that does not come is asked for again, and one report that fails keeps no other back', async () => {
  const heard: string[] = []
  let tries = 0
  const service = lateService(async () => {
    if (++tries < 3) throw new Error('offline')
    return heard
  })
  service.tell(list => list.push('first'))
  service.tell(() => {
    throw new Error('broken')
  })
  service.tell(list => list.push('second'))
  service.load()
  await vi.waitFor(() => expect(takeConsole().join()).toContain('offline'))
  service.load()
  await vi.waitFor(() => expect(heard).toEqual(['first', 'second']))
  service.tell(list => list.push('third'))
  expect([heard.at(-1), tries, takeConsole().join()]).toEqual([
    'third',
    3,
    expect.stringContaining('A report was lost.'),
  ])
})

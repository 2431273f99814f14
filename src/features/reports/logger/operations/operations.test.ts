// Checks the events of an application's logger: phases of loading, and interactions.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { takeConsole } from '../../../../../tests/console'
import type { Fields } from '../../biLogger'
import type { ReportingWindow } from '../siteContext'
import { createViewerLogger } from '../viewerLogger'
import { create, phasesConfig, reportAppLoadStarted } from '.'
import type { AppLoggerOptions } from './appLogger'
import { analyseNetwork } from './networkAnalysis'
import { presetLoader, renumbered } from './presets'
import { openServerOperations } from './serverOperations'

/**
 * Replaced within tests. The stubbed consent manager reads the variable at each call, so a change
 * also reaches loggers that are already open.
 */
let policy = { essential: true, functional: true, analytics: true }
/**
 * The clock of the loggers that `open` makes. It moves only when a test sets it, apart from the
 * fake timers.
 */
let now = 0
/**
 * Empty by default: there is neither a navigation entry nor a resource, so a finished load adds no
 * network event.
 */
const resources = vi.fn((): object[] => [])
beforeEach(() => {
  vi.useFakeTimers()
  policy = { essential: true, functional: true, analytics: true }
  now = 100
  // Stands for what the page's head script left. The fraction in 40.7 shows the rounding down to
  // 40, and `early` is an interaction that no logger started.
  vi.stubGlobal('suvaro', {
    apps: { shop: { startLoadTime: 40.7, interactions: { early: { timestamp: 60 } } } },
    sessionId: 'session',
  })
  vi.stubGlobal('consentPolicyManager', { getCurrentConsentPolicy: () => ({ policy }) })
  vi.spyOn(performance, 'getEntriesByType').mockImplementation(resources as never)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Opens a logger, and lists its events by the names of their numbers, with name or duration and endpoint. */
function open(options: AppLoggerOptions = {}) {
  const sent: Fields[] = []
  // The endpoint and the category are merged into the event, so that tests can check them like
  // fields.
  const log = async (event: Fields, context: Fields) => void sent.push({ ...event, ...context })
  const biLoggerFactory = { logger: () => ({ log: log as never, flush: async () => {} }) }
  // The given options come last, so a test can replace the preset or the clock.
  const logger = create('shop', { presetType: 'FESK', now: () => now, biLoggerFactory, ...options })!
  const told = () =>
    sent.splice(0).map(({ evid, name, duration }) => [evid, name, duration].filter(value => value !== undefined))
  return { logger, sent, told }
}

// Loading began at 40, so the code-parsing phase takes 100 - 40 = 60. `code` runs from 100 to 150.
// The start of `render` doesn't end it here: its 50 is told only after the caller's own finish.
test('the time before the first phase is a phase, and callers end their own', () => {
  const { logger, told } = open({ phasesConfig: phasesConfig.SEND_START_AND_FINISH })
  logger.appLoadingPhaseStart('code')
  now = 150
  logger.appLoadingPhaseStart('render')
  logger.appLoadingPhaseFinish('code')
  expect(told()).toEqual([
    [22, 'code-parsing-phase', 60],
    [28, 'code'],
    [28, 'render'],
    [22, 'code', 50],
  ])
  expect(() => logger.appLoadingPhaseFinish('paint')).toThrow("Phase paint doesn't exist")
})

// `render` ends `code` after 50, and `appLoaded` ends `render` after 190 - 150 = 40. The whole
// load is 190 - 40 = 150. The second `appLoaded` adds no event.
test("or each phase ends the one before it, and the application's load the last", () => {
  const { logger, told } = open()
  logger.appLoadingPhaseStart('code')
  now = 150
  logger.appLoadingPhaseStart('render')
  now = 190
  void logger.appLoaded()
  void logger.appLoaded()
  expect(told()).toEqual([
    [22, 'code-parsing-phase', 60],
    [28, 'code'],
    [22, 'code', 50],
    [28, 'render'],
    [22, 'render', 40],
    [23, 150],
  ])
  // Callers may not finish phases in the default mode, even one that exists.
  expect(() => logger.appLoadingPhaseFinish('render')).toThrow('SEND_START_AND_FINISH')
})

test('applications within one are told once each, under their own names', () => {
  const { logger, sent } = open({ isServerSide: true, isPersistent: true, presetType: 'DEFAULT' })
  void logger.appLoadStarted()
  void logger.appLoadStarted({ appId: 'chat' })
  void logger.appLoadStarted({ appId: 'chat' })
  // The lengths of the lists must match too, so this also proves that the second start of `chat`
  // was dropped.
  expect(sent).toMatchObject([
    { appName: 'shop_ssr', evid: 14, session_id: 'session', endpoint: 'performance', category: 'essential' },
    { appName: 'chat_ssr', appId: 'chat' },
  ])
})

test('interactions tell how long they took, wherever they began, and when they take too long', () => {
  const hooks = { endHook: vi.fn(), timeoutHook: vi.fn() }
  const { logger, sent, told } = open(hooks)
  // Only this id is kept. The timer of `search` is left to run out.
  const { timeoutId } = logger.interactionStarted('pay', { interactionTimeout: 500 })
  logger.interactionStarted('search', { interactionTimeout: 500 })
  now = 130
  logger.interactionEnded('pay', { timeoutId: timeoutId! })
  logger.interactionEnded('early')
  logger.interactionEnded('never begun')
  // Past the limit of 500 for both: `pay` stays silent because its timer was cleared.
  vi.advanceTimersByTime(600)
  // Must come before `told()`, which empties the list.
  expect(sent.at(-1)).toMatchObject({ evid: 26, interactionName: 'search', errorType: 'timeout' })
  // `pay` took 130 - 100 = 30, and `early` 130 - 60 = 70 by the shared record. The last event has
  // its name in `interactionName`, so just its number is listed.
  expect(told()).toEqual([
    [24, 'pay'],
    [24, 'search'],
    [25, 'pay', 30],
    [25, 'early', 70],
    [25, 'never begun', ''],
    [26],
  ])
  expect([hooks.endHook.mock.calls[0], hooks.timeoutHook.mock.calls]).toEqual([
    [{ name: 'pay', duration: 30, timeout: 500 }],
    [[{ name: 'search', timeout: 500 }]],
  ])
})

test('several interactions of one name all tell how long they took', () => {
  const { logger, told } = open()
  // The loop assigns the shared clock itself. The first end, at 120, closes the start at 110, and
  // the second, at 150, the one at 100.
  for (now of [100, 110]) logger.interactionStarted('load')
  for (now of [120, 150]) logger.interactionEnded('load')
  expect(told()).toEqual([
    [24, 'load'],
    [24, 'load'],
    [25, 'load', 10],
    [25, 'load', 50],
  ])
})

test("what callers add needs the visitor's consent", () => {
  const { logger, sent } = open({ customParams: { a: 1 } })
  // Text is parsed and merged with the logger's own object, and both arrive as one JSON string.
  logger.interactionStarted('pay', { customParams: '{"b":2}' })
  // Without this consent the event still goes out, only without the additional values.
  policy = { ...policy, analytics: false }
  logger.interactionStarted('pay')
  expect(sent.map(({ customParams }) => customParams)).toEqual(['{"a":1,"b":2}', undefined])
  // Now the whole event is held back, so the count stays at two.
  policy = { ...policy, essential: false }
  logger.interactionStarted('pay')
  expect(sent).toHaveLength(2)
})

test("a widget's logger has a name and a time of its own", () => {
  const { logger, sent } = open()
  logger
    .getLoggerForWidget({ appId: 'shop', widgetId: 'cart' })
    .appLoadingPhaseStart('draw', { paramsOverrides: { more: 1 } })
  // The name is joined from `appId` and `widgetId`, while the session is that of the parent.
  expect(sent.at(-1)).toMatchObject({ appName: 'shop_cart', name: 'draw', session_id: 'session', more: 1 })
})

test('records of what measures the page leave as they come, if anybody knows their kind', async () => {
  // Of the three, one has a known kind, one has no event number, and one fails. Just the first may
  // become an event, and the failure must not surface as an unhandled rejection.
  const measurements = [{ entryType: 'loaded', tti: 5 }, { entryType: 'other' }].map(record => Promise.resolve(record))
  vi.stubGlobal('quvPerformanceMeasurements', [...measurements, Promise.reject(new Error('unknown here'))])
  const { sent } = open({ reportBlackbox: true })
  // Advancing by zero lets the promises' callbacks run.
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toMatchObject([{ evid: 502, tti: 5, endpoint: 'bpm' }])
})

test('an application that has no logger yet says that it starts', () => {
  const sendBeacon = vi.fn(() => true)
  vi.stubGlobal('navigator', { sendBeacon })
  // The value holds a `&` and a second `evid`. It must arrive encoded, or it would read as a
  // parameter of its own.
  reportAppLoadStarted('chat', { presetType: 'OOI', paramsOverrides: { name: 'a&evid=1' } })
  expect(sendBeacon.mock.calls.join()).toMatch(
    /\/widget-performance\?appName=chat&src=72&evid=61&session_id=session&_=[\d.]+&name=a%26evid%3D1/,
  )
  expect([create(''), create('a.b')?.getAppName()]).toEqual([null, 'a-b'])
})

test("an unknown family has the usual numbers, and another family's logger replaces them", () => {
  // `constructor` is inherited by ordinary objects, so a careless lookup would find a function
  // instead of falling back to the usual preset.
  expect([presetLoader('constructor').appLoadStart, presetLoader().loadPhaseStart]).toEqual([
    { eventId: 14 },
    { eventId: 12 },
  ])
  // 14 and 18 get the numbers of the other family, while 23 stays as it is.
  expect([14, 18, 23].map(id => renumbered(id, presetLoader('DS')))).toEqual([31, 37, 23])
})

/**
 * By default a loaded file of 10 bytes over HTTP/2 that took 100 milliseconds. `more` replaces
 * single values, even with undefined.
 */
const entry = (initiatorType: string, name: string, more: object = {}) => ({
  initiatorType,
  name,
  startTime: 0,
  responseEnd: 100,
  transferSize: 10,
  requestStart: 1,
  nextHopProtocol: 'h2',
  ...more,
})
/**
 * Both values must be zero, and the host foreign, for a file to count as silent. A zero size alone
 * means that it came from the cache.
 */
const silent = { transferSize: 0, requestStart: 0 }
const page = { reportHost: 'bi.example', location: { host: 'a.example', search: '' } }
const analyse = (...entries: object[]) => analyseNetwork(entries as PerformanceResourceTiming[], page)

// In the case of other hosts, one of three scripts is silent: 33 percent. Of the two others one
// has no size, so 50 percent are cached and the bytes are 10. HTTP/2 is counted over all three.
// The requests for data last 120 and 80, but together they span 140.
test.each([
  ['nothing is no report', [], null],
  ['reports are no part of the page', [entry('img', 'https://bi.example/bt')], { countImg: 0, countJs: 0, h2Js: 0 }],
  [
    'other hosts may keep their times',
    [
      entry('script', '//a.example/1.js'),
      entry('script', '//a.example/2.js', { transferSize: 0 }),
      entry('script', '//b.example/3.js', silent),
    ],
    { countJs: 2, unsprtJs: 33, cachedJs: 50, sizeJs: 10, h2Js: 100 },
  ],
  [
    'the longest request for data',
    [
      entry('fetch', '//a.example/1', { responseEnd: 120 }),
      entry('xmlhttprequest', '//a.example/2', { startTime: 60, responseEnd: 140 }),
    ],
    { countXhr: 2, longXhr: 120, timeXhr: 140 },
  ],
  [
    'fonts are no style sheets',
    [entry('link', '//a.example/a.css'), entry('link', '//a.example/a.woff2')],
    { countCss: 1 },
  ],
])('requests: %s', (_, entries, expected) => {
  const result = analyse(...entries)
  if (expected) expect(result).toMatchObject(expected)
  else expect(result).toBeNull()
})

test('a browser that knows no versions tells none', () => {
  // The field must be missing rather than 0, which would say that no file used HTTP/2.
  expect(analyse(entry('script', '//a.example/1.js', { nextHopProtocol: undefined }))).not.toHaveProperty('h2Js')
})

test('on the server its events are messages to the host, under a name and a session of their own', () => {
  const posted: Fields[] = []
  // Server events leave through `postMessage`, so the stub collects them in the order of sending.
  vi.stubGlobal('postMessage', (message: Fields) => posted.push(message))
  const logger = createViewerLogger(
    { isDebug: false, isLocal: false },
    undefined,
    openServerOperations({
      rendererModel: { metaSiteId: 'm' },
      location: new URL('https://a.example'),
    } as unknown as ReportingWindow),
  )
  logger.captureError(new Error('no answer'))
  logger.appLoaded()
  expect(posted.map(({ evid, name }) => [evid, name])).toEqual([
    [21, undefined],
    [24, 'error'],
    [23, undefined],
  ])
  for (const event of posted)
    expect(event).toMatchObject({ type: 'reportBI', src: 72, appName: 'fesk-viewer_ssr', _msid: 'm' })
  // The stubbed shared record still offers `session`, but the server's logger must not take it
  // over.
  expect(posted[0]!['session_id']).not.toBe('session')
  takeConsole()
})

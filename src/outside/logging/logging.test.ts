// Checks the reports and measurements of external packages.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SiteData } from '../siteData'
import { loggingUtils, trackingReporter } from '.'

const { logger, imagesBi, performance: clock } = loggingUtils
let sent: Record<string, string>[]
let policy: object | undefined

beforeEach(() => {
  // Only these three are faked, so promises still settle and `performance.now()` keeps running.
  // The date stands still until a test moves it: a report made right after `open` has an age of 0.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] })
  sent = []
  policy = undefined
  const location = new URL('https://www.bakery.example/reset?token=s3cr3t')
  const page = {
    location,
    document: { cookie: 'bSession=ann|2; _quvUIDX=x|user', referrer: '' },
    screen: { width: 9, height: 8 },
    innerWidth: 7,
    innerHeight: 6,
    consentPolicyManager: { getCurrentConsentPolicy: () => ({ policy }) },
  }
  // The page's fields become globals and are also reached through `window`, because the code under
  // test reads both `window.document` and plain `document`. Both ways lead to the same objects.
  for (const [name, value] of Object.entries({ ...page, window: page })) vi.stubGlobal(name, value)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Creates a site record. The default session id is one of those whose visits are part of a sample of one in ten. */
function open({ vsi = '0000000a-1', query = {}, page = { id: 'home' } } = {}): SiteData {
  // A report is kept as its path plus the parameters of its address. These are texts, so the tests
  // expect '7' and not 7. `sent` is looked up at the call, which lets a test replace the list
  // halfway.
  const sendBeacon = (address: string): void => {
    const { pathname, searchParams } = new URL(address)
    sent.push({ to: pathname.slice(1), ...Object.fromEntries(searchParams) })
  }
  return {
    quvBiSession: { viewerSessionId: vsi, initialTimestamp: Date.now(), requestId: '7.1', sendBeacon },
    rendererModel: { metaSiteId: 'meta', siteInfo: { siteId: 'site', documentType: 'UGC' } },
    serviceTopology: { biServerUrl: 'https://bi.example/' },
    currentUrl: { query },
    siteId: 'site',
    biData: {
      // The id is read at each call. A test that keeps the `page` object can thus change its id to
      // move the same site to another page.
      getPageId: () => page.id,
      getPageNumber: () => 1,
      getTime: () => ({ loadingTime: 5, totalLoadingTime: 6 }),
    },
    isMobileView: () => false,
    isDebugMode: () => false,
    isViewerMode: () => true,
    isPreviewMode: () => false,
    isClientAfterSSR: () => false,
    isPremiumDomain: () => true,
    getViewMode: () => 'DESKTOP',
  } as unknown as SiteData
}
const numbers = (name: string) => sent.map(report => report[name])

test('a package reports the errors that it has defined', () => {
  // The entry itself holds neither its name nor its scope. The report shows both, as `errn` and
  // `errscp`, because `register` was given the table under 'tpa' beforehand. `params` lists the
  // fields that the report takes over from the given values.
  const table = { LOST_ITEM: { errorCode: 7, params: ['item'] } }
  logger.register('tpa', 'error', table)
  logger.reportBI(open(), table.LOST_ITEM, { item: 'for ann@mail.example', other: 1 })
  // The expected `bsi` is the `bSession` cookie of the stubbed page, and the brand is 'quv'
  // because that page has no `commonConfig`. The mail address within `item` has become three
  // stars, while the text around it stays.
  expect(sent).toEqual([
    expect.objectContaining({
      to: 'trg',
      errn: 'LOST_ITEM',
      errscp: 'tpa',
      errc: '7',
      item: 'for ***',
      viewerName: 'dorvo',
      msid: 'meta',
      bsi: 'ann|2',
      _brandId: 'quv',
    }),
  ])
  // None of these calls may add to the one report above: the first has no site, and the others
  // meet a policy that grants just essential and functional use. The stubbed manager reads
  // `policy` when it is asked, so setting it here takes effect at once.
  logger.reportBI(undefined, table.LOST_ITEM)
  policy = { essential: true, functional: true }
  logger.reportBI(open(), table.LOST_ITEM)
  logger.reportBeatEvent(open(), 'visible', 'home')
  imagesBi(open(), [])
  expect(sent).toHaveLength(1)
})

test('beats are reported once, and the rarer ones only in a few visits', () => {
  const site = open({ vsi: '00000064-1' })
  // Of seven calls four are reported: 'start' goes out as number 1, the second 14 is dropped as a
  // repetition, and 16 may repeat. Neither 3 nor an unknown name sends anything.
  for (const type of ['start', 14, 14, 16, 16, 3, 'unknown']) logger.reportBeatEvent(site, type, 'home')
  expect(numbers('et')).toEqual(['1', '14', '16', '16'])
  expect(sent[0]).toMatchObject({
    to: 'bt',
    event_name: 'Init',
    ts: '0',
    vuuid: 'user',
    pid: 'home',
    url: 'bakery.example/reset',
  })
  sent = []
  // This visit is outside the sample for beat 6, so the loop only sends 'visible', as number 2.
  // The same beat does go out below, where `sampleratio` is 'none'.
  for (const type of ['visible', 6]) logger.reportBeatEvent(open({ vsi: '00000065-1' }), type)
  logger.reportBeatEvent(open({ vsi: '00000065-1', query: { sampleratio: 'none' } }), 6)
  expect(numbers('et')).toEqual(['2', '6'])
})

/**
 * Without a promise of its own, a picture never finishes loading.
 */
const image = (id: string, promise: Promise<unknown> = new Promise(() => {})) => ({ id, promise })
/**
 * A function, so that the rejected promise is made when its row runs. Made while the table is
 * built, it would count as an unhandled rejection.
 */
const broken = () => Promise.reject({ target: { src: 'https://media.example/x/v1.2/cup.jpg' } })

// A row gives the pictures, the milliseconds to wait, and the `evid` and `tn` of the expected
// reports. In the last row the picture stays pending: ten reports in half a minute are one every
// three seconds, and the second half minute adds none.
test.each([
  ['a page without pictures is complete immediately', () => [], 0, [['12', '0']]],
  [
    'a picture that fails is part of the report',
    () => [image('a', Promise.resolve({})), image('b', broken())],
    0,
    [['13', '2']],
  ],
  ['reports end after half a minute', () => [image('a')], 60_000, Array(10).fill(['11', '1'])],
])('%s', async (_, images, time, expected) => {
  imagesBi(open(), images())
  // Even a time of 0 is needed here, since the wait lets the promises of the pictures settle
  // before the reports are read.
  await vi.advanceTimersByTimeAsync(time)
  expect(sent.map(({ evid, tn }) => [evid, tn])).toEqual(expected)
  // Applies to the row with the broken picture. The address in `fd` starts at the version:
  // "x/v1.2/cup.jpg" is cut to "v1.2/cup.jpg".
  if (sent[0]!['fn'] === '1') expect(JSON.parse(sent[0]!['fd']!)).toEqual({ a: [{ d: 6, url: 'v1.2/cup.jpg' }] })
})

test('the next page has its own report, and each picture is counted only once', async () => {
  const page = { id: 'home' }
  const site = open({ page })
  imagesBi(site, [image('a')])
  page.id = 'shop'
  // Picture 'a' was already counted on the page 'home', so 'shop' reports one picture although two
  // are given. The unfinished report of 'home' is dropped, and three seconds later only that of
  // 'shop' arrives.
  imagesBi(site, [image('a'), image('b')])
  await vi.advanceTimersByTimeAsync(3000)
  expect(sent.map(({ pid, tn }) => [pid, tn])).toEqual([['shop', '1']])
})

test('packages can measure durations, and can register their own reporter for them', () => {
  expect(clock.finish('never begun')).toBeUndefined()
  expect(clock.time('work', () => 'done')).toBe('done')
  expect(clock.getMeasure('work')?.duration).toBeGreaterThanOrEqual(0)
  // The page's address has no `performance` parameter, so a mark with a category isn't made. The
  // start mark of 'work' is gone for another reason: `finish` clears both marks unless
  // `retainMarks` is set.
  clock.mark('detail', { category: 'verbose' })
  expect([clock.getMark('detail'), clock.getMark('work start')]).toEqual([undefined, undefined])
  const reportDuration = vi.fn()
  trackingReporter.register({ reportDuration })
  trackingReporter.reportDuration('save', 5)
  expect(reportDuration).toHaveBeenCalledWith('save', 5)
})

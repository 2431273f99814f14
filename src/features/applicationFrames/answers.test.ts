/*
 * Runs the reload of the table, its timed renewal and the request for a single instance on a test
 * site with its own `fetch`. That `fetch` answers at once or keeps a callback for the test to
 * call, so the order of replies is fixed. The renewal tests also move a fake clock, and learn from
 * the recorded requests when the page asked and with which instance.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'

type Answered = (answer: unknown) => void
const clientSpecMap = { 7: { applicationId: 7, instance: 'of the member' } }

// Without a table, `takeOver` returns before it empties the instance map, so the visitor's
// instance for 7 survives in the second row.
test.each<[string, unknown, unknown[]]>([
  ['brings the member’s applications, and older instances no longer count', { clientSpecMap }, [clientSpecMap, {}]],
  ['without a table leaves the applications as they are', { svSession: 's' }, [{}, { 7: 'of a visitor' }]],
])('an answer after a login %s', (_, answer, expected) => {
  const site = testSite({
    rendererModel: { siteInfo: {}, clientSpecMap: {} },
    viewerModel: { externalBaseUrl: 'https://bakery.example/', sessionInfo: {} },
    ClientSpecMapAspect: { appInstanceMap: { 7: 'of a visitor' } },
    library: { fetch: (_address: string, _options: object, _type: string, arrived: Answered) => arrived(answer) },
  })
  const [done, here, elsewhere] = [vi.fn(), vi.fn(), vi.fn()]
  site.$call('registerReloadSpecMapPlugin', 'home', here)
  site.$call('registerReloadSpecMapPlugin', 'story', elsewhere)
  site.$call('reloadClientSpecMap', done)
  expect([site.$model.rendererModel.clientSpecMap, site.$model.ClientSpecMapAspect.appInstanceMap]).toEqual(expected)
  expect(done).toHaveBeenCalledWith(answer)
  // Both plugins are run, but each compares its page with the one on display, which is "home"
  // here.
  expect([here.mock.calls.length, elsewhere.mock.calls.length]).toEqual([1, 0])
})

test('while any of several reloads runs, the site knows it', () => {
  const answers: Answered[] = []
  const site = testSite({
    rendererModel: { siteInfo: {}, clientSpecMap: {} },
    viewerModel: { externalBaseUrl: 'http://bakery.example/shop/' },
    library: {
      fetch(address: string, _options: object, _type: string, arrived: Answered, failed: Answered) {
        // The page may have another protocol.
        expect(address).toBe('//bakery.example/shop/_api/dynamicmodel')
        // The first request keeps its failure callback and the second its success callback, so one
        // test covers both ways of counting down.
        answers.push(answers.length ? arrived : failed)
      },
    },
  })
  site.$call('reloadClientSpecMap')
  site.$call('reloadClientSpecMap')
  const states = answers.map(answer => {
    answer({})
    const { isDuringClientSpecMapReload, isAfterClientSpecMapReload } = site.$model.ClientSpecMapAspect
    return [isDuringClientSpecMapReload, isAfterClientSpecMapReload]
  })
  // Two reloads run. The failure brings the count from 2 to 1, so the site is still reloading; the
  // success brings it to 0, and only a success sets the second flag.
  expect(states).toEqual([
    [true, false],
    [false, true],
  ])
})

const MINUTE = 60_000
const inMinutes = (minutes: number): string => new Date(Date.now() + minutes * MINUTE).toISOString()
/**
 * Only the entry -666 has an expiration date, and its instance is the one expected in the
 * Authorization header.
 */
const tableFor = (minutes: number, instance: string) => ({
  '-666': { applicationId: -666, instance: `site ${instance}`, expirationDate: inMinutes(minutes) },
  7: { applicationId: 7, instance },
})

/** A page whose instances expire after so many minutes. `answer` is what the service says, or nothing if it fails. */
function pageFor(minutes: number, answer: () => object | undefined) {
  const asked: unknown[] = []
  const start = Date.now()
  const site = testSite({
    rendererModel: { siteInfo: {}, clientSpecMap: tableFor(minutes, 'old') },
    viewerModel: { externalBaseUrl: 'https://bakery.example/', sessionInfo: {} },
    LayoutAspect: { layoutCounter: 1 },
    library: {
      fetch(_address: string, { headers }: RequestInit, _type: string, arrived: Answered, failed: Answered) {
        asked.push([
          Math.round((Date.now() - start) / MINUTE),
          (headers as Record<string, string> | undefined)?.['Authorization'],
        ])
        // Called anew for each request, so the dates in a new table count from the fake time of
        // that request.
        const clientSpecMap = answer()
        if (clientSpecMap) arrived({ clientSpecMap })
        else failed(new Error('offline'))
      },
    },
  })
  return { site, asked }
}

// The clock must be fake before `pageFor` runs, because it takes its start and the expiration
// dates from `Date.now()`.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('instances are renewed half an hour before they expire, and applications hear of it', async () => {
  const { site, asked } = pageFor(120, () => tableFor(120, 'new'))
  await vi.waitFor(() => expect(site.$model.parts.ClientSpecMapAspect).toBeDefined())
  const heard: unknown[] = []
  const component = {
    props: { id: 'seats', compData: { applicationId: 7 } },
    sendPostMessage: (event: object) => void heard.push(event),
  }
  site.$call('registerToInstanceChanged', component)
  await vi.advanceTimersByTimeAsync(200 * MINUTE)
  // 120 minutes less 30 gives 90. The table fetched then lasts until 210, so the next request
  // comes at 180, and a third would fall at 270, after the 200 minutes.
  expect(asked).toEqual([
    [90, 'site old'],
    [180, 'site new'],
  ])
  // The second renewal brings "new" again, and an unchanged instance isn't told.
  expect(heard).toEqual([expect.objectContaining({ eventType: 'INSTANCE_CHANGED', params: { instance: 'new' } })])
})

test.each([
  ['while the service fails', () => undefined],
  ['if the visitor’s clock is fast', () => tableFor(-60, 'new')],
])('the page asks again less and less often %s', async (_, answer) => {
  const { site, asked } = pageFor(20, answer)
  await vi.waitFor(() => expect(site.$model.parts.ClientSpecMapAspect).toBeDefined())
  await vi.advanceTimersByTimeAsync(32 * MINUTE)
  // With 20 minutes left, the half hour has already begun, so the first request comes after 1
  // minute. The waits then double: 1, 2, 4, 8 and 16 minutes add up to 1, 3, 7, 15 and 31.
  expect(asked.map(entry => (entry as unknown[])[0])).toEqual([1, 3, 7, 15, 31])
})

test('an application gets a fresh instance of its own', () => {
  const { site } = pageFor(120, () => tableFor(120, 'new'))
  const told = vi.fn()
  site.$call('generateNewAppInstance', 7, told)
  site.$call('generateNewAppInstance', 'constructor', told)
  // Every object inherits a "constructor", but only a table's own entries count, so that caller
  // gets nothing and no instance is stored for it.
  expect(told.mock.calls).toEqual([['new'], [undefined]])
  expect(site.$model.ClientSpecMapAspect.appInstanceMap).toEqual({ 7: 'new' })
})

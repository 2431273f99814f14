// Checks what is computed from the browser's performance entries.
import { expect, test, vi } from 'vitest'
import { attempt } from '../../../page/attempt'
import { cacheOf } from './environment'
import { busyTimes } from './interactive'
import { shiftsUntil } from './paints'
import { combined } from './records'
import { kinds, resourceSummary, summaryOf } from './resources'
import { readSettings } from './settings'

/**
 * Feeds hand-made entries, page data and settings to the functions that compute the reports, and
 * compares the results with numbers worked out by hand. Small builders fill in the fields that a
 * case doesn't care about, and the tables of cases override the rest. One test replaces the
 * browser's observer with a stub, to go through the whole way from an entry to a summary.
 */
const task = (startTime: number, duration: number) => ({ startTime, duration })
// In the second case the page is busy until 1700, and 2500 is more than 300 later, so the wait
// ends there. The task of 100 blocks for 100 - 50 = 50. In the third, the limit of 1210 comes
// before the task starts, so nothing is counted as blocked.
test.each([
  ['no long task', [], {}, { tti: 1000, tbt: 0 }],
  ['the first pause ends the waiting', [task(1600, 100), task(2500, 80)], {}, { tti: 1700, tbt: 50 }],
  ['an input ends it too', [task(1600, 100)], { limit: 1210 }, { tti: 1210, tbt: 0 }],
  ['but never before the first paint', [task(1600, 100)], { limit: 900 }, { tti: 1000, tbt: 0 }],
])('when the page answers: %s', (_, tasks, more, expected) => {
  expect(busyTimes(tasks, { fcp: 1000, quietFrom: 1500, limit: Infinity, gap: 300, ...more })).toEqual(expected)
})

const shift = (startTime: number, value: number, lastInputTime = 0) => ({ startTime, value, lastInputTime })
// 0.05 + 0.0734 gives 1234 after scaling by 10,000, and the shift at 101 lies beyond the end of
// 100. In the second case the last shift has no input of its own but follows one that has.
test.each([
  ['all until the page stands', [shift(1, 0.05), shift(2, 0.0734), shift(101, 1)], { cls: 1234, countCls: 2 }],
  ['none after an input', [shift(1, 0.05), shift(2, 1, 2), shift(3, 1)], { cls: 500, countCls: 1 }],
])('what moved: %s', (_, shifts, expected) => expect(shiftsUntil(shifts, 100)).toEqual(expected))

/**
 * As the request starts at 0, `wait` is both the waiting time and the moment of the first byte.
 */
const file = (wait: number, more = {}) => ({
  requestStart: 0,
  responseStart: wait,
  responseEnd: wait + 10,
  transferSize: 5,
  ...more,
})
// Three files start answering at 3 and end at 110, hence 107. Their waits have the median 20 and
// the mean 123 / 3 = 41. For an even number, the median is the mean of the middle two, 10 and 30.
test.each([
  ['none', [], { countFonts: 0 }],
  [
    'three',
    [file(100), file(20), file(3)],
    { countFonts: 3, startTimeFonts: 3, durationFonts: 107, mttfbFonts: 20, attfbFonts: 41, tbdFonts: 15 },
  ],
  ['an even number', [4, 10, 30, 200].map(wait => file(wait)), { mttfbFonts: 20 }],
])('files: %s', (_, files, expected) => {
  expect(summaryOf('fonts', files as PerformanceResourceTiming[])).toMatchObject(expected)
})

test('a browser may tell of earlier files while it is still being asked', async () => {
  const faults: unknown[] = []
  class Observer {
    static supportedEntryTypes = ['resource']
    constructor(private readonly hear: (list: object) => void) {}
    /**
     * Reports the entry before this call returns, so the listener runs while its caller is still
     * setting up.
     */
    observe(): void {
      const entry = { ...file(3), name: '/a.js', initiatorType: 'script' }
      // Browsers report what a listener throws. The caller doesn't get it.
      attempt(
        () => this.hear({ getEntries: () => [entry] }),
        error => void faults.push(error),
      )
    }
    takeRecords = () => []
    disconnect() {}
  }
  vi.stubGlobal('PerformanceObserver', Observer)
  // One millisecond of quiet ends the summary. The default would hold up the test for three
  // seconds.
  const settings = readSettings({ dataset: { resourceDebounce: '1' } })
  expect([await resourceSummary('scripts', settings), faults]).toEqual([
    expect.objectContaining({ countScripts: 1 }),
    [],
  ])
})

test('files are told apart by who asked for them and by their names', () => {
  const files = [
    ['link', '/a.js'],
    ['css', '/a.WEBP'],
    ['css', '/fonts?family=x'],
    ['link', '/a.woff2'],
    ['fetch', '/data'],
  ] as const
  // Collects every kind that matches, so a file that fell under two kinds would show up as a
  // longer list.
  const kindsOf = ([initiatorType, name]: readonly [string, string]) =>
    Object.entries(kinds).flatMap(([kind, isOfKind]) => (isOfKind({ initiatorType, name }) ? kind : []))
  expect(files.map(kindsOf)).toEqual([['scripts'], ['images'], ['fonts'], ['fonts'], []])
})

/**
 * The response takes 10 here. The last case stretches it to 500 and expects no answer.
 */
const page = { transferSize: 900, encodedBodySize: 600, requestStart: 0, responseStart: 400, responseEnd: 410 }
test.each([
  ['browser', { transferSize: 0 }],
  ['eTag', { transferSize: 300 }],
  ['maybe CDN', {}],
  [undefined, { responseEnd: 900 }],
])('who had the page already: %s', (expected, more) => expect(cacheOf({ ...page, ...more })).toBe(expected))

test('a page may set what it likes, if it makes sense', () => {
  // A word is no number, so the default of 3000 stays. The text 'false' still switches noMeasure
  // on, because its presence decides.
  const settings = readSettings({
    dataset: { resourceDebounce: 'soon', lcpMin: '5', noMeasure: 'false', label: 'mine' },
  })
  expect(settings).toMatchObject({ resourceDebounce: 3000, lcpMin: 5, noMeasure: true, label: 'mine', log: false })
})

test('a record goes without the part that fails, and later parts win', async () => {
  // The rejected part stands in the middle to show that the parts on both sides of it survive.
  const parts = [Promise.resolve({ a: 1, b: 1 }), Promise.reject(new Error('unknown here')), Promise.resolve({ b: 2 })]
  expect(await combined('loaded', parts)).toEqual({ entryType: 'loaded', a: 1, b: 2 })
})

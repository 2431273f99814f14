// Measures the first paint, the largest paint and layout shifts.

import { whenDocumentReady } from '../../../helpers/visitor/documentWaits'
import { observe } from '../pageLoad/observe'
import { quietTimer } from './quietTimer'
import { closestId, type Fields, type Part } from './records'
import type { PerfMeasureSettings } from './settings'

/**
 * Turns the browser's paint and layout shift entries into report fields. The first paint depends
 * on no other result. The largest paint waits for it and for the time the page became interactive,
 * and the layout shifts wait for that time and for the largest paint. If one of these promises
 * rejects, those that wait for it reject too.
 */
const shortNames: Record<string, string> = { 'first-paint': 'fp', 'first-contentful-paint': 'fcp' }

export const initialPaint = ({ fcpPolyfill, fcpPolyfillId }: PerfMeasureSettings): Part =>
  new Promise((resolve, reject) => {
    // The two paints may come in separate batches, so this keeps what earlier ones brought until
    // fcp is there.
    const times: Fields = {}
    const observer = observe('paint', (entries, stop) => {
      for (const { name, startTime } of entries) times[shortNames[name] ?? name] = Math.round(startTime)
      if (times['fcp'] === undefined) return
      stop()
      resolve(times)
    })
    if (observer) return
    // In browsers without paint entries, a script of the page measures the first paint.
    const tell = (): void => {
      const time = Math.round(Number(Reflect.get(window, fcpPolyfill)))
      resolve({ fp: time, fcp: time })
    }
    if (fcpPolyfill in window) return tell()
    window.addEventListener(fcpPolyfill, tell, { once: true })
    // Without the script's element the event can't be expected, and the promise would stay open.
    // If the time was already told, this rejection has no effect.
    void whenDocumentReady().then(() => document.getElementById(fcpPolyfillId) ?? reject(new Error('initial-paint')))
  })

interface LargestPaint extends PerformanceEntry {
  size: number
  url: string
  element?: Element
}

export async function largestPaint(paint: Part, interactive: Part, settings: PerfMeasureSettings): Part {
  const [{ fcp }, { tti }] = (await Promise.all([paint, interactive])) as [{ fcp: number }, { tti: number }]
  // With fcp 1000, tti 1200 and lcpMin 500, paints count until 1500.
  const until = Math.max(tti, fcp + settings.lcpMin)
  return new Promise((resolve, reject) => {
    let largest: LargestPaint | undefined
    const observer = observe<LargestPaint>('largest-contentful-paint', entries => {
      const found = entries.findLast(entry => startedBefore(entry, until, settings))
      if (!found) return
      largest = found
      timer.restart()
    })
    // The first paint that counts starts this timer, so `largest` is set by the time it runs out.
    const timer = quietTimer(settings.resourceDebounce, () => {
      observer?.disconnect()
      const { startTime, size, element } = largest!
      resolve({ lcp: Math.round(startTime), lcpSize: size, ...closestId(element) })
    })
    if (!observer) reject(new Error('largest-contentful-paint'))
  })
}

/** A late picture counts if it was requested in time and painted as soon as it arrived. */
function startedBefore(
  { startTime, url }: LargestPaint,
  until: number,
  { downloadToRenderDelta }: PerfMeasureSettings,
): boolean {
  if (startTime < until) return true
  const [file] = url ? (performance.getEntriesByName(url) as PerformanceResourceTiming[]) : []
  if (!file || file.startTime >= until || file.initiatorType === 'link') return false
  // With `until` at 1500, a picture requested at 1400 that took 2000 arrived at 3400. Painted at
  // 4000, it waited 600, which is below the default of 1000, so it counts.
  return startTime - (file.startTime + file.duration) < downloadToRenderDelta
}

interface Shift {
  startTime: number
  value: number
  lastInputTime: number
}

export async function layoutShift(interactive: Part, largest: Part): Part {
  const [{ tti }, { lcp }] = (await Promise.all([interactive, largest])) as [{ tti: number }, { lcp: number }]
  const observer = observe('layout-shift', () => {})
  if (!observer) throw new Error('layout-shift')
  // Takes the queued entries directly, so the listener has nothing to do. Disconnecting first
  // would empty the queue.
  const shifts = observer.takeRecords() as unknown as Shift[]
  observer.disconnect()
  return shiftsUntil(shifts, Math.max(tti, lcp))
}

/** Shifts after an input don't count: the visitor may have caused them. */
export function shiftsUntil(all: readonly Shift[], end: number): Record<'cls' | 'countCls', number> {
  // The list is cut at the first such shift, so later ones are dropped even if no input preceded
  // them.
  const after = all.findIndex(({ startTime, lastInputTime }) => lastInputTime > 0 || startTime > end)
  const shifts = after < 0 ? all : all.slice(0, after)
  return { cls: Math.round(shifts.reduce((sum, { value }) => sum + value, 0) * 10_000), countCls: shifts.length }
}

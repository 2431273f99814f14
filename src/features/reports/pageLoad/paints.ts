// Reports the visitor's first impressions: paints and the first input.
import { observe } from './observe'

type Tell = (eventId: number, pairs: object) => void
/**
 * For text url is empty, and element is null once it has been removed from the page.
 */
interface LargestPaint extends PerformanceEntry {
  size: number
  url: string
  element: Element | null
}
const LARGEST_PAINT = 'largest-contentful-paint'
/** The largest of now may not be the last. */
const SETTLING = 2000

/** A page that was never in sight has none. */
export function firstPaint(tell: (time: number | undefined) => void): void {
  const isObserved = observe('paint', (entries, stop) => {
    const paint = entries.find(({ name, startTime }) => name === 'first-contentful-paint' && startTime > 0)
    if (!paint) return
    stop()
    tell(Math.round(paint.startTime))
  })
  // Tells at once without a time, so the page's timings are still reported in such browsers.
  if (!isObserved) tell(undefined)
}

export function reportFirstInput(tell: Tell): void {
  // The entry is there at most once per page, so observing ends with it.
  observe<PerformanceEventTiming>('first-input', ([entry], stop) => {
    if (!entry) return
    stop()
    const { startTime, name, duration, processingStart, processingEnd } = entry
    const [tts, length, pstart, pend] = [startTime, duration, processingStart, processingEnd].map(Math.round)
    tell(434, { tts, type: name, duration: length, pstart, pend })
  })
}

export function reportLargestPaint({ performance, setTimeout, clearTimeout, quvBiSession }: Window, tell: Tell): void {
  let timer: number | undefined
  /** For a picture, the time when it was requested. */
  const timeOf = ({ url, startTime }: LargestPaint): number =>
    (url && performance.getEntriesByName(url, 'resource')[0]?.startTime) || startTime

  observe<LargestPaint>(LARGEST_PAINT, (entries, stop) => {
    // Paints after tti don't count. With tti 3000 and times of 1200, 2500 and 4100, the one of
    // 2500 is taken. While tti is unset, the last entry wins.
    const latest = entries.findLast(entry => timeOf(entry) <= (quvBiSession?.tti ?? Infinity))
    // Returning before clearTimeout keeps an earlier candidate's report on its way.
    if (!latest) return
    clearTimeout(timer)
    timer = setTimeout(() => {
      stop()
      // Takes the id of the element itself, or else of its nearest ancestor that has one.
      const name = latest.element?.closest('[id]')?.id ?? ''
      const startTime = timeOf(latest)
      // The mark is dated back to startTime. The browser lists marks by start time, so pageLeft
      // sees it as the last one only if no mark has a later start.
      performance.mark(LARGEST_PAINT, { startTime, detail: name })
      tell(435, { tts: Math.round(startTime), area_size: latest.size, name })
    }, SETTLING)
  })
}

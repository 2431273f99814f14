// Which delivery network served the site's files, and how fast.
import { mean, median, sum } from 'es-toolkit'
import { observe } from './observe'

/** Milliseconds without a new file after which the report is sent. */
const QUIET = 2000
/**
 * Milliseconds to wait for the files where the browser can't observe them.
 */
const UNOBSERVED = 10_000
/** Files that took fewer milliseconds came from the browser's cache. */
const FROM_CACHE = 6

export function reportNetwork(window: Window, tell: (eventId: number, pairs: object) => void): void {
  const { staticServerUrl } = window.serviceTopology
  const isOurs = ({ name }: PerformanceEntry): boolean => name.includes(staticServerUrl)
  let timer: number | undefined
  const isObserved = observe('resource', (entries, stop) => {
    // A batch without the site's files leaves a running timer alone. Own files seen at 0, 1500 and
    // 3000 ms put the probe at 5000.
    if (!entries.some(isOurs)) return
    window.clearTimeout(timer)
    timer = window.setTimeout(() => {
      stop()
      void probe()
    }, QUIET)
  })
  if (!isObserved) window.setTimeout(probe, UNOBSERVED)

  async function probe(): Promise<void> {
    try {
      // Without no-store a cached answer could name the network of an earlier visit.
      const { headers } = await window.fetch(`${staticServerUrl}cdn_detect`, { mode: 'cors', cache: 'no-store' })
      const cdn = headers.get('CDN-seen')
      if (!cdn) return
      // Stored before the files are checked, so viewerFinish can read the name later even if no
      // file qualifies for the report.
      window.quvBiSession!.cdn = cdn
      const resources = window.performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      // A size of 0 means the cache, or a foreign server that doesn't reveal its sizes.
      const files = resources.filter(entry => isOurs(entry) && entry.transferSize !== 0 && entry.duration > FROM_CACHE)
      if (files.length) tell(430, { cdn, ...speedOf(files) })
    } catch (error) {
      console.info('CDN name fetch failed', error)
    }
  }
}

/**
 * Needs at least one file, as the minimum of none is Infinity. Files that load side by side aren't
 * added up in tld: one from 0 to 300 and one from 100 to 400 give 400, not 600.
 */
export function speedOf(files: readonly PerformanceResourceTiming[]): Record<string, number> {
  const waits = files.map(({ requestStart, responseStart }) => responseStart - requestStart)
  const first = Math.min(...files.map(({ startTime }) => startTime))
  const last = Math.max(...files.map(({ responseEnd }) => responseEnd))
  return {
    nrqs: files.length,
    tbd: sum(files.map(({ transferSize }) => transferSize)),
    tld: Math.round(last - first),
    mttfb: Math.round(median(waits)),
    attfb: Math.round(mean(waits)),
  }
}

// Reports how long each step of loading the first page took.
import { currentPolicy, mayUseChannel } from '../../../helpers/visitor/consent'
import { getPageInfo } from '../firstPage'

type Times = Record<string, number | undefined>
const LAST_VISIT = 'quvSessionTS'

/** The time between two moments. Moments that the browser hides are 0, so the result is missing then. */
const time = (start: number, end: number): number | undefined => (end >= start ? Math.round(end - start) : undefined)
/**
 * Without encryption the start is 0, and the difference would wrongly span everything since the
 * navigation began.
 */
const secureTime = ({ secureConnectionStart: start, connectEnd }: PerformanceResourceTiming) =>
  start > 0 ? time(start, connectEnd) : undefined

/**
 * On a reused connection, the steps for looking up and connecting take 0.
 */
const answerTimes = (entry: PerformanceResourceTiming): Times => ({
  dns: time(entry.domainLookupStart, entry.domainLookupEnd),
  connect: time(entry.connectStart, entry.connectEnd),
  ssl: secureTime(entry),
  ttfb: time(entry.requestStart, entry.responseStart),
  response: time(entry.responseStart, entry.responseEnd),
})
/**
 * Keeps the times of page and script apart in one flat record: dns becomes dns_time for the page
 * and dns_js for the script.
 */
const named = (times: Times, ending: string): Times =>
  Object.fromEntries(Object.entries(times).map(([name, value]) => [name + ending, value]))

/**
 * Call it once per page. Through sinceLastVisit it also stores the time of this visit and adds a
 * listener, so a second call would measure from the first one.
 */
export function pageTimings(window: Window, firstPaint: number | undefined): Record<string, unknown> {
  const { performance, rendererModel, location, clientSideRender, timeSpentInSSR } = window
  const session = window.quvBiSession!
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  const resources = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
  // The first script in the browser's list stands for all. The pattern also finds preloaded
  // scripts, which have another initiator: it accepts "a.js" and "a.js?v=2", but not "a.json".
  const script = resources.find(({ initiatorType, name }) => initiatorType === 'script' || /\.js(\?|$)/.test(name))
  const hasOwnDomain = rendererModel.premiumFeatures.includes('HasDomain')
  // Without a navigation entry its fields are left out, and the others are still told.
  // navigation_type is a place in the list, so a reload is 1 and a type that isn't listed is -1.
  return {
    ...(page && {
      ...named(answerTimes(page), '_time'),
      redirect_time: time(page.redirectStart, page.redirectEnd),
      total_html_time: time(page.fetchStart, page.responseEnd) || undefined,
      html_time: time(page.connectStart, page.responseEnd) || undefined,
      navigation_type: ['navigate', 'reload', 'back_forward'].indexOf(page.type),
      redirect_count: page.redirectCount,
    }),
    load_time: time(performance.timeOrigin, session.initialTimestamp),
    page_id: getPageInfo(window, rendererModel.pageList, hasOwnDomain)?.pageId,
    is_ssl: Number(location.protocol === 'https:'),
    is_premium: Number(hasOwnDomain),
    is_videziz: Number(rendererModel.siteInfo.documentType === 'VidEziz'),
    is_ssr: Number(!clientSideRender),
    ssr_time: timeSpentInSSR || undefined,
    network_type: (window.navigator as { connection?: { effectiveType?: string } }).connection?.effectiveType,
    viewer_name: session.renderType,
    dcm: session.dc,
    data_center: session.microPop,
    elapsedTime: sinceLastVisit(window),
    ...(script && named(answerTimes(script), '_js')),
    fcp: firstPaint,
  }
}

/** The seconds since the last visit. The time of this one is kept as long as the visitor allows it. */
export function sinceLastVisit(window: Window): number | undefined {
  const storage = usableStorage(window)
  const mayKeep = (): boolean => mayUseChannel(currentPolicy(window), 'events')
  const follow = (): void => void (mayKeep() || storage?.removeItem(LAST_VISIT))
  // The listener stays for the life of the page, so a later withdrawal removes the stored time
  // too.
  window.addEventListener('consentPolicyChanged', follow)
  // Consent may have been withdrawn since the time was stored, so a leftover is removed before
  // anything is read.
  follow()
  if (!mayKeep()) return undefined
  // Read before the new time replaces it. A missing entry gives 0 and a missing storage NaN; both
  // count as no earlier visit below.
  const last = Number(storage?.getItem(LAST_VISIT))
  storage?.setItem(LAST_VISIT, String(Date.now()))
  return last ? Math.round((Date.now() - last) / 1000) : undefined
}

/** The first storage that can be written. Sandboxed frames have none, and a full one throws. */
function usableStorage(window: Window): Storage | undefined {
  // localStorage comes first because it outlasts the tab; sessionStorage ends with it.
  for (const name of ['localStorage', 'sessionStorage'] as const) {
    try {
      const key = `testStorage${Date.now()}`
      // Even reading window[name] can throw where storage is forbidden, so it has to stand inside
      // the try.
      window[name].setItem(key, key)
      window[name].removeItem(key)
      return window[name]
    } catch {
      // Try the next one.
    }
  }
  // The caller then goes on without a storage and finds no last visit.
  return undefined
}

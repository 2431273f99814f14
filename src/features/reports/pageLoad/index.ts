// Reports how the first page of a visit loaded, who opened it, and how long it was looked at.
import { attemptReport } from '../attemptReport'
import { isMaybeBot } from '../botProbe'
import { isInSample, type Query } from '../gate'
import { reportNetwork } from './network'
import { firstPaint, reportFirstInput, reportLargestPaint } from './paints'
import { reportStay } from './presence'
import { createSenders } from './senders'
import { pageTimings } from './timings'

/** How many files' times the browser should keep. Its default is 250. */
const MOST_FILES = 1000

export function startPageLoadReports(window: Window, query: Query): void {
  const session = window.quvBiSession!
  const senders = createSenders(window, query)
  // splice(0) empties the queue while it takes the calls, so none of them can be replayed twice.
  const early = session.earlyReports?.splice(0) ?? []
  // Calls made from here on go straight to the senders. They stay installed even where the check
  // below leaves out the page's own reports.
  Object.assign(session, senders)
  for (const [name, given] of early) attemptReport(() => (senders[name] as (...given: unknown[]) => void)(...given))
  window.performance.setResourceTimingBufferSize?.(MOST_FILES)
  if (session.suppressbi || !session.viewerSessionId || window.rendererModel.previewMode) return

  const tell = (eventId: number, pairs: object, ratio = 0): void =>
    void attemptReport(() => session.sendBI!('ugc-viewer', eventId, 42, pairs, ratio))
  // Waiting for the load event loses no earlier paint or input, because observe asks for buffered
  // entries.
  whenComplete(window, () => {
    firstPaint(time => tell(351, pageTimings(window, time)))
    reportFirstInput(tell)
    reportLargestPaint(window, tell)
    if (!window.clientSideRender) tell(380, documentPhase(window))
  })
  reportNetwork(window, tell)
  if (session.maybeBot && window.rendererModel.siteInfo.documentType !== 'Template') tell(361, signsOfRobots(window))
  // Developers stay long, so their visits don't count.
  if (query['debug'] && query['sampleratio'] !== 'force') return
  // The draw is made once for the whole stay: reportStay hands over no ratio, so its ticks go on
  // with 0.
  if (isInSample(10, window, query)) reportStay(window, tell)
}

function whenComplete({ document, addEventListener }: Window, act: () => void): void {
  // The load event doesn't come a second time, so a listener added after it would never call act.
  if (document.readyState === 'complete') act()
  else addEventListener('load', act, { once: true })
}

function documentPhase({ performance, quvBiSession, rendererModel }: Window): object {
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  // Time origin plus event time is a moment of the clock, as initialTimestamp is. With an origin
  // of 1,000,000, the event at 800 and initialTimestamp 1,000,300, ts is 500.
  const ts = Math.round(
    performance.timeOrigin + (page?.domContentLoadedEventStart ?? 0) - quvBiSession!.initialTimestamp,
  )
  return { phase_name: 'did_load_dom_content', status: 1, ts, isBot: Boolean(rendererModel.seo) }
}

/**
 * The flags go out as 0 or 1. top is 1 when the page isn't inside a frame.
 */
const signsOfRobots = (window: Window): object => ({
  top: Number(window.top === window.self),
  bot: Number(window.rendererModel.seo),
  sbot: Number(isMaybeBot(window)),
})

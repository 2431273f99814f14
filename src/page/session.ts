// The page view as every report tells of it, and the way on which all reports leave.
import { attempt, cookie } from './attempt'
import { sendBeat } from './beat'
import type { PageWindow, QuvBiSession } from './globals'

export function startSession(window: PageWindow): void {
  const { document, performance } = window
  let previous: string | number = 'fetchStart'
  /** Each beat leaves a mark in the browser's timeline, and a measure from the beat before. */
  const mark = (name: string): void => {
    const { startTime } = performance.mark(name)
    performance.measure(`⭐${name}`, { start: previous, end: name })
    previous = startTime
  }
  let wasAlwaysVisible = true
  /** A page that was hidden once stays so for reports: the times measured since are not its own. */
  const checkVisibility = () => (wasAlwaysVisible &&= !document.hidden)
  document.addEventListener('visibilitychange', checkVisibility)

  const session = {
    // What the server wrote here.
    ...window.quvBiSession,
    initialTimestamp: Date.now(),
    initialRequestTimestamp: performance.timeOrigin,
    requestId: window.publicModel?.requestId,
    viewerSessionId: genGUID(),
    genGUID,
    checkVisibility,
    ...cachesOf(window),
    sendBeacon(address: string) {
      // Some browsers throw where others refuse.
      if (!session.suppressbi && !attempt(() => window.navigator.sendBeacon(address))) new Image().src = address
    },
    // Reports are for us: whoever makes one goes on, whatever becomes of it.
    sendBeat: (beat: number, eventName?: string, ...more: [string?, number?]) =>
      attempt(() => {
        if (eventName) attempt(() => mark(`${eventName} (beat ${beat})`))
        sendBeat(window, beat, eventName, ...more)
      }, console.error),
  } as QuvBiSession
  window.quvBiSession = session
  checkVisibility()
  session.sendBeat(1, 'Init')
}

/** An 8 becomes one of the last eight digits, as its place wants it, and a 0 any. */
const genGUID = (): string =>
  '00000000-0000-4000-8000-000000000000'.replace(/[08]/g, sign =>
    (+sign ^ ((Math.random() * 16) >> (+sign / 4))).toString(16),
  )

/**
 * Which caches had the page: the server says it in the answer's timings, or as "cache#desc=hit#varnish=miss" in a
 * cookie.
 */
function cachesOf(window: PageWindow): Pick<QuvBiSession, 'caching' | 'isCached' | 'microPop'> {
  const [page] = window.performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  const [cache, varnish, microPop] = ['cache', 'varnish', 'dc'].map(name =>
    page?.serverTiming?.find(timing => timing.name === name)?.description ||
    RegExp(`${name}([,#]\\s*desc)?=(\\w+)`).exec(cookie(window, 'ssr-caching')!)?.[2])
  const caching = cache ? `${cache},${varnish || 'none'}` : 'none'
  return { caching, isCached: /(^|,)hit/.test(caching), microPop }
}

// Creates the session record, which holds the data for all reports and the functions that send them.
import { attempt, cookie } from './attempt'
import { sendBeat, size } from './beat'
import type { QuvBiSession } from './globals'

export function startSession(window: Window): void {
  const { document, performance } = window
  let previous: string | number = 'fetchStart'
  /** Each beat leaves a mark in the browser's timeline, and a measure from the beat before. */
  const mark = (name: string): void => {
    const { startTime } = performance.mark(name)
    performance.measure(`⭐${name}`, { start: previous, end: name })
    previous = startTime
  }
  let wasAlwaysVisible = true
  /** Once the page was hidden, its measured times no longer count, so this stays false. */
  const checkVisibility = () => (wasAlwaysVisible &&= !document.hidden)
  document.addEventListener('visibilitychange', checkVisibility)

  const session = {
    // The server's part of the record.
    ...window.quvBiSession,
    initialTimestamp: Date.now(),
    initialRequestTimestamp: performance.timeOrigin,
    requestId: window.publicModel?.requestId,
    viewerSessionId: genGUID(),
    genGUID,
    checkVisibility,
    // Read later, this size would make the browser lay out what it has of the page. Here in the head that is nothing.
    wr: size(window.innerWidth, window.innerHeight),
    ...cachesOf(window),
    sendBeacon(address: string) {
      // Some browsers throw instead of returning false.
      if (!session.suppressbi && !attempt(() => window.navigator.sendBeacon(address))) new Image().src = address
    },
    // A failing report must not break the code that makes it.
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

/** Creates a random id. Each 0 becomes any digit, and the 8 one of 8, 9, a and b. */
const genGUID = (): string =>
  '00000000-0000-4000-8000-000000000000'.replace(/[08]/g, sign =>
    (+sign ^ ((Math.random() * 16) >> (+sign / 4))).toString(16),
  )

/**
 * Which caches had the page. The server says so in the response's timings, or in a cookie like
 * "cache#desc=hit#varnish=miss".
 */
function cachesOf(window: Window): Pick<QuvBiSession, 'caching' | 'isCached' | 'microPop'> {
  const [page] = window.performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  const [cache, varnish, microPop] = ['cache', 'varnish', 'dc'].map(
    name =>
      page?.serverTiming?.find(timing => timing.name === name)?.description ||
      RegExp(`${name}([,#]\\s*desc)?=(\\w+)`).exec(cookie(window, 'ssr-caching')!)?.[2],
  )
  const caching = cache ? `${cache},${varnish || 'none'}` : 'none'
  return { caching, isCached: /\bhit/.test(caching), microPop }
}

// The page view as every report tells of it, and the way on which all reports leave.
import { createSendBeat } from './beat'
import type { PageWindow, QuvBiSession } from './globals'
import { cookiesOf, quietly } from './quietly'

export function startSession(window: PageWindow): void {
  const { document, performance } = window
  const sendBeat = createSendBeat(window)
  const session: QuvBiSession = {
    // What the server wrote here.
    ...window.quvBiSession,
    initialTimestamp: Date.now(),
    initialRequestTimestamp: performance.timeOrigin,
    requestId: window.publicModel?.requestId,
    viewerSessionId: genGUID(),
    genGUID,
    checkVisibility: watchVisibility(document),
    setCaching: isBodyCacheable => readCaching(window, session, isBodyCacheable),
    sendBeacon: address => void (session.suppressbi || sendBeacon(window, address)),
    // Reports are for us: whoever makes one goes on, whatever becomes of it.
    sendBeat: (...beat) => quietly(() => sendBeat(...beat)),
  }
  window.quvBiSession = session
  session.setCaching(true)
  session.sendBeat(1, 'Init')
}

/** An 8 becomes one of the last eight digits, as its place wants it, and a 0 any. */
const genGUID = (): string =>
  '00000000-0000-4000-8000-000000000000'.replace(/[08]/g, sign => (Number(sign) | (Math.random() * (sign === '8' ? 4 : 16))).toString(16))

/** Once hidden, always told as hidden: the times measured since are not the page's own. */
function watchVisibility(document: Document): () => boolean {
  let wasAlwaysVisible = !document.hidden
  const check = () => (wasAlwaysVisible &&= !document.hidden)
  document.addEventListener('visibilitychange', check)
  return check
}

function sendBeacon({ navigator }: PageWindow, address: string): void {
  try {
    if (navigator.sendBeacon(address)) return
  } catch {
    // Some browsers throw where others refuse.
  }
  new Image().src = address
}

/** `ssr-caching="cache#desc=hit#varnish=miss#dc#desc=north"` */
const cookiePattern =
  /(?:^|;\s*)ssr-caching="?cache[,#]\s*desc=(\w+)(?:[,#]\s*varnish=(\w+))?(?:[,#]\s*dc[,#]\s*desc=(\w+))?(?:"|;|$)/

/** Which caches had the page: the server says it in a cookie, better in the answer's timings. */
function readCaching({ document, performance }: PageWindow, session: QuvBiSession, isBodyCacheable: boolean): void {
  if (!isBodyCacheable) session.caching = ''
  const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  const timings = navigation?.serverTiming ?? []
  const timing = (name: string) => timings.find(entry => entry.name === name)?.description
  const inCookie = cookiePattern.exec(cookiesOf(document))?.slice(1) ?? []
  for (const [cache, varnish, edge] of [inCookie, ['cache', 'varnish', 'dc'].map(timing)]) {
    if (isBodyCacheable && cache) {
      session.caching = `${cache},${varnish || 'none'}`
      session.isCached = [cache, varnish].some(status => status?.startsWith('hit'))
    }
    if (edge) session.microPop = edge
  }
  if (!session.caching) Object.assign(session, { caching: 'none', isCached: false })
}

// What must happen before the viewer's code is there.
import type { PageWindow } from './globals'
import { quietly } from './quietly'

/** One that fails takes no other down. */
export function runAll(window: PageWindow, scripts: readonly ((window: PageWindow) => void)[]): void {
  for (const script of scripts) quietly(() => script(window))
}

/** Tells the operations service that the viewer is on its way. */
export function reportStart(window: PageWindow): void {
  const session = window.quvBiSession!
  const starts = (window.suvaro ??= {})
  starts.apps = Object.assign(starts.apps ?? {}, { 'fesk-viewer': { startLoadTime: window.performance.now() } })
  starts.sessionId = storedSessionId(window) || session.viewerSessionId
  const query = {
    appName: 'fesk-viewer',
    src: 72,
    evid: 21,
    dc: session.dc ?? '',
    is_rollout: session.is_rollout ?? 0,
    is_cached: Boolean(session.isCached),
    session_id: starts.sessionId,
    _: Math.random(),
    is_sav_rollout: session.isSAVrollout ?? 0,
    is_dac_rollout: session.isDACrollout ?? 0,
  }
  session.sendBeacon(`${window.serviceTopology.biServerUrl}fesk-performance?${new URLSearchParams(query as {})}`)
}

function storedSessionId(window: PageWindow): string | null {
  try {
    return window.localStorage.getItem('suvaro.logger.sessionId')
  } catch {
    return null
  }
}

/** Frames may speak before the viewer listens. It fetches their messages after its first render. */
export function bufferMessages(window: PageWindow): void {
  const messages: MessageEvent[] = []
  window.messageBuffer = messages
  window.messageHandler = event => messages.push(event)
  window.addEventListener('message', window.messageHandler)
}

/** Later than this nobody waits for the answer any more. */
const PATIENCE = 10_000

/** The visitor's part of a page that came from a cache. The editor's preview has none. */
export function requestDynamicModel(window: PageWindow): void {
  const { publicModel, quvBiSession } = window
  if (!publicModel) return
  const isVisitorKnown = Boolean(quvBiSession?.visitorId)
  const signal = AbortSignal.timeout(PATIENCE)
  window.dynamicModel = window.fetch(publicModel.dynamicModelUrl, { signal }).then(response => response.json())
  window.dynamicModel
    .then(model => {
      const { visitorId } = model as { visitorId?: string }
      if (quvBiSession && !isVisitorKnown && visitorId) quvBiSession.visitorId = visitorId
    })
    // Whoever needs the model hears of the failure from the promise itself.
    .catch(() => {})
}

/** Site code needs its worker at once. Sites without any need none. */
export function startWorker(window: PageWindow): void {
  const { rendererModel, feskVersion } = window
  if (!Object.keys(rendererModel.pagesPlatformApplications).length) return
  try {
    const folder = `/_partials/quv-fesk/${feskVersion}/node_modules/viewer-platform-worker/dist`
    window.precreatedFeskWorker = new Worker(`${folder}/fesk-worker.js`)
  } catch {
    // The viewer makes one itself.
  }
}

/** The server may only know now, with the head long sent, whether the page may be kept. */
export const setCaching = (window: PageWindow): void => window.quvBiSession?.setCaching(Boolean(window.bodyCacheable))

/** For browsers that do not tell when they painted: the first frame after the body got a size. */
export function signalFirstPaint(window: PageWindow): void {
  const isTold = 'PerformanceObserver' in window && PerformanceObserver.supportedEntryTypes?.includes('paint')
  if (isTold || !('ResizeObserver' in window)) return
  const observer = new ResizeObserver(entries => {
    if (!entries.some(({ contentRect }) => contentRect.width > 0 && contentRect.height > 0)) return
    observer.disconnect()
    window.requestAnimationFrame(time => {
      window.quvFirstPaint = time
      window.dispatchEvent(new CustomEvent('quvFirstPaint'))
    })
  })
  observer.observe(window.document.body)
}

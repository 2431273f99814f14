// What must start in the page's head: the report of the start, the collection of early events, and the request for the
// visitor's records.
import { attempt } from './attempt'
import { allows, toQuery } from './beat'

/** Reports to the operations service that the viewer has started to load. */
export function reportStart(window: Window): void {
  const session = window.quvBiSession!
  const starts = (window.suvaro ??= {})
  starts.apps = { ...starts.apps, 'fesk-viewer': { startLoadTime: window.performance.now() } }
  // The stored id connects visits, so it needs the visitor's consent.
  const mayAnalyse = allows(window, 'analytics', 'functional')
  starts.sessionId =
    (mayAnalyse && attempt(() => window.localStorage['suvaro.logger.sessionId'])) || session.viewerSessionId
  session.sendBeacon(
    `${window.serviceTopology.biServerUrl}fesk-performance?appName=fesk-viewer${toQuery({
      src: 72,
      evid: 21,
      dc: session.dc,
      is_rollout: session.is_rollout,
      is_cached: `${session.isCached}`,
      session_id: starts.sessionId,
      _: Math.random(),
      is_sav_rollout: session.isSAVrollout,
      is_dac_rollout: session.isDACrollout,
    })}`,
  )
}

/** Collects messages, errors and history events until the viewer listens itself. */
export function keepEvents(window: Window): void {
  const keep = <E extends Event>(...types: string[]): [E[], (event: E) => unknown] => {
    const events: E[] = []
    const hear = (event: Event) => events.push(event as E)
    for (const type of types) window.addEventListener(type, hear, true)
    return [events, hear]
  }
  ;[window.messageBuffer, window.messageHandler] = keep('message')
  ;[window.earlyFaults, window.faultHandler] = keep('error', 'unhandledrejection', 'popstate')
}

/**
 * Requests the records that differ for each visitor, because the page itself may come from a cache. The editor's
 * preview has none.
 */
export function requestDynamicModel(window: Window): void {
  const { publicModel } = window
  if (!publicModel) return
  window.dynamicModel = window.fetch(publicModel.dynamicModelUrl).then(response => response.json())
  // Those who await the model handle the failure. This keeps it from being reported as unhandled.
  window.dynamicModel.catch(() => {})
}

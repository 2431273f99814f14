// What must start in the page's head: the collection of early events, and the request for the visitor's records.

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

// Observes the browser's performance entries, including earlier ones.

/**
 * Calls `hear` with entries of one kind until `stop` is called. Returns nothing in browsers that don't know the kind.
 */
export function observe<E extends PerformanceEntry>(
  type: string,
  hear: (entries: E[], stop: () => void) => void,
): PerformanceObserver | undefined {
  if (!globalThis.PerformanceObserver?.supportedEntryTypes?.includes(type)) return undefined
  try {
    const observer = new PerformanceObserver(list => {
      const entries = list.getEntries() as E[]
      // WebKit calls this during `observe`, when neither the observer nor its caller is ready.
      queueMicrotask(() => hear(entries, () => observer.disconnect()))
    })
    observer.observe({ type, buffered: true })
    return observer
  } catch {
    return undefined
  }
}

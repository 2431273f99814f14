// What the browser tells of the page as it happens, and what it has told already.

/** Hears of entries of one kind until it stops listening. Browsers that don't know the kind tell nothing. */
export function observe<E extends PerformanceEntry>(
  type: string, hear: (entries: E[], stop: () => void) => void,
): PerformanceObserver | undefined {
  if (!globalThis.PerformanceObserver?.supportedEntryTypes?.includes(type)) return undefined
  try {
    const observer = new PerformanceObserver(list => hear(list.getEntries() as E[], () => observer.disconnect()))
    observer.observe({ type, buffered: true })
    return observer
  } catch {
    return undefined
  }
}

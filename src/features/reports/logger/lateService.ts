// A service whose code comes late. What it is told before waits, and then reaches it in order.

export interface LateService<S> {
  tell(act: (service: S) => void): void
  /** Asks for its code. */
  load(): void
}

/** Where its code never comes, the page must not fill with what it should have heard. */
const MOST_WAITING = 500

export function lateService<S>(open: () => Promise<S>): LateService<S> {
  let service: S | undefined
  let waiting: ((service: S) => void)[] = []
  let isLoading = false

  /** Reports are for us: whoever makes one goes on, whatever becomes of it. */
  function attempt(act: (service: S) => void): void {
    try {
      act(service!)
    } catch (error) {
      console.warn('A report was lost.', error)
    }
  }
  function start(opened: S): void {
    service = opened
    waiting.forEach(attempt)
    waiting = []
  }

  return {
    tell(act) {
      if (service) attempt(act)
      else if (waiting.length < MOST_WAITING) waiting.push(act)
    },
    load() {
      if (service || isLoading) return
      isLoading = true
      // The visitor may have lost his connection for now. The next one who asks tries again.
      open().catch(open).then(start, error => {
        isLoading = false
        console.warn('Reports wait for code that could not be loaded.', error)
      })
    },
  }
}

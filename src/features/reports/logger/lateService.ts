// A service whose code comes late. What it is told before waits, and then reaches it in order.
import { attemptReport } from '../attemptReport'

export interface LateService<S> {
  tell(act: (service: S) => void): void
  /** Asks for its code. */
  load(): void
}

/** Where its code never comes, the page must not fill with what it should have heard. */
const MOST_WAITING = 500

export function lateService<S>(open: () => Promise<S>): LateService<S> {
  let service: S | undefined
  const waiting: ((service: S) => void)[] = []
  let isLoading = false

  function start(opened: S): void {
    service = opened
    for (const act of waiting.splice(0)) attemptReport(() => act(opened))
  }

  return {
    tell(act) {
      const opened = service
      if (opened) attemptReport(() => act(opened))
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

// A service whose code loads late. Calls made before wait, and then reach it in order.
import { attemptReport } from '../attemptReport'

export interface LateService<S> {
  tell(act: (service: S) => void): void
  /** Starts loading the code. */
  load(): void
}

/** The most calls that wait, so that they don't fill the memory if the code never loads. */
const MOST_WAITING = 500

/** `onFailure` is called when the code could not be loaded. */
export function lateService<S>(open: () => Promise<S>, onFailure?: () => void): LateService<S> {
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
      // The connection may be lost only for now: it is tried twice, and again with the next call of `load`.
      open()
        .catch(open)
        .then(start, error => {
          isLoading = false
          console.warn('Reports wait for code that could not be loaded.', error)
          onFailure?.()
        })
    },
  }
}

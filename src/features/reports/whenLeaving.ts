// Calls functions at the last moment in which a page can still send something.
import { attemptReport } from './attemptReport'

/**
 * Phones may end a hidden page without any other event. A listener for "unload" would keep it from coming back at once.
 */
export function whenLeaving(window: Window, act: () => void): void {
  window.addEventListener?.('pagehide', () => attemptReport(act))
  window.addEventListener?.('visibilitychange', () => window.document.hidden && attemptReport(act))
}

/** Back and Forward lead to another page at once. */
const ways = ['pagehide', 'popstate']

/**
 * Calls `act` after `delay`, or when the visitor leaves the page, or when the returned function is called. It listens in
 * the capture phase, so that it comes before those who send what was collected.
 */
export function soon(window: Window | undefined, delay: number, act: () => void): () => void {
  const now = (): void => {
    clearTimeout(timer)
    for (const way of ways) window?.removeEventListener?.(way, now, { capture: true })
    attemptReport(act)
  }
  const timer = setTimeout(now, delay)
  for (const way of ways) window?.addEventListener?.(way, now, { capture: true })
  return now
}

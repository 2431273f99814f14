// Calls functions at the last moment in which a page can still send something.
import { attemptReport } from './attemptReport'

/**
 * Phones may end a hidden page without any other event. A listener for "unload" would keep it from coming back at once.
 */
export function whenLeaving(window: Window, act: () => void): void {
  window.addEventListener?.('pagehide', () => attemptReport(act))
  window.addEventListener?.('visibilitychange', () => window.document.hidden && attemptReport(act))
}

/**
 * Calls `act` after `delay`, or when the visitor leaves. It listens in the capture phase, so that it comes before those
 * who send what was collected.
 */
export function soon(window: Window | undefined, delay: number, act: () => void): void {
  const now = (): void => {
    clearTimeout(timer)
    window?.removeEventListener?.('pagehide', now, { capture: true })
    attemptReport(act)
  }
  const timer = setTimeout(now, delay)
  window?.addEventListener?.('pagehide', now, { capture: true })
}

// The last moment in which a page can still send something.
import { attemptReport } from './attemptReport'

/**
 * Phones may end a page that is out of sight without a further word. A listener for "unload" would keep it from coming
 * back at once.
 */
export function whenLeaving(window: Window, act: () => void): void {
  window.addEventListener?.('pagehide', () => attemptReport(act))
  window.addEventListener?.('visibilitychange', () => window.document.hidden && attemptReport(act))
}

/** After this time, or with the visitor. Capturing comes first: others send then what they have gathered. */
export function soon(window: Window | undefined, delay: number, act: () => void): void {
  const now = (): void => {
    clearTimeout(timer)
    window?.removeEventListener?.('pagehide', now, { capture: true })
    act()
  }
  const timer = setTimeout(now, delay)
  window?.addEventListener?.('pagehide', now, { capture: true })
}

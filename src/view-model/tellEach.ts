// Calls all listeners to an event.
import type { ViewerSite } from './input/inputModel'

/** If a listener throws, the error is reported and the others are still called. */
export function tellEach<T>(site: ViewerSite, listeners: readonly T[], tell: (listener: T) => void): void {
  for (const listener of [...listeners]) {
    try {
      tell(listener)
    } catch (error) {
      site.$call('captureError', error)
    }
  }
}

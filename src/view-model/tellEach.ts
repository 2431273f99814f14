// Many components may listen to one event.
import type { ViewerSite } from './input/inputModel'

/** One that throws is reported, and the others still hear. */
export function tellEach<T>(site: ViewerSite, listeners: readonly T[], tell: (listener: T) => void): void {
  for (const listener of [...listeners]) {
    try {
      tell(listener)
    } catch (error) {
      site.$call('captureError', error)
    }
  }
}

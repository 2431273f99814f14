// Many components may listen to one event.
import type { FeskInstance } from '../../view-model'

/** One that throws is reported, and the others still hear. */
export function tellEach<T>(site: FeskInstance, listeners: readonly T[], tell: (listener: T) => void): void {
  for (const listener of [...listeners]) {
    try {
      tell(listener)
    } catch (error) {
      site.$call('captureError', error)
    }
  }
}

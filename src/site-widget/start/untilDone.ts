// Lines break, and files don't always come.
import { nextChance } from '../../helpers/visitor/patience'
import { RequestFailure } from '../server/http'

/** Pauses between two tries grow up to this one, which is about a minute. */
const LONGEST_PAUSE = 6

/** Tries until it succeeds. Only a server that refuses ends it, because it would refuse again. */
export async function untilDone<Value>(
  window: Window,
  act: () => Promise<Value>,
  failedAtFirst?: (error: unknown) => void,
): Promise<Value> {
  for (let tries = 0; ; tries++) {
    try {
      return await act()
    } catch (error) {
      if (error instanceof RequestFailure && !error.isPassing) throw error
      if (!tries) failedAtFirst?.(error)
      await nextChance(window, Math.min(tries, LONGEST_PAUSE))
    }
  }
}

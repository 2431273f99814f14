// Reports how long the visitor stays on the page.
import { stateReader } from '../pageLeft'

type Tell = (eventId: number, pairs: object, ratio?: number) => void
const INTERVAL = 5000
const MOST_TICKS = 60
/** Once the page has finished, it is heard no longer than this. */
const LAST_TICKS = 6

export function reportStay(window: Window, tell: Tell): void {
  const session = window.quvBiSession!
  const stateNow = stateReader(window)
  let [ticks, limit, hasFinished] = [0, MOST_TICKS, false]
  const timer = window.setInterval(() => {
    if (!hasFinished && (session.pn! > 1 || session.et === 3)) {
      hasFinished = true
      limit = Math.min(ticks + LAST_TICKS, MOST_TICKS)
    }
    if (++ticks > limit) return window.clearInterval(timer)
    tell(329, { ...stateNow(), counter: ticks, did_finish: hasFinished })
  }, INTERVAL)
}

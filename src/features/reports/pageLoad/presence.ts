// How long the visitor stays on the page, and when he leaves.
import type { PageWindow } from '../../../page/globals'

type Tell = (eventId: number, pairs: object, ratio?: number) => void
const INTERVAL = 5000
const MOST_TICKS = 60
/** Once the page has finished, it is heard no longer than this. */
const LAST_TICKS = 6

function stateReader({ quvBiSession, rendererModel, isStreaming, performance, location }: PageWindow): () => object {
  const isp = Number(rendererModel.premiumFeatures.includes('HasDomain'))
  // With a fragment the visitor may have asked for another page than the server drew.
  const iss = Number(Boolean(isStreaming) && ['', '#!'].includes(location.hash))
  return () => {
    const { pn, et, initialTimestamp } = quvBiSession!
    return { isp, iss, pn, lbt: et, ts: Date.now() - initialTimestamp, tts: Math.round(performance.now()) }
  }
}

export function reportStay(window: PageWindow, tell: Tell): void {
  const session = window.quvBiSession!
  const stateNow = stateReader(window)
  let [ticks, limit, hasFinished] = [0, MOST_TICKS, false]
  const timer = window.setInterval(() => {
    if (!hasFinished && ((session.pn ?? 1) > 1 || session.et === 3)) {
      hasFinished = true
      limit = Math.min(ticks + LAST_TICKS, MOST_TICKS)
    }
    if (++ticks > limit) return window.clearInterval(timer)
    tell(329, { ...stateNow(), counter: ticks, did_finish: hasFinished })
  }, INTERVAL)
}

/** With "unload" the browser could not bring the page back at once. */
export function reportLeaving(window: PageWindow, tell: Tell): void {
  const stateNow = stateReader(window)
  window.addEventListener('pagehide', () => {
    const { maxPixelReached, pageLength } = (window as { sssr?: { maxScrollData?: Record<string, number> } }).sssr?.maxScrollData ?? {}
    const mark = window.performance.getEntriesByType('mark').at(-1)?.name
    tell(323, { ...stateNow(), mark, max_scroll: maxPixelReached, page_length: pageLength })
  }, { once: true })
}

// The last report of a visit: when the visitor leaves, and how far the page had come. It goes out however early that
// is.
import type { PageWindow } from '../../page/globals'
import { attemptReport } from './attemptReport'
import type { Query } from './gate'

export function stateReader({
  quvBiSession,
  rendererModel,
  isStreaming,
  performance,
  location,
}: PageWindow): () => object {
  const isp = Number(rendererModel.premiumFeatures.includes('HasDomain'))
  // With a fragment the visitor may have asked for another page than the server drew.
  const iss = Number(Boolean(isStreaming) && ['', '#!'].includes(location.hash))
  return () => {
    const { pn, et, initialTimestamp } = quvBiSession!
    return { isp, iss, pn, lbt: et, ts: Date.now() - initialTimestamp, tts: Math.round(performance.now()) }
  }
}

/** Each time: whoever comes back finds the same page. With "unload" the browser could not bring it back at once. */
export function reportPageLeft(window: PageWindow, query: Query): void {
  const { quvBiSession: session, rendererModel, performance } = window
  // Who looks for faults reloads often.
  if (!session || rendererModel.previewMode || (query['debug'] && query['sampleratio'] !== 'force')) return
  const stateNow = stateReader(window)
  window.addEventListener('pagehide', () =>
    attemptReport(() => {
      const { maxPixelReached, pageLength } =
        (window as { sssr?: { maxScrollData?: Record<string, number> } }).sssr?.maxScrollData ?? {}
      const mark = performance.getEntriesByType('mark').at(-1)?.name
      session.sendBI?.('ugc-viewer', 323, 42, {
        ...stateNow(),
        mark,
        max_scroll: maxPixelReached,
        page_length: pageLength,
      })
    }),
  )
}

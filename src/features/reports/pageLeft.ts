// The last report of a visit: when the visitor left, and how far the page had loaded. It needs no code that loads late.
import { attemptReport } from './attemptReport'
import type { Query } from './gate'

export function stateReader({ quvBiSession, rendererModel, isStreaming, performance, location }: Window): () => object {
  const isp = Number(rendererModel.premiumFeatures.includes('HasDomain'))
  // With a fragment in the address, the visitor may see another page than the server drew.
  const iss = Number(Boolean(isStreaming) && ['', '#!'].includes(location.hash))
  return () => {
    const { pn, et, initialTimestamp } = quvBiSession!
    return { isp, iss, pn, lbt: et, ts: Date.now() - initialTimestamp, tts: Math.round(performance.now()) }
  }
}

/**
 * Reports each time the page is left, because Back may restore it. It listens for "pagehide": a listener for "unload"
 * would prevent that.
 */
export function reportPageLeft(window: Window, query: Query): void {
  const { quvBiSession: session, rendererModel, performance } = window
  // Developers reload often, so their visits don't count.
  if (!session || rendererModel.previewMode || (query['debug'] && query['sampleratio'] !== 'force')) return
  const stateNow = stateReader(window)
  window.addEventListener('pagehide', () =>
    attemptReport(() => {
      const { maxPixelReached, pageLength } = window.sssr?.maxScrollData ?? {}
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

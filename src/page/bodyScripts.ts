// What the page does before the viewer's code is there, and can wait for its body.
import { attempt } from './attempt'
import type { PageWindow } from './globals'

/** Site code needs its worker at once. Sites without any need none. */
export function startWorker(window: PageWindow): void {
  const { rendererModel, feskVersion } = window
  if (!Object.keys(rendererModel.pagesPlatformApplications).length) return
  const folder = `/_partials/quv-fesk/${feskVersion}/node_modules/viewer-platform-worker/dist`
  // Where it fails, the viewer makes one itself.
  attempt(() => (window.precreatedFeskWorker = new Worker(`${folder}/fesk-worker.js`)))
}

/**
 * Only now the server may know, with the head long sent, whether caches may keep the page. If not, they had no part in
 * it.
 */
export function completeSession({ quvBiSession: session, bodyCacheable, dynamicModel }: PageWindow): void {
  if (!session) return
  session.setCaching = isBodyCacheable =>
    void (isBodyCacheable || Object.assign(session, { caching: 'none', isCached: false }))
  session.setCaching(Boolean(bodyCacheable))

  if (session.visitorId) return
  dynamicModel?.then(model => {
    const { visitorId } = model as { visitorId?: string }
    if (visitorId) session.visitorId = visitorId
  }).catch(() => {})
}

/** For browsers that do not tell when they painted: the first frame after the body got a size. */
export function signalFirstPaint(window: PageWindow): void {
  const isTold = 'PerformanceObserver' in window && PerformanceObserver.supportedEntryTypes?.includes('paint')
  if (isTold || !('ResizeObserver' in window)) return
  const observer = new ResizeObserver(entries => {
    if (!entries.some(({ contentRect }) => contentRect.width > 0 && contentRect.height > 0)) return
    observer.disconnect()
    window.requestAnimationFrame(time => {
      window.quvFirstPaint = time
      window.dispatchEvent(new CustomEvent('quvFirstPaint'))
    })
  })
  observer.observe(window.document.body)
}

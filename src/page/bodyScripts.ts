// What the page does before the viewer's code arrives, but not yet in its head.
import { attempt } from './attempt'
import type { EarlyWorker, QuvBiSession } from './globals'

/**
 * Starts the worker for site code early, if the page has such code. What it says before the viewer listens is kept, as
 * the page does it with its own messages.
 */
export function startWorker(window: Window): void {
  const { rendererModel, feskVersion, location } = window
  const { pagesPlatformApplications: programs, pageList } = rendererModel
  const names = location.pathname.split('/')
  const page = pageList.pages.find(({ pageUriSEO }) => pageUriSEO && names.includes(pageUriSEO))
  if (!programs['masterPage'] && !programs[page?.pageId ?? pageList.mainPageId]) return
  const folder = `/_partials/quv-fesk/${feskVersion}/node_modules/viewer-platform-worker/dist`
  // If this fails, the viewer starts the worker itself.
  attempt(() => {
    const worker: EarlyWorker = new Worker(`${folder}/fesk-worker.js`)
    worker.messageBuffer = []
    worker.messageHandler = message => worker.messageBuffer!.push(message)
    worker.addEventListener('message', worker.messageHandler)
    worker.onerror = () => delete window.precreatedFeskWorker
    window.precreatedFeskWorker = worker
  })
}

/** Adds to the session whether caches may keep the page. The server only knows that after it has sent the head. */
export function completeSession({ quvBiSession: session, bodyCacheable, dynamicModel }: Window): void {
  if (!session) return
  session.setCaching = isBodyCacheable =>
    void (isBodyCacheable || Object.assign(session, { caching: 'none', isCached: false }))
  session.setCaching(Boolean(bodyCacheable))

  // Pages from a cache are the same for everybody, so they don't say who the visitor is.
  dynamicModel
    ?.then(model => {
      const { visitorId, siteMemberId } = model as Partial<QuvBiSession>
      if (!session.visitorId && visitorId) session.visitorId = visitorId
      if (siteMemberId) session.siteMemberId = siteMemberId
    })
    .catch(() => {})
}

/** In browsers without paint times, takes the first frame after the body got a size. */
export function signalFirstPaint(window: Window): void {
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

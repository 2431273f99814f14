// What the page does before the viewer's code arrives, but not yet in its head.
import type { QuvBiSession } from './globals'

/** Collects clicks until the viewer listens itself. */
export function keepClicks(window: Window): void {
  const clicks: MouseEvent[] = (window.earlyClicks = [])
  window.clickHandler = click => clicks.push(click)
  window.addEventListener('click', window.clickHandler, true)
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

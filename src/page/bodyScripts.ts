// What the page does before the viewer's code arrives, but not yet in its head.
import type { QuvBiSession } from './globals'

/**
 * Collects clicks until the viewer listens itself. Until then the browser follows links, and finds the places to which
 * they lead by the address alone.
 */
export function keepClicks(window: Window): void {
  const clicks: MouseEvent[] = (window.earlyClicks = [])
  window.clickHandler = click => {
    clicks.push(click)
    const element = click.target instanceof Element ? click.target : undefined
    const link = element?.closest<HTMLAnchorElement>('a[data-anchor]:not([href*="#"])')
    if (!link) return
    const { href, dataset } = link
    link.hash = dataset['anchorCompId'] || dataset['anchor']!
    window.setTimeout(() => (link.href = href))
  }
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

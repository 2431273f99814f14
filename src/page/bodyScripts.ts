// What the page does before the viewer's code arrives, but not yet in its head.
import { attempt } from './attempt'
import { allows, toQuery } from './beat'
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

/**
 * Tells the server's markup how wide the window is. The browser's unit for that, `vw`, includes the scroll bar. An observer
 * hears of a new width before the browser draws it.
 */
export function followWidth(window: Window): void {
  const root = window.document.documentElement
  let [whole, last] = [window.innerWidth, window.innerWidth]
  const note = (): void => {
    const { clientWidth } = root
    // Without its bar, the page may become higher than the window again, and the bar would come and go forever.
    if (clientWidth === last || (clientWidth > last && window.innerWidth === whole)) return
    whole = window.innerWidth
    last = clientWidth
    root.style.setProperty('--window-width', `${last}px`)
  }
  new ResizeObserver(note).observe(root)
}

/**
 * Lets the browser show the place that the address names below a header that sticks, also after an early click on a
 * link to a place. On responsive sites, only the style sheet knows how high the header is. The viewer finds this
 * sheet, and writes its own rules there.
 */
export function clearPlace(window: Window): void {
  const { document } = window
  if (!window.rendererModel.siteMetaData?.isResponsive) return
  const sheet = document.head.appendChild(document.createElement('style'))
  sheet.id = 'header-room'
  // Each frame begins with this, and the browser looks for the place after it.
  const measure = (): void => {
    if (window.feskInstance || document.readyState === 'complete') return
    const header = document.querySelector('#SITE_CONTAINER header')
    // A menu at the side is as high as the window, and covers no place.
    const isAbove = header && header.clientHeight < window.innerHeight / 2
    if (isAbove && window.getComputedStyle(header).position === 'sticky') {
      const rule = `:target{scroll-margin-top:${header.clientHeight}px}`
      if (sheet.textContent !== rule) sheet.textContent = rule
    }
    window.requestAnimationFrame(measure)
  }
  window.requestAnimationFrame(measure)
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
  const isTold = PerformanceObserver.supportedEntryTypes?.includes('paint')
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

/** Reports to the operations service that the viewer has started to load. */
export function reportStart(window: Window): void {
  const session = window.quvBiSession
  if (!session) return
  const starts = (window.suvaro ??= {})
  starts.apps = { ...starts.apps, 'fesk-viewer': { startLoadTime: window.performance.now() } }
  // The browser opens the site's storage when something is first read from it. Meanwhile the page can be read.
  setTimeout(() => {
    // The stored id connects visits, so it needs the visitor's consent.
    starts.sessionId ||=
      (allows(window, 'analytics', 'functional') && attempt(() => window.localStorage['suvaro.logger.sessionId'])) ||
      session.viewerSessionId
    session.sendBeacon(
      `${window.serviceTopology.biServerUrl}fesk-performance?appName=fesk-viewer${toQuery({
        src: 72,
        evid: 21,
        dc: session.dc,
        is_rollout: session.is_rollout,
        is_cached: `${session.isCached}`,
        session_id: starts.sessionId,
        _: Math.random(),
        is_sav_rollout: session.isSAVrollout,
        is_dac_rollout: session.isDACrollout,
      })}`,
    )
  })
}

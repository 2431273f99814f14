// Reports how far the visitor scrolled down between two beats.
import type { SiteData } from '../siteData'
import { events, logger } from './logger'

interface Measured {
  measureMap: { height: Record<string, number> }
}
/**
 * The record is kept on the window and made at first use.
 */
const record = (): NonNullable<Window['sssr']> => (window.sssr ??= {})
const depth = (): number => Math.round(window.scrollY + window.innerHeight)

/**
 * Has to stay one and the same function, because `unregister` can only remove the listener that
 * `register` added.
 */
const follow = (): void => {
  const { maxScrollData } = record()
  if (maxScrollData) maxScrollData.maxPixelReached = Math.max(maxScrollData.maxPixelReached, depth())
}

export const maxScrollHandler = {
  register({ measureMap }: Measured): void {
    // Starts from the lower edge of the window, so a visitor who never scrolls still has a depth:
    // 0 + 600 gives 600.
    record().maxScrollData = { pageLength: measureMap.height['masterPage'] ?? 0, maxPixelReached: depth() }
    window.addEventListener('scroll', follow, { passive: true })
  },
  unregister: (): void => window.removeEventListener('scroll', follow),
  reportMaxScroll(site: SiteData): void {
    const { maxPixelReached: maxScroll, pageLength } = record().maxScrollData ?? {}
    logger.reportBI(site, events.MAX_SCROLL_BTWN_BEAT2_BEAT3, { maxScroll, pageLength })
  },
}

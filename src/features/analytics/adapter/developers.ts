// Passes every event to the site owner's code, which can also report some: `quvDevelopersAnalytics.register('mine',
// (name, fields) => …)`.
import type { Listener, TrackEvent } from '.'
import type { Fields } from './fields'

export interface SiteFacts {
  isPremium?(): boolean
  isPremiumDomain?(): boolean
  isPremiumUser?(): boolean
  getUserId?(): unknown
  getMetaSiteId?(): unknown
}
type Callback = (event: string, fields: Fields) => void
interface DevelopersWindow {
  quvDevelopersAnalytics?: {
    register(key: string, callback: Callback): void
    triggerEvent(event: string, fields?: Fields): void
  }
  onQuvDevelopersAnalyticsReady?: unknown
}

export function developersListener(page: Window & DevelopersWindow) {
  // Kept by the key the owner chose: registering a key again replaces its callback.
  const callbacks = new Map<string, Callback>()
  let target: TrackEvent | undefined
  let facts: Fields = {}
  // One listener is made for the page and returned each time, so the adapter's set holds it once.
  // The facts are spread last, and an event cannot overwrite them.
  const listener: Listener = (event, fields) =>
    callbacks.forEach(callback => quietly(() => callback(event, { ...fields, ...facts })))

  function announce(): void {
    // A later announcement keeps the existing object. It needs no renewal, because its functions
    // read callbacks and target when they are called.
    page.quvDevelopersAnalytics ??= {
      register: (key, callback) => void (typeof callback === 'function' && callbacks.set(key, callback)),
      triggerEvent: (event, fields = {}) => target?.(event, fields),
    }
    const { onQuvDevelopersAnalyticsReady } = page
    if (typeof onQuvDevelopersAnalyticsReady === 'function') quietly(() => onQuvDevelopersAnalyticsReady())
    // Code that listens for the event is told as well as code that left a function on the window.
    page.dispatchEvent(new Event('quvDevelopersAnalyticsReady'))
  }

  return (trackEvent: TrackEvent | undefined, site: SiteFacts): Listener | undefined => {
    if (!trackEvent) return undefined
    // Set before the announcement, because the owner's ready function may call triggerEvent at
    // once.
    target = trackEvent
    announce()
    // Replaced as a whole on each call, so the latest site facts hold for later events.
    facts = {
      isPremium: Boolean(site.isPremium?.() || site.isPremiumDomain?.() || site.isPremiumUser?.()),
      userId: site.getUserId?.(),
      metaSiteId: site.getMetaSiteId?.(),
    }
    return listener
  }
}

/** Calls a function of the owner's code. If it throws, the others are still called. */
export function quietly(act: () => void): void {
  // This catches what is thrown during the call itself; a promise that is rejected later passes
  // by.
  try {
    act()
  } catch (error) {
    console.warn('A report to one service was lost. The others get theirs.', error)
  }
}

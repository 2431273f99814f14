// Reports visits to the analytics services that the owner has connected. Its code loads once the page can be used.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { latelyFrom } from '../../view-model/lately'
import { isInSSR, isPageStanding } from '../../view-model/site/site'
import type { Fields, TrackOptions } from './adapter'

/** The services that the tag manager loads, by id. */
export type Tags = Readonly<Record<string, { name: string; loadStatus?: 'success' | 'error' }>>

const lately = latelyFrom(() => import('./late'), false)
/** Makes a function that reports later, and never throws. On the server it does nothing. */
const report = <A extends unknown[]>(act: Parameters<typeof lately<A>>[0]) => {
  const send = lately(act)
  return function (this: ViewerSite, ...args: A): void {
    if (this.$read(isInSSR) || !this.$read(windowObject)) return
    send.apply(this, args).catch(error => console.warn('A report was lost.', error))
  }
}

export const analytics = feature({
  state: {
    loadedScripts: {} as Tags,
    isTagManagerReady: false,
    /** How often the visitor has come back from another site to this page, which the browser had kept. */
    returns: 0,
  },
  setters: { setLoadedScripts: 'loadedScripts', setIsTagManagerReady: 'isTagManagerReady', setReturns: 'returns' },
  functions: {
    /** Sends an event to every service and listener: `$call('trackEvent', 'Lead', { label: 'Workshop' })`. */
    trackEvent: report((late, site, event: string, fields?: Fields, options?: TrackOptions) =>
      late.track(site, event, fields, options),
    ),
    // These call one service, in its own form.
    fireFacebookRemarketingPixel: report((late, site, name: string, data?: object) =>
      late.fireFacebookCustomEvent(site, 'track', name, data),
    ),
    fireFacebookCustomEvent: report((late, site, type: string, name: string, data?: object) =>
      late.fireFacebookCustomEvent(site, type, name, data),
    ),
    fireGoogleRemarketing: report((late, site) => late.fireGoogleRemarketing(site)),
    reportGoogleAnalytics: report((late, site, ...command: unknown[]) => late.reportGoogleAnalytics(site, ...command)),
    reportGoogleTagManager: report((late, site, records: readonly object[]) =>
      late.reportGoogleTagManager(site, records),
    ),
    reportBiAnalytics: report((late, site, fields: Record<string, unknown>) => late.reportBiAnalytics(site, fields)),
    reportYandexPageHit: report((late, site, address: string) => late.reportYandexPageHit(site, address)),
  },
  wanted: ($): boolean => !$(isInSSR) && $(isPageStanding),
  late: () => import('./late'),

  init(site, { eventsManager }) {
    if (!site.$read(isOpen, 'bv_tagManager')) return
    const hear = report((late, _, name: string, detail: unknown) => late.hearOfTags(site, name, detail))
    for (const name of ['LoadingTags', 'TagLoaded', 'TagLoadError']) {
      eventsManager.on(name, ({ detail }: CustomEvent) => hear.call(site, name, detail))
    }
  },
})

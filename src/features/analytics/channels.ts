// The services that get this page's events, and how each is called.
import { own } from '../../helpers/records'
import { rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { isPreview } from '../../view-model/site/site'
import { isTagManagerInCharge, type OwnerService, ownerAccounts } from './accounts'
import { type AnalyticsChannel, channelNames, kinds } from './adapter'
import { fireFacebookCustomEvent, reportGoogleAnalytics, reportGoogleTagManager, reportYandexPageHit } from './calls'
import { pageAddress } from './pageAddress'
import type { ServiceWindow } from './services'
import { isSuppressed, visitOf } from './visit'
import { visitorFields } from './visitorFields'

type Report = AnalyticsChannel['report']

/**
 * `report` goes through the functions for single calls, with their checks of account or consent.
 * `managed` turns directly to the global that the service has put on the window, and the call is
 * dropped if there is none.
 */
interface OwnerChannel {
  account: OwnerService
  report(site: ViewerSite, ...call: any[]): void
  /** Calls the service if the tag manager has loaded it. */
  managed(window: ServiceWindow, ...call: any[]): void
}
/**
 * The keys are the names of the event tables and are also compared with the names of loaded tags.
 * `account` is the name under which the owner's account is kept, which may differ: `facebookPixel`
 * belongs to `facebookRemarketing`.
 */
const ownerChannels: Readonly<Record<string, OwnerChannel>> = {
  facebookPixel: {
    account: 'facebookRemarketing',
    report: fireFacebookCustomEvent,
    managed: (window, type, name, data = {}) => window.fbq?.(type, name, data),
  },
  googleAnalytics: {
    account: 'googleAnalytics',
    report: reportGoogleAnalytics,
    managed: (window, ...command) => window.ga?.(...command),
  },
  googleTagManager: {
    account: 'googleTagManager',
    report: reportGoogleTagManager,
    // The adapter passes all records as one argument, and each becomes an entry of its own in the
    // list.
    managed: (window, records: object[]) => void window.dataLayer?.push(...records),
  },
  yandexMetrica: {
    account: 'yandexMetrika',
    // The page view has no arguments, so the address is read when the report is made.
    report: site => reportYandexPageHit(site, site.$model.currentUrl.full),
    managed: window => window.ym?.hit?.(pageAddress(window.location.href)),
  },
}

/**
 * Tags and accounts are read when this is called, so the result is valid only for that moment and
 * must be fetched again for later events.
 */
export function channelsOfOwner(site: ViewerSite): AnalyticsChannel[] {
  const { window } = visitOf(site)
  const isManaged = site.$read(isTagManagerInCharge)
  const loaded = Object.values(site.$model.AnalyticsAspect.loadedScripts).map(tag => tag.name)
  const own = site.$read(ownerAccounts)
  // If the tag manager is in charge, only loaded tags count and a connected account alone isn't
  // enough. Otherwise only the accounts count.
  const isThere = (name: string, account: OwnerService): boolean =>
    isManaged ? loaded.includes(name) : Boolean(own[account])
  return Object.entries(ownerChannels)
    .filter(([name, { account }]) => isThere(name, account))
    .map(([name, channel]) => ({
      name,
      report: (...call) => (isManaged ? channel.managed(window, ...call) : channel.report(site, ...call)),
    }))
}

// ---- The hosting service's own statistics

function withVisitor(site: ViewerSite, report: Report): Report {
  const { window } = visitOf(site)
  // Preview and suppression are checked at each report and not when the channel is wrapped, so a
  // change applies to channels that already exist. The user and the session are read just as late.
  return fields => {
    if (site.$read(isPreview) || isSuppressed(site)) return
    const { userId, metaSiteId } = site.$read(rendererModel)
    report(visitorFields(fields, { userId, metaSiteId, session: window.quvBiSession, window }))
  }
}

const siteEvent = { reportType: 'event', adapter: 'pa', sampleRatio: 0 } as const
export const reportBiAnalytics = (site: ViewerSite, fields: Record<string, unknown>): void =>
  void site.$call('reportBI', siteEvent, fields)

export const biChannel = (site: ViewerSite): AnalyticsChannel => ({
  name: channelNames.BI_ANALYTICS,
  report: withVisitor(site, fields => reportBiAnalytics(site, fields)),
})

// ---- Services that code on the page registers

/** Returns each list only once. */
export function channelsOfPage(site: ViewerSite): AnalyticsChannel[] {
  const page: { lumbraAnalyticsChannels?: unknown } = visitOf(site).window as object
  const channels = page.lumbraAnalyticsChannels
  // A value that isn't a list stays on the window untouched.
  if (!Array.isArray(channels)) return []
  // Removing the list makes the next call return nothing until code on the page registers a new
  // one. The caller therefore has to keep the channels it gets.
  delete page.lumbraAnalyticsChannels
  // Channels of the kind 'events', such as `quvAnalytics`, are copied with a `report` that adds
  // the visitor's fields. The original `report` is then called as a bare function, without its
  // channel as `this`. Other channels are passed on as the same objects.
  return (channels as AnalyticsChannel[]).map(channel =>
    own(kinds, channel.name) === 'events' ? { ...channel, report: withVisitor(site, channel.report) } : channel,
  )
}

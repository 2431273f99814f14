// Who hears the site's events on this page, and on which way.
import { reportableAddress } from '../../helpers/addresses/reportable'
import { own } from '../../helpers/records'
import type { ReportChannel } from '../../helpers/visitor/consent'
import { rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { isPreview } from '../../view-model/site/site'
import { channelNames, type AnalyticsChannel } from './adapter'
import { isTagManagerInCharge, mayHear, ownerAccounts, type OwnerService } from './accounts'
import { fireFacebookCustomEvent, reportGoogleAnalytics, reportGoogleTagManager, reportYandexPageHit } from './calls'
import type { ServiceWindow } from './services'
import { isSuppressed, visitOf } from './visit'

type Report = AnalyticsChannel['report']

interface OwnerChannel {
  account: OwnerService
  report(site: ViewerSite, ...call: any[]): void
  /** The tag manager has brought the service. */
  managed(window: ServiceWindow, ...call: any[]): void
}
const ownerChannels: Readonly<Record<string, OwnerChannel>> = {
  facebookPixel: {
    account: 'facebookRemarketing', report: fireFacebookCustomEvent,
    managed: (window, type, name, data = {}) => window.fbq?.(type, name, data),
  },
  googleAnalytics: {
    account: 'googleAnalytics', report: reportGoogleAnalytics, managed: (window, ...command) => window.ga?.(...command),
  },
  googleTagManager: {
    account: 'googleTagManager', report: reportGoogleTagManager,
    managed: (window, records: object[]) => void window.dataLayer?.push(...records),
  },
  yandexMetrica: {
    account: 'yandexMetrika', report: site => reportYandexPageHit(site, site.$model.currentUrl.full),
    managed: window => window.ym?.hit?.(reportableAddress(window.location.href)),
  },
}

export function channelsOfOwner(site: ViewerSite): AnalyticsChannel[] {
  const { window } = visitOf(site)
  const isManaged = site.$read(isTagManagerInCharge)
  const loaded = Object.values(site.$model.AnalyticsAspect.loadedScripts).map(tag => tag.name)
  const own = site.$read(ownerAccounts)
  const isThere = (name: string, account: OwnerService): boolean => (isManaged ? loaded.includes(name) : Boolean(own[account]))
  return Object.entries(ownerChannels).filter(([name, { account }]) => isThere(name, account)).map(([name, channel]) => ({
    name,
    report: guarded(site, channel.account, (...call) => (isManaged ? channel.managed(window, ...call) : channel.report(site, ...call))),
  }))
}

/** The visitor may change his mind at any time. */
export const guarded = (site: ViewerSite, channel: ReportChannel, report: Report): Report =>
  (...call) => void (mayHear(site.$read, channel) && report(...call))

// ---- The hosting service's own statistics

/** Who tells, for the statistics of the hosting service. */
export function withVisitor(site: ViewerSite, report: Report): Report {
  const { window } = visitOf(site)
  return fields => {
    if (site.$read(isPreview) || isSuppressed(site)) return
    const { viewerSessionId: vsi, visitorId: vid, siteMemberId: mid, maybeBot: bot } = window.quvBiSession ?? {}
    const { userId: uuid, metaSiteId: msid } = site.$read(rendererModel)
    const [url, ref] = [window.location.href, window.document.referrer].map(reportableAddress)
    report(Object.assign(Array.isArray(fields) ? [...fields] : { ...fields }, { uuid, msid, vsi, vid, mid, url, ref, bot }))
  }
}

const siteEvent = { reportType: 'event', adapter: 'pa', sampleRatio: 0 } as const
export const reportBiAnalytics = (site: ViewerSite, fields: Record<string, unknown>): void =>
  void site.$call('reportBI', siteEvent, fields)

export const biChannel = (site: ViewerSite): AnalyticsChannel =>
  ({ name: channelNames.BI_ANALYTICS, report: withVisitor(site, fields => reportBiAnalytics(site, fields)) })

// ---- What the page's own code connects

const kinds: Readonly<Record<string, ReportChannel>> = {
  biAnalytics: 'events', quvAnalytics: 'events', gtag: 'gtag', vkRetargeting: 'vkRetargeting',
  ...Object.fromEntries(Object.entries(ownerChannels).map(([name, { account }]) => [name, account])),
}

/** Each list is taken once. */
export function channelsOfPage(site: ViewerSite): AnalyticsChannel[] {
  const page: { lumbraAnalyticsChannels?: unknown } = visitOf(site).window as object
  const channels = page.lumbraAnalyticsChannels
  if (!Array.isArray(channels)) return []
  delete page.lumbraAnalyticsChannels
  return (channels as AnalyticsChannel[]).map(channel => {
    const kind = own(kinds, channel.name) ?? 'otherServices'
    const report = kind === 'events' ? withVisitor(site, channel.report) : channel.report
    return { ...channel, report: guarded(site, kind, report) }
  })
}

// Reports events of external components to the owner's analytics services. They use the same adapter and the same
// listeners as the viewer.
import {
  type AnalyticsChannel,
  adapterOf,
  channelNames,
  type Fields,
  kinds,
  type TrackOptions,
} from '../../features/analytics/adapter'
import { visitorFields } from '../../features/analytics/visitorFields'
import { own } from '../../helpers/records'

type Report = AnalyticsChannel['report']
/** What an external component passes to us: the site's data, and the functions that report to each service. */
interface AnalyticsSiteApi {
  getSiteData(): any
  fireFacebookCustomEvent?: Report
  reportGoogleAnalytics?: Report
  reportGoogleTagManager?: Report
  reportBiAnalytics?: Report
}

const owners = [
  [channelNames.FACEBOOK_PIXEL, 'facebookRemarketing', 'fireFacebookCustomEvent'],
  [channelNames.GOOGLE_ANALYTICS, 'googleAnalytics', 'reportGoogleAnalytics'],
  [channelNames.GOOGLE_TAG_MANAGER, 'googleTagManager', 'reportGoogleTagManager'],
] as const

const ask = (answer: unknown): unknown => (typeof answer === 'function' ? answer() : answer)

/** Adds details about the visitor and the site to reports for the hosting service's own statistics. */
export const decorated = (site: any, name: string, report: Report): Report =>
  own(kinds, name) !== 'events'
    ? report
    : fields => {
        if (!ask(site.isViewerMode) || site.currentUrl?.query?.suppressbi === 'true') return
        const [userId, metaSiteId] = [site.getUserId?.(), site.getMetaSiteId?.()]
        report(visitorFields(fields, { userId, metaSiteId, session: site.quvBiSession, window }))
      }

function channelsOf(api: AnalyticsSiteApi, site: any): AnalyticsChannel[] {
  const { reportBiAnalytics: report } = api
  const { lumbraAnalyticsChannels: declared } = window as { lumbraAnalyticsChannels?: AnalyticsChannel[] }
  return [
    ...(report ? [{ name: channelNames.BI_ANALYTICS, report }] : []),
    ...owners.flatMap(([name, account, call]) => (site[account] && api[call] ? [{ name, report: api[call] }] : [])),
    ...(Array.isArray(declared) ? declared : []),
  ].map(channel => ({ ...channel, report: decorated(site, channel.name, channel.report) }))
}

let hasListener = false
function trackEvent(api: AnalyticsSiteApi, event: string, fields?: Fields, options?: TrackOptions): void {
  const site = api.getSiteData()
  const { api: adapter, listeners } = adapterOf(window)
  adapter.init(channelsOf(api, site))
  adapter.trackEvent(event, fields, options)
  if (!hasListener) adapter.addListener([listeners[channelNames.QUV_DEVELOPERS_ANALYTICS]], site)
  hasListener = true
}

export const lumbraAnalytics = {
  trackEvent,
  reportPageView: (api: AnalyticsSiteApi, fields?: Fields): void => trackEvent(api, 'PageView', fields),
}

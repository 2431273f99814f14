// How components from outside tell the owner's analytics of an event. They share the adapter, and all who listen, with the viewer.
import { adapterOf, channelNames, kinds, type AnalyticsChannel, type Fields, type TrackOptions } from '../../features/analytics/adapter'
import { visitorFields } from '../../features/analytics/visitorFields'
import { own } from '../../helpers/records'

type Report = AnalyticsChannel['report']
/** What such a component knows of the site, and what it may call. */
export interface AnalyticsSiteApi {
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

/** The hosting service's own statistics want to know who tells. */
const decorated = (site: any, name: string, report: Report): Report =>
  own(kinds, name) !== 'events' ? report : fields => {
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

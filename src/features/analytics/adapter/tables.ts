// Every service that the adapter knows, by name, with the events that it takes.
import type { ReportChannel } from '../../../helpers/visitor/consent'
import { type EventTable, isFull, renamed } from './fields'
import { googleAnalytics } from './googleAnalytics'
import { biAnalytics, quvAnalytics } from './ownStatistics'
import { pixel } from './pixel'
import { tagManager } from './tagManager'

export const channelNames = {
  FACEBOOK_PIXEL: 'facebookPixel',
  GOOGLE_ANALYTICS: 'googleAnalytics',
  GOOGLE_TAG_MANAGER: 'googleTagManager',
  QUV_ANALYTICS: 'quvAnalytics',
  BI_ANALYTICS: 'biAnalytics',
  GTAG: 'gtag',
  VK_RETARGETING: 'vkRetargeting',
  YANDEX_METRICA: 'yandexMetrica',
  QUV_DEVELOPERS_ANALYTICS: 'quv-developers-analytics',
} as const

/** The kind of consent that each service needs. Services that aren't listed need consent to everything. */
export const kinds: Readonly<Record<string, ReportChannel>> = {
  facebookPixel: 'facebookRemarketing',
  googleAnalytics: 'googleAnalytics',
  googleTagManager: 'googleTagManager',
  yandexMetrica: 'yandexMetrika',
  quvAnalytics: 'events',
  biAnalytics: 'events',
  gtag: 'gtag',
  vkRetargeting: 'vkRetargeting',
}

export const tables: Readonly<Record<string, EventTable>> = {
  facebookPixel: pixel,
  googleAnalytics,
  googleTagManager: tagManager,
  quvAnalytics,
  biAnalytics,
  gtag: {
    PageView({ GA_TRACKING_ID, ...fields }, { config }) {
      const names = { pagePath: 'page_path', pageTitle: 'page_title' }
      return [['config', isFull(GA_TRACKING_ID) ? GA_TRACKING_ID : config['trackingId'], renamed(fields, names, true)]]
    },
  },
  // The service counts the first page itself.
  yandexMetrica: { PageView: (_, { context }) => (context.isFirstVisit ? [] : [[]]) },
  vkRetargeting: { PageView: () => [[]] },
}

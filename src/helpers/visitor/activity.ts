// Tells the hosting service what a visitor did: sent a form, or booked with an application.
import type { ParsedUrl } from '../../page/records'
import { address, type Query } from '../addresses/address'
import { withoutSecrets } from '../addresses/withoutSecrets'
import { newId } from '../newId'

/** Details of the page and the visit. */
export interface ActivityInfo {
  currentUrl: ParsedUrl
  hubSecurityToken: number | string
  metaSiteId: string
  svSession: string | undefined
  baseUrl: string | undefined
}

export const activityAddress = (baseUrl: string | undefined, params: Query): string =>
  address(baseUrl ?? '', ['_api', 'app-integration-bus-web', 'v1', 'activities'], params)

/** Who reports it. Each report has an id of its own. */
export const activityParams = (info: ActivityInfo, more: Query): Query => ({
  hs: info.hubSecurityToken,
  'activity-id': newId(),
  'metasite-id': info.metaSiteId,
  svSession: info.svSession ?? '',
  version: '1.0.0',
  ...more,
})
/** What happened, where and when. Each kind of activity tells more. */
export const activityPayload = (info: ActivityInfo, more: object): object => ({
  activityDetails: { additionalInfoUrl: null, summary: '' },
  activityInfo: 'activityInfo',
  activityLocationUrl: withoutSecrets(info.currentUrl.full),
  activityType: 'activityType',
  contactUpdate: {},
  createdAt: new Date().toISOString(),
  ...more,
})

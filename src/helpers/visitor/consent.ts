// What the visitor allows: who may report what, and how requests tell it. The page's own scripts can't import this.
import type { ConsentHeader, PageWindow } from '../../page/globals'
import type { ConsentCategories } from '../../page/records'

export type ReportKind = 'essential' | 'functional' | 'analytics' | 'advertising'

/** Each way out of the page, with all that the visitor must allow for it. */
export const reportChannels = {
  // Where the page stands on its road. What tells of the visitor stays out of beats unless `events` may be sent too.
  beats: ['essential'],
  performance: ['essential'],
  operations: ['essential'],
  errors: ['essential'],
  events: ['functional', 'analytics'],
  googleAnalytics: ['analytics'],
  // What it loads is the owner's choice, and may be of either kind.
  googleTagManager: ['analytics', 'advertising'],
  yandexMetrika: ['analytics'],
  facebookRemarketing: ['advertising'],
  googleRemarketing: ['advertising'],
  // What the owner's own code connects: services that we know by name, functions of his, and all others.
  gtag: ['analytics'],
  vkRetargeting: ['advertising'],
  siteListeners: ['analytics'],
  sessionRecording: ['analytics'],
  otherServices: ['analytics', 'advertising'],
} as const satisfies Record<string, readonly ReportKind[]>
export type ReportChannel = keyof typeof reportChannels

/** Without any policy everything is allowed. In a policy, what is missing is refused. */
export const mayReport = (policy: ConsentCategories | undefined, kind: ReportKind): boolean => !policy || policy[kind] === true

export const mayUseChannel = (policy: ConsentCategories | undefined, channel: ReportChannel): boolean =>
  reportChannels[channel].every(kind => mayReport(policy, kind))

/** As it is now: a consent that was withdrawn counts at once. */
export const currentPolicy = ({ consentPolicyManager }: Pick<PageWindow, 'consentPolicyManager'>): ConsentCategories | undefined =>
  consentPolicyManager?.getCurrentConsentPolicy().policy

export function consentHeader({ functional, analytics, advertising, dataToThirdParty, essential }: ConsentCategories): ConsentHeader {
  const keys = { func: functional, anl: analytics, adv: advertising, dt3: dataToThirdParty, ess: essential }
  const flags = Object.entries(keys).map(([key, isGranted]) => [key, isGranted ? 1 : 0])
  return { 'consent-policy': encodeURIComponent(JSON.stringify(Object.fromEntries(flags))) }
}

// The visitor's consent: which reports it allows, and how requests pass it on. The scripts in the page's head can't
// import this file.
import type { ConsentHeader } from '../../page/globals'
import type { ConsentCategories } from '../../page/records'

type ReportKind = 'essential' | 'functional' | 'analytics' | 'advertising'

/** Every channel by which the page sends reports, with the consent that it needs. */
export const reportChannels = {
  // Beats report how far the page has loaded. They contain facts about the visitor only if `events` are allowed too.
  beats: ['essential'],
  performance: ['essential'],
  operations: ['essential'],
  errors: ['essential'],
  events: ['functional', 'analytics'],
  googleAnalytics: ['analytics'],
  // The tag manager loads whatever the owner has chosen, which may be analytics or advertising.
  googleTagManager: ['analytics', 'advertising'],
  yandexMetrika: ['analytics'],
  facebookRemarketing: ['advertising'],
  googleRemarketing: ['advertising'],
  // Services that the owner's own code connects: some that we know by name, functions of the owner, and all others.
  gtag: ['analytics'],
  vkRetargeting: ['advertising'],
  siteListeners: ['analytics'],
  sessionRecording: ['analytics'],
  otherServices: ['analytics', 'advertising'],
  applicationPixels: ['analytics', 'advertising'],
  // How often a post is liked and shared. The visitor counts by his own click.
  blogCounters: ['functional'],
} as const satisfies Record<string, readonly ReportKind[]>
export type ReportChannel = keyof typeof reportChannels

/**
 * Whether a policy allows a kind of report. Without a policy everything is allowed, but categories missing in it are
 * refused.
 */
export const mayReport = (policy: ConsentCategories | undefined, kind: ReportKind): boolean =>
  !policy || policy[kind] === true

export const mayUseChannel = (policy: ConsentCategories | undefined, channel: ReportChannel): boolean =>
  reportChannels[channel].every(kind => mayReport(policy, kind))

/** The current policy. Read it each time, because visitors can withdraw their consent. */
export const currentPolicy = ({
  consentPolicyManager,
}: Pick<Window, 'consentPolicyManager'>): ConsentCategories | undefined =>
  consentPolicyManager?.getCurrentConsentPolicy().policy

export function consentHeader({
  functional,
  analytics,
  advertising,
  dataToThirdParty,
  essential,
}: ConsentCategories): ConsentHeader {
  const keys = { func: functional, anl: analytics, adv: advertising, dt3: dataToThirdParty, ess: essential }
  const flags = Object.entries(keys).map(([key, isGranted]) => [key, isGranted ? 1 : 0])
  return { 'consent-policy': encodeURIComponent(JSON.stringify(Object.fromEntries(flags))) }
}

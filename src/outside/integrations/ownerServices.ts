// Reports of external components to the analytics services that the owner has connected. The viewer starts these
// services itself, and sends only what the visitor allows.
import { mayHear } from '../../features/analytics/accounts'
import { isSuppressed, visitOf } from '../../features/analytics/visit'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { viewer } from '../viewer'
import { decorated } from './lumbraAnalytics'

type Call = Parameters<ViewerSite['$call']>[0]
const send = (name: Call, ...report: unknown[]): void => void viewer()?.$call(name, ...report)
/** Packages name the site first. The viewer knows it. */
const report =
  (name: Call) =>
  (_site: unknown, ...values: unknown[]): void =>
    send(name, ...values)
const startedByViewer = (): void => {}

export const thirdPartyAnalytics = {
  initFacebookRemarketingUserPixel: startedByViewer,
  initGoogleRemarketingPixel: startedByViewer,
  initYandexMetrika: startedByViewer,
  /** Starts a pixel besides that of the owner. */
  initFacebookRemarketingPixelId(_site: unknown, id: string): void {
    const site = viewer()
    if (!site || !mayHear(site.$read, 'facebookRemarketing') || isSuppressed(site)) return
    const { services, isEdited } = visitOf(site)
    if (!isEdited) services.facebookRemarketing.start(id)
  },
  reportGoogleAnalytics: report('reportGoogleAnalytics'),
  reportGoogleTagManager: report('reportGoogleTagManager'),
  reportBiAnalytics: report('reportBiAnalytics'),
  fireFacebookRemarketingPixel: report('fireFacebookRemarketingPixel'),
  fireFacebookCustomEvent: report('fireFacebookCustomEvent'),
  fireGoogleRemarketingPixel: (): void => send('fireGoogleRemarketing'),
  reportYandexPageHit: (address: string): void => send('reportYandexPageHit', address),
  reportPageEvent(site: unknown, page: unknown): void {
    const own = viewer()
    if (!site || typeof page !== 'string' || !own || isSuppressed(own)) return
    send('reportGoogleAnalytics', 'send', 'pageview', { page })
    send('reportGoogleTagManager', [{ event: 'Pageview', url: page }])
  },
  hasAccount: (site: Readonly<Record<string, unknown>>, service: string): boolean => Boolean(site[service]),
  decorateReporter: decorated,
}

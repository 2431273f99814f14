// Calls that features, applications and site code make to a single service.
import { toldData } from '../../helpers/addresses/reportableData'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { mayHear } from './accounts'
import { pageAddress } from './pageAddress'
import { accountOf, visitOf } from './visit'

/**
 * Whatever goes to a service passes through `toldData` first, item by item, into a new list.
 */
const allTold = <T>(told: readonly T[]): T[] => told.map(item => toldData(item) as T)

export function reportGoogleAnalytics(site: ViewerSite, ...command: unknown[]): void {
  const { services, window, isEdited } = visitOf(site)
  const id = accountOf(site, 'googleAnalytics')
  // `ipAnonymization` is read for each call, but the service uses the account only when it
  // prepares itself, once. A change after the first report has no effect.
  if (id && !isEdited)
    services.googleAnalytics.report({ id, anonymizesVisitors: Boolean(window.ipAnonymization) }, ...allTold(command))
}

export function reportGoogleTagManager(site: ViewerSite, records: readonly object[]): void {
  const { services, isEdited } = visitOf(site)
  const id = accountOf(site, 'googleTagManager')
  if (id && !isEdited) services.googleTagManager.report(id, allTold(records))
}

/** The owner's embedded code may have loaded the pixel, so no account id is needed. */
export function fireFacebookCustomEvent(site: ViewerSite, type: unknown, name: unknown, data?: unknown): void {
  // Consent is asked for here in place of an account. `data` is wrapped in a list to pass through
  // `allTold`, so the service gets a third argument even when it is undefined.
  if (mayHear(site.$read, 'facebookRemarketing'))
    visitOf(site).services.facebookRemarketing.send(type, name, ...allTold([data]))
}

export function fireGoogleRemarketing(site: ViewerSite): void {
  if (accountOf(site, 'googleRemarketing')) visitOf(site).services.googleRemarketing.fire()
}

export function reportYandexPageHit(site: ViewerSite, address: string): void {
  // The service gets the address without its fragment and secrets, but a "#!" part stays, since it
  // names the page.
  if (accountOf(site, 'yandexMetrika')) visitOf(site).services.yandexMetrika.hit(pageAddress(address))
}

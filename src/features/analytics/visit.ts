// The state that all reports of a visit share. It is kept outside the model, because nothing on the page depends on it.
import { parseUrl } from '../../helpers/addresses/address'
import { holdsSecret } from '../../helpers/addresses/secrets'
import { withoutSecrets } from '../../helpers/addresses/withoutSecrets'
import { haveOwnScriptsRun } from '../../helpers/visitor/documentWaits'
import { windowObject } from '../../view-model/input/browser'
import { kept, type ViewerSite } from '../../view-model/input/inputModel'
import { urlFormat } from '../../view-model/site/addresses'
import { queryValue } from '../../view-model/site/site'
import { type Accounts, accounts, type OwnerService } from './accounts'
import { type AnalyticsAdapter, adapterOf, type Fields, type TrackOptions } from './adapter'
import { createServices, type Services, type ServiceWindow, servicePage } from './services'

interface TrackedEvent {
  event: string
  fields: Fields
  options: TrackOptions
}
export interface Visit {
  window: ServiceWindow
  services: Services
  adapter: AnalyticsAdapter
  /** Whether the page is open in the editor. */
  isEdited: boolean
  /** Events that wait for the services. */
  waiting: TrackedEvent[]
  hasListener: boolean
  /**
   * Whether the visitor hasn't seen the page yet, or the owner's scripts in the document still have to run. They may
   * refuse for him, or want to listen.
   */
  isHeld: boolean
  isConnected: boolean
  /** The page view that was reported last: the page's address, after the number of returns to it. */
  lastPage?: string
  /** Whether a page's address was free of secrets. From then on, services from outside may be there. */
  wasOpen?: boolean
  /** The page as the owner's services were told of it, and those that have heard. */
  told?: { page: string; heardBy: Set<OwnerService> } | undefined
  /** Services that have begun, each with the owner's id and whether it may go on. */
  begun: Map<OwnerService, { id: string; isAllowed: boolean }>
}

const visit = kept((site): Visit => {
  const window = site.$read(windowObject) as ServiceWindow
  hideSecrets(window.document)
  return {
    window,
    services: createServices(servicePage(window, site.$read(urlFormat) === 'slash')),
    adapter: adapterOf(window),
    isEdited: parseUrl(window.location.href).query['isEdited'] === 'true',
    waiting: [],
    hasListener: false,
    isHeld: !haveOwnScriptsRun(window.document) || Boolean(window.document.prerendering),
    isConnected: false,
    begun: new Map(),
  }
})
export const visitOf = (site: ViewerSite): Visit => site.$read(visit)

/** Outside services read the referrer themselves, so secrets in it are hidden. */
function hideSecrets(document: Document): void {
  const { referrer } = document
  if (holdsSecret(referrer))
    Object.defineProperty(document, 'referrer', { configurable: true, value: withoutSecrets(referrer) })
}

export const isSuppressed = (site: ViewerSite): boolean => queryValue(site.$read, 'suppressbi') === 'true'

type Service = Readonly<Record<string, unknown>> & {
  start?(id: string): void
  setAllowed?(id: string, isAllowed: boolean): void
}
/** Starts the services that count visits themselves, and turns services off when consent is withdrawn. */
export function followConsent(this: ViewerSite, allowed: Accounts): void {
  const { services, begun, isEdited } = visitOf(this)
  for (const name of Object.keys(services) as OwnerService[]) {
    const service: Service = services[name]
    const [id, known] = [allowed[name], begun.get(name)]
    if (id && !known && !isEdited && !isSuppressed(this)) service.start?.(id)
    else if (known && known.isAllowed !== Boolean(id)) service.setAllowed?.(known.id, Boolean(id))
    const next = id ?? known?.id
    if (next) begun.set(name, { id: next, isAllowed: Boolean(id) })
  }
}

export const accountOf = (site: ViewerSite, name: OwnerService): string | undefined => site.$read(accounts)[name]

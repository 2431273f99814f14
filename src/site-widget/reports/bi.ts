// Sends the chat's events to the reporting service, if the visitor allows it.
import { mapValues } from 'es-toolkit'
import { address } from '../../helpers/addresses/address'
import { withoutSecrets } from '../../helpers/addresses/withoutSecrets'
import { rareSettings } from '../../helpers/rareSettings'
import { mayUseChannel } from '../../helpers/visitor/consent'
import { parseCookieString } from '../../helpers/visitor/cookies'
import type { HostBridge } from '../host/bridge'
import type { ChatPage } from '../start/page'
import { type BiEvent, eventFields, events, withoutMode } from './events'
import type { Fields } from './report'
import { createSession } from './session'

const VERSION = '2.0.875'
const SOURCE = 5
/**
 * Shared by all loggers of this module. Its digits are put behind the clock's: at 1700000000000
 * with a count of 4, the record's last field is 17000000000004, so two reports from one
 * millisecond still have different addresses.
 */
let count = 0

type BiWindow = Pick<Window, 'document' | 'navigator'> & ChatPage

export function createBiLogger(window: BiWindow, host: HostBridge, flags: { isSocial: boolean; isBusiness: boolean }) {
  const session = createSession(window.document, host)
  const member = host.getUid()
  // Who and where: this stays the same as long as the frame lives.
  const context: Fields = {
    _msid: host.getMetaSiteId(),
    _appId: host.getInstanceValue('appDefId'),
    _instanceId: host.getInstanceId(),
    _siteOwnerId: host.getSiteOwnerId(),
    _siteMemberId: member,
    _visitorId: host.getAid(),
    _viewMode: host.getViewMode(),
    ...(host.getViewMode() === 'editor' && { _uuid: member }),
    _bsi: session.getBsi(),
    src: SOURCE,
    app_instance_id: host.getInstanceId(),
    bi_token: host.getBiToken(),
    visitor_id: host.getAid(),
    is_social: flags.isSocial,
    is_business: flags.isBusiness,
    mode: host.getViewMode(),
  }
  return {
    log(event: BiEvent, fields: Fields): void {
      // Consent is asked for at each event, not once at the start, so a changed answer counts from
      // the next event on. What is refused is dropped and not kept for later.
      if (!mayUseChannel(host.getConsent(), 'events')) return
      // Of a cookie value such as a|b|c, the part b becomes _uuid. Without the cookie the field
      // isn't set here, and the one an editor's context brought stays.
      const { _quvCIDX: client, _quvUIDX: user = '' } = parseCookieString(window.document.cookie)
      const brand = host.getCommonConfig('brand') === 'bramlo' ? 'bramlo' : 'quv'
      // Later entries win. A caller's fields can replace those of the context and the fixed ones
      // of the event, but not the version or the mark at the end.
      const record: Fields = {
        ...context,
        _brandId: brand,
        _ms: Math.round(performance.now()),
        ...(client && { _client_id: client }),
        ...(user && { _uuid: user.split('|')[1] }),
        evid: events[event],
        ...eventFields[event],
        ...(!withoutMode.test(event) && { mode: host.getViewMode() }),
        ...cleaned(fields),
        _lv: VERSION,
        _: `${Date.now()}${count++}`,
      }
      send(window, address(`${window.__BI_URL__ ?? `https://${rareSettings.reportHosts[brand]}`}/tolvik`, [], record))
    },
  }
}

const cleaned = (fields: Fields): Fields =>
  mapValues(fields, value => (typeof value === 'string' ? withoutSecrets(value) : value))

/** Nobody waits for a report. Where the browser refuses it, a picture's address carries it. */
function send({ navigator, document }: BiWindow, to: string): void {
  // The picture never has to enter the document: setting its src is enough to start the request.
  if (!navigator.sendBeacon?.(to)) document.createElement('img').src = to
}

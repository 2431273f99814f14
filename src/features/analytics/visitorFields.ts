// The visitor's and site's ids, for the hosting service's statistics.
import type { QuvBiSession } from '../../page/globals'
import { pageAddress } from './pageAddress'

interface Teller {
  userId: unknown
  metaSiteId: unknown
  session: Partial<QuvBiSession> | undefined
  window: Pick<Window, 'location' | 'document'>
}

/** An event's fields with the ids of visitor and site. Some events are a list that holds one record. */
export function visitorFields(fields: object, { userId: uuid, metaSiteId: msid, session, window }: Teller): object {
  const { viewerSessionId: vsi, visitorId: vid, siteMemberId: mid, maybeBot: bot } = session ?? {}
  const [url, ref] = [window.location.href, window.document.referrer].map(pageAddress)
  return Object.assign(Array.isArray(fields) ? [...fields] : { ...fields }, {
    uuid,
    msid,
    vsi,
    vid,
    mid,
    url,
    ref,
    bot,
  })
}

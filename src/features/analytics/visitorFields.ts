// Who tells, for the statistics of the hosting service.
import { reportableAddress } from '../../helpers/addresses/reportable'
import type { QuvBiSession } from '../../page/globals'

interface Teller {
  userId: unknown
  metaSiteId: unknown
  session: Partial<QuvBiSession> | undefined
  window: Pick<Window, 'location' | 'document'>
}

/** Beside the event's own fields. Some events are a list of one record. */
export function visitorFields(fields: object, { userId: uuid, metaSiteId: msid, session, window }: Teller): object {
  const { viewerSessionId: vsi, visitorId: vid, siteMemberId: mid, maybeBot: bot } = session ?? {}
  const [url, ref] = [window.location.href, window.document.referrer].map(reportableAddress)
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

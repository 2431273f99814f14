// Reports which calls applications make: the 1st, the 10th, the 100th and so on of each type.
import { fromApplications, type Row, TOPIC } from '../../frames/protocol'
import { isRecord, own } from '../../helpers/records'
import { readInstance } from '../../helpers/visitor/instance'
import { cookies } from '../../view-model/site/languages'
import type { Sender } from './accept'
import { events } from './definitions'
import { siteEvents } from './siteEvents'

/** The visitor's id is the last part of a cookie. Those without one have "null" there. */
export function visitorIdIn(cookie = ''): string {
  // "a|b|c" gives "c". Splitting yields at least one part, so an empty or absent cookie gives an
  // empty string.
  const id = cookie.split('|').at(-1)!
  return /^null(-user-id)?$/.test(id) ? '' : id
}

interface Use {
  type: string
  data: unknown
  version?: string
  namespace?: string
}

export function reportUse({ site, frame }: Sender, use: Use, counts: Map<string, number>): void {
  const { type, data, version, namespace } = use
  // Calls that drop out here don't raise the count either, so the later steps of 1, 10 and 100 are
  // reached by reportable calls alone.
  if (!version || !namespace || !frame.item || isUnknownEvent(use)) return
  // Counted per application and type, in a map that the caller owns and must keep between calls.
  const key = `${frame.item['applicationId']} ${type}`
  const count = (counts.get(key) ?? 0) + 1
  counts.set(key, count)
  // Lets 1, 10 and 100 through, but not 11 or 20.
  if (!/^10*$/.test(String(count))) return

  const { application, widget } = frame
  // Where there is a widget, its own two flags decide, and `sectionPublished` isn't looked at.
  const isPublished = widget ? widget.published || widget.dorvoEditorPublished : application?.sectionPublished
  // The call's data goes along as `param` unless its row is marked private. A type without a row
  // counts as not private.
  site.$call('reportBI', events[frame.item['applicationId'] ? 'JS_SDK_FUNCTION_CALL' : 'GALLERY_FUNCTION_CALL'], {
    visitorUuid: visitorIdIn(site.$read(cookies)['_quvUIDX']),
    sdkVersion: version,
    origin: 'viewer',
    fnName: type,
    namespace,
    count,
    appId: application?.appDefinitionId,
    instanceId: application?.instanceId ?? readInstance(application?.instance)?.['instanceId'],
    isPublished: isPublished ? 1 : 0,
    ...(!own<Row>(fromApplications.calls, type)?.isPrivate && { param: JSON.stringify(data) }),
  })
}

/**
 * A missing key or one that isn't a string doesn't make the event unknown, so such a call is still
 * counted.
 */
function isUnknownEvent({ type, data }: Use): boolean {
  const key = isRecord(data) ? data['eventKey'] : undefined
  return type === 'registerEventListener' && typeof key === 'string' && !key.startsWith(TOPIC) && !own(siteEvents, key)
}

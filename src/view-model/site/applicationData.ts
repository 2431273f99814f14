// What belongs to an application on this site: its stored data, and the signed record that proves who it is.
import { isRecord, parseJson } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import type { ApplicationEntry, DataItem } from '../../page/records'
import { data } from '../data/data'
import { items } from '../input/inputModel'

const renewed = items('ClientSpecMapAspect/appInstanceMap')
/** The signed instance of an application. The one in the table expires, and then a renewed one counts. */
export const instanceOf = (
  $: Read,
  application: Pick<ApplicationEntry, 'applicationId' | 'instance'> | undefined,
): string | undefined => application && ($(renewed, String(application.applicationId)) ?? application.instance)

interface PublicData {
  /** Of all frames of the application. */
  APP: Readonly<Record<string, unknown>> | null
  /** Of this component alone. */
  COMPONENT: Readonly<Record<string, unknown>> | null
}
/** What an application has stored for everybody to read. The editor stores it as text. */
export function publicDataOf($: Read, item: DataItem | null): PublicData {
  const [APP, COMPONENT] = [$(data.document_data, `tpaData-${item?.['applicationId']}`), item?.['tpaData']].map(
    stored => {
      const content = parseJson(stored?.['content'])
      return isRecord(content) ? content : null
    },
  )
  return { APP: APP ?? null, COMPONENT: COMPONENT ?? null }
}

import { isRecord, parseJson } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { data } from '../data/data'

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

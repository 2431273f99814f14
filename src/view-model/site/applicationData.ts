// The signed record of an application, which proves who it is.
import type { Read } from '../../model-runtime'
import type { ApplicationEntry } from '../../page/records'
import { items } from '../input/inputModel'

const renewed = items('ClientSpecMapAspect/appInstanceMap')
/** The signed instance of an application. The one in the table expires, and then a renewed one counts. */
export const instanceOf = (
  $: Read,
  application: Pick<ApplicationEntry, 'applicationId' | 'instance'> | undefined,
): string | undefined => application && ($(renewed, String(application.applicationId)) ?? application.instance)

// The signed-in member, in the form that site code gets.
import { applicationOfType } from '../../helpers/addresses/platformApps'
import { readInstance } from '../../helpers/visitor/instance'
import type { ApplicationEntry, ClientSpecMap } from '../../page/records'

/** The member is named in the signed instance of site code, or else in that of any other application. */
export function siteMemberOf(applications: ClientSpecMap) {
  const isSigned = ({ type, instance }: ApplicationEntry): boolean =>
    type !== 'quvapps' && type !== 'appbuilder' && Boolean(instance)
  const entry =
    (applicationOfType(applications, 'siteextension') as ApplicationEntry | undefined) ??
    (Object.values(applications) as ApplicationEntry[]).find(isSigned)
  const { uid, sessionUId, permissions } = readInstance(entry?.instance) ?? {}
  return { uid: uid ?? sessionUId ?? null, permissions: permissions ?? null, onUserLogin: [] }
}

// Finds applications in the site's table of installed ones.
import type { ApplicationEntry, ClientSpecMap, ClientSpecMapEntry } from '../../page/records'

/** The application for members. Its router answers under the site's own address. */
export const MEMBERS_AREA = '9d1e6b3a-f25c-4a07-b8e4-3c6d0f92a1b7'

/**
 * The applications by `appDefinitionId`, which is the same on all sites. The keys of the table itself differ from site
 * to site.
 */
export const appsByDefinitionIdOf = (applications: ClientSpecMap | undefined): Record<string, ApplicationEntry> =>
  Object.fromEntries((Object.values(applications ?? {}) as ApplicationEntry[]).map(app => [app.appDefinitionId, app]))

const isRevoked = (app: ClientSpecMapEntry | undefined): boolean =>
  Boolean((app as ApplicationEntry | undefined)?.permissions?.revoked)

/**
 * The application of a type of which each site uses one at most, such as "sitemembers" or "siteextension". The table can
 * also list an earlier one, which was revoked.
 */
export function applicationOfType(
  applications: ClientSpecMap | undefined,
  type: string,
): ClientSpecMapEntry | undefined {
  const found = (Object.values(applications ?? {}) as ClientSpecMapEntry[]).filter(app => app.type === type)
  return found.find(app => !isRevoked(app)) ?? found[0]
}

/** The application that stands for the owner's code, unless it is revoked. */
export function siteExtension(applications: ClientSpecMap): ApplicationEntry | undefined {
  const found = applicationOfType(applications, 'siteextension') as ApplicationEntry | undefined
  return isRevoked(found) ? undefined : found
}

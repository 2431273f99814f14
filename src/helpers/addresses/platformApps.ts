// Applications in the site's table, found by what they are.
import type { ApplicationEntry, ClientSpecMap, ClientSpecMapEntry } from '../../page/records'

/** By the ids that applications have everywhere. The table's keys are the site's own. */
export const appsByDefinitionIdOf = (applications: ClientSpecMap | undefined): Record<string, ApplicationEntry> =>
  Object.fromEntries((Object.values(applications ?? {}) as ApplicationEntry[]).map(app => [app.appDefinitionId, app]))

/** The service's own are there once at most: "sitemembers", "siteextension". */
export const applicationOfType = (applications: ClientSpecMap | undefined, type: string): ClientSpecMapEntry | undefined =>
  (Object.values(applications ?? {}) as ClientSpecMapEntry[]).find(app => app.type === type)

/** The first site-extension application, unless it is revoked. */
export function siteExtension(applications: ClientSpecMap): ApplicationEntry | undefined {
  const found = applicationOfType(applications, 'siteextension') as ApplicationEntry | undefined
  return found?.permissions?.revoked ? undefined : found
}

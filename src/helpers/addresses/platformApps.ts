// Finds applications in the site's table of installed ones.
import type { ApplicationEntry, ClientSpecMap, ClientSpecMapEntry } from '../../page/records'

/**
 * The applications by `appDefinitionId`, which is the same on all sites. The keys of the table itself differ from site
 * to site.
 */
export const appsByDefinitionIdOf = (applications: ClientSpecMap | undefined): Record<string, ApplicationEntry> =>
  Object.fromEntries((Object.values(applications ?? {}) as ApplicationEntry[]).map(app => [app.appDefinitionId, app]))

/** The application of a type that each site has at most once, such as "sitemembers" or "siteextension". */
export const applicationOfType = (
  applications: ClientSpecMap | undefined,
  type: string,
): ClientSpecMapEntry | undefined =>
  (Object.values(applications ?? {}) as ClientSpecMapEntry[]).find(app => app.type === type)

/** The first site-extension application, unless it is revoked. */
export function siteExtension(applications: ClientSpecMap): ApplicationEntry | undefined {
  const found = applicationOfType(applications, 'siteextension') as ApplicationEntry | undefined
  return found?.permissions?.revoked ? undefined : found
}

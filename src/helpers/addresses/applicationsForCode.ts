import type { ApplicationEntry } from '../../page/records'

/** What site code is told of the applications. Their instances are renewed while the page is open. */
export const applicationsForCode = (
  applications: object | undefined,
  instanceOf: (application: ApplicationEntry) => string | undefined,
) =>
  Object.fromEntries(
    (Object.values(applications ?? {}) as ApplicationEntry[]).map(application => {
      const { appDefinitionId, applicationId, instanceId, type } = application
      const instance = instanceOf(application)
      return [appDefinitionId, { appDefinitionId, applicationId, instance, instanceId, type }]
    }),
  )

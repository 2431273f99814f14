// The applications installed on the site, as components refer to them.
import { own } from '../../helpers/records'
import { record, type Read } from '../../model-runtime'
import type { ApplicationEntry, AppWidgetEntry, ClientSpecMapEntry, DataItem } from '../../page/records'
import { rendererModel } from '../input/inputModel'

export const applications = record($ => ($(rendererModel).clientSpecMap ?? {}) as Record<string, ApplicationEntry>)
export const appsByDefinitionId = record($ =>
  Object.fromEntries(Object.values($(applications)).map(application => [application.appDefinitionId, application])),
)

/** The service's own are there once at most: "sitemembers", "siteextension". */
export const applicationOfType = ($: Read, type: string): ClientSpecMapEntry | undefined =>
  Object.values($(applications) as Record<string, ClientSpecMapEntry>).find(entry => entry.type === type)

/** The widget of an application that an item names. */
export const widgetOf = (application: ApplicationEntry | undefined, item: DataItem | null): AppWidgetEntry | undefined =>
  own(application?.widgets, item?.['widgetId'])
export const appOfItem = ($: Read, item: DataItem | null): ApplicationEntry | undefined =>
  $(applications, item ? String(item['applicationId']) : undefined)

// The applications installed on the site, as components refer to them.
import { record, type Read } from '../../model-runtime'
import { own } from '../../coreUtils/records'
import type { ApplicationEntry, AppWidgetEntry, DataItem } from '../../page/records'
import { rendererModel } from '../input/inputModel'

/** The component of widgets that stand on the page itself. */
export const NATIVE = 'wysiwyg.viewer.components.tpapps.TPAWidgetNative'

export const applications = record($ => ($(rendererModel).clientSpecMap ?? {}) as Record<string, ApplicationEntry>)
export const appsByDefinitionId = record($ =>
  Object.fromEntries(Object.values($(applications)).map(application => [application.appDefinitionId, application])),
)

/** The widget of an application that an item names. */
export const widgetOf = (application: ApplicationEntry | undefined, item: DataItem | null): AppWidgetEntry | undefined =>
  own(application?.widgets, item?.['widgetId'])
export const appOfItem = ($: Read, item: DataItem | null): ApplicationEntry | undefined =>
  $(applications, item ? String(item['applicationId']) : undefined)

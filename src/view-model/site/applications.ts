// The applications installed on the site, by their keys in its table.
import { own } from '../../helpers/records'
import { type Read, record } from '../../model-runtime'
import type { ApplicationEntry, AppWidgetEntry, DataItem } from '../../page/records'
import { rendererModel } from '../input/inputModel'

export const applications = record($ => ($(rendererModel).clientSpecMap ?? {}) as Record<string, ApplicationEntry>)

export const appOfItem = ($: Read, item: DataItem | null): ApplicationEntry | undefined =>
  $(applications, item ? String(item['applicationId']) : undefined)
/** The widget of an application that an item names. */
export const widgetOf = (
  application: ApplicationEntry | undefined,
  item: DataItem | null,
): AppWidgetEntry | undefined => own(application?.widgets, item?.['widgetId'])

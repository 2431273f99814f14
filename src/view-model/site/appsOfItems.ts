// Finds the application and the widget that a data item names.
import { appsByDefinitionIdOf } from '../../helpers/addresses/platformApps'
import { own } from '../../helpers/records'
import { type Read, record } from '../../model-runtime'
import type { ApplicationEntry, AppWidgetEntry, DataItem } from '../../page/records'
import { rendererModel } from '../input/inputModel'
import { applications } from './applications'

export const appsByDefinitionId = record($ => appsByDefinitionIdOf($(rendererModel).clientSpecMap))

/** The widget of an application that an item names. */
export const widgetOf = (
  application: ApplicationEntry | undefined,
  item: DataItem | null,
): AppWidgetEntry | undefined => own(application?.widgets, item?.['widgetId'])
export const appOfItem = ($: Read, item: DataItem | null): ApplicationEntry | undefined =>
  $(applications, item ? String(item['applicationId']) : undefined)

// Where the code of a widget is.
import type { Read } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { appOfItem, widgetOf } from '../../view-model/site/applications'

/** The address of the widget's own component. Widgets without one are shown in frames. */
export const codeAddress = ($: Read, item: DataItem | null): string | undefined =>
  widgetOf(appOfItem($, item), item)?.componentFields?.['componentUrl'] as string | undefined

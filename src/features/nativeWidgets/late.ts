// The late code of widgets that are drawn in the page.
import { part } from '../../view-model/joints'
import { missingWidgets, nativeWidgetEntries, propsReset, widgetRequests } from './nativeWidgets'
import { widgetControllers } from './widgetControllers'

export default part({
  nativeWidgets: nativeWidgetEntries,
  addedComponents: nativeWidgetEntries,
  awaited: { TPAWidgetNativeAspect: missingWidgets },
  shared: { widgetControllers },
  effects: [propsReset, widgetRequests],
})

// The late code: components that applications add to the page, and the data that it waits for.
import { mergeRecords, record } from '../../model-runtime'
import { appPartEntries, missingCore, missingLists, missingPartData } from './appParts'
import { missingWidgets, nativeWidgetEntries } from './nativeWidgets'
import { missingBlockPages } from './references'
import { widgetsToCome } from './remoteWidgets'

export { coreRequest, postUpdate } from './appParts'
export { nativeWidgetEntries as nativeWidgets, propsReset, widgetRequests } from './nativeWidgets'
export { bindBlocks, blockPageRequests } from './references'
export { bindWidgets, orphanReports, secondChances, widgetRequests as remoteWidgetRequests } from './remoteWidgets'
export { thumbnailRequests } from './videoThumbnails'
export { widgetControllers } from './widgetControllers'

export const addedComponents = record($ => mergeRecords($(appPartEntries), $(nativeWidgetEntries)))

export const awaited = {
  QuvappsCoreAspect: missingCore,
  AppPartAspect: missingPartData,
  ListBuilderAspect: missingLists,
  TPAWidgetNativeAspect: missingWidgets,
  RemoteRefsCompsAspect: widgetsToCome,
  SharedBlocksRefsAspect: missingBlockPages,
}

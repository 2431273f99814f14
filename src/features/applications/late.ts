// The late code: components that applications add to the page, and the data that it waits for.
import { mergeRecords, record } from '../../model-runtime'
import { part } from '../../view-model/joints'
import { appPartEntries, coreRequest, missingCore, missingLists, missingPartData, postUpdate } from './appParts'
import { missingWidgets, nativeWidgetEntries, propsReset, widgetRequests } from './nativeWidgets'
import { bindBlocks, blockPageRequests, missingBlockPages } from './references'
import {
  bindWidgets,
  orphanReports,
  widgetRequests as remoteWidgetRequests,
  secondChances,
  widgetsToCome,
} from './remoteWidgets'
import { thumbnailRequests } from './videoThumbnails'

export { widgetControllers } from './widgetControllers'

/**
 * Native widgets go into this merged record and are also handed over by themselves below, so a
 * change to nativeWidgetEntries shows in both places.
 */
export const addedComponents = record($ => mergeRecords($(appPartEntries), $(nativeWidgetEntries)))

/**
 * Each entry tells what its aspect still lacks. The effects below do the asking: missingBlockPages
 * names the absent pages, and blockPageRequests requests them. Without its request, an awaited
 * thing might never come.
 */
export const awaited = {
  QuvappsCoreAspect: missingCore,
  AppPartAspect: missingPartData,
  ListBuilderAspect: missingLists,
  TPAWidgetNativeAspect: missingWidgets,
  RemoteRefsCompsAspect: widgetsToCome,
  SharedBlocksRefsAspect: missingBlockPages,
}

/**
 * Two modules export an effect called widgetRequests; the one for remote widgets is renamed on
 * import, and both must be listed.
 */
export default part({
  nativeWidgets: nativeWidgetEntries,
  addedComponents,
  awaited,
  effects: [
    coreRequest,
    postUpdate,
    propsReset,
    widgetRequests,
    bindBlocks,
    blockPageRequests,
    bindWidgets,
    orphanReports,
    secondChances,
    remoteWidgetRequests,
    thumbnailRequests,
  ],
})

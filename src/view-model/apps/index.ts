// What installed applications add to a page, and what it waits for on their account.
export { appPartEntries, coreRequest, missingCore, missingLists, missingPartData, postUpdate } from './appParts'
export { missingWidgets, nativeWidgetEntries, propsReset, widgetRequests } from './nativeWidgets'
export { bindBlocks, blockPageRequests, changedWidgets, missingBlockPages } from './references'
export { widgetControllers } from './widgetControllers'

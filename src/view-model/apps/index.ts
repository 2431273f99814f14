// What installed applications add to a page, and what it waits for on their account.
export { appPartEntries, coreRequest, missingCore, missingLists, missingPartData } from './appParts'
export { missingWidgets, nativeWidgetEntries, widgetRequests } from './nativeWidgets'
export { bindBlocks, blockPageRequests, changedWidgets, missingBlockPages } from './references'

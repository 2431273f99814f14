// What the host needs only once there is a viewer. This code is loaded with the viewer's, so that the host itself
// starts early.
export { errorPageDocument } from './errorPages'
export { getPackagesForComponent, isServedAlone } from './componentPackages'
export { createFetchAndRequireLibrary } from './network'
export { hostApiOf } from './hostApi'
export { viewerInputOf } from './viewerInput'
export { addPageStructureAndData, tellPlatform, viewerUpdates } from './viewerUpdates'
export { flattenStructure } from '../pageRecord'
export { currentUrl, infosOfAddress, navigationUrl, resolveNavigationInfo, resolvedSiteData } from '../navigation'

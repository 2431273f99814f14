// What the host needs only once there is a viewer. This code is loaded with the viewer's, so that the host itself
// starts early.
export { currentUrl, infosOfAddress, navigationUrl, resolvedSiteData, resolveNavigationInfo } from '../navigation'
export { flattenStructure } from '../pageRecord'
export { getPackagesForComponent } from './componentPackages'
export { errorPageDocument } from './errorPages'
export { hostApiOf } from './hostApi'
export { createFetchAndRequireLibrary } from './network'
export { viewerInputOf } from './viewerInput'
export { addPageStructureAndData, tellPlatform, viewerUpdates } from './viewerUpdates'

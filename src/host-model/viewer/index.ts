// What the host does once there is a viewer. This code comes with the viewer's: so the host itself is there early.
export { errorPageDocument } from './errorPages'
export { getPackagesForComponent } from './componentPackages'
export { createFetchAndRequireLibrary } from './network'
export { hostApiOf } from './hostApi'
export { viewerInputOf } from './viewerInput'
export { addPageStructureAndData, tellPlatform, viewerUpdates } from './viewerUpdates'
export { flattenStructure } from '../pageRecord'
export { currentUrl, navigationUrl, resolveNavigationInfo, resolvedSiteData } from '../navigation'

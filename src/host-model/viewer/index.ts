// What the host needs only once there is a viewer. This code is loaded with the viewer's, so that the host itself
// starts early.
export { pageDocuments } from '../documents'
export {
  currentUrl,
  infosOfAddress,
  navigationInfos,
  navigationUrl,
  resolvedSiteData,
  resolveNavigationInfo,
  urlAsWritten,
} from '../navigation'
export { type PageRequest, pageRequests } from '../pageAddresses'
export { flattenStructure } from '../pageRecord'
export { getPackagesForComponent, SERVED } from './componentPackages'
export { hostApiOf } from './hostApi'
export { createFetchAndRequireLibrary } from './network'
export { viewerInputOf } from './viewerInput'
export { addPageStructureAndData, tellPlatform, viewerUpdates } from './viewerUpdates'

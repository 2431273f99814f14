// The host model: it decides what the page loads, and when the viewer may start and navigate.
// `viewer/` holds the code that the host needs only once the viewer is loaded.
export { createHostModel, type HostModelInstance } from './hostModel'
export { createLoadingLibrary, type LoadingOptions } from './loading'
export { isOtherPageDrawn } from './navigation'
export type { LoadedPage } from './pageRecord'
export { SITE_CODE } from './platform'
export { createRouterLibrary } from './routers'
export type { FetchFunction, HostServices, ModuleLoader, Redirect } from './services'
export { errorOf, inTime, measured, twice, withEarlyAnswers } from './services'
export type { HostInstance, HostModel, HostNavigationInfo, HostNavigationInfos } from './state'
export {
  ERROR_PAGES,
  failedPackage,
  GRIDS,
  type GridSite,
  OTHER_PROPS,
  OTHER_SKINS,
  PHONE_PAGES,
  VIEWER,
  type ViewerPackage,
} from './viewerPackage'

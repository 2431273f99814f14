// The host model: from the page's records to the pages, the code and the viewer that they need.
import { createModel, effectsOf, type BatchingStrategy, type FunctionLibrary, type ModelInstance } from './kernel'
import * as conditions from './conditions'
import * as consent from './consent'
import * as device from './device'
import { createLoadingLibrary, type LoadingOptions } from './loading'
import * as navigation from './navigation'
import { createFetchAndRequireLibrary } from './network'
import * as packages from './packages'
import * as pages from './pages'
import { createRouteLibrary } from './routeAnswers'
import * as routers from './routers'
import { setters, type HostModel } from './state'
import { viewerUpdates } from './viewerUpdates'

export { hostApiOf } from './hostApi'
export { createFetchAndRequireLibrary } from './network'
export { twice } from './services'
export type { BodyType, FetchFunction, HostServices, ModuleLoader, RequestOptions } from './services'
export type { HostInstance, HostModel, HostNavigationInfo, HostNavigationInfos, RequestModel } from './state'
export { VIEWER, type ViewerPackage } from './packages'
export { missingConditions } from './conditions'
export { viewerInputOf } from './viewerInput'
export { mergePages, flattenStructure, type LoadedPage } from './pageRecord'
export { addPageStructureAndData, tellPlatform } from './viewerUpdates'
export { currentUrl, isScrollRestored, navigationUrl, resolveNavigationInfo, resolvedSiteData } from './navigation'

const published = { navigationInfos: navigation.navigationInfos, missingConditions: conditions.missingConditions }
export type HostModelInstance = ModelInstance<HostModel, typeof setters, typeof published>

/** What the host model calls of its own. */
export const createHostLibrary = (options: LoadingOptions): FunctionLibrary => ({
  ...createFetchAndRequireLibrary(options),
  ...createLoadingLibrary(options),
  ...createRouteLibrary(options),
  ...viewerUpdates,
})

export const createHostModel = (model: HostModel, library: FunctionLibrary, strategy?: BatchingStrategy): HostModelInstance =>
  createModel({ model, setters, published, library, strategy, effects: effectsOf(pages, packages, consent, device, navigation, routers, conditions) })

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

const published = { navigationInfos: navigation.navigationInfos, missingConditions: conditions.missingConditions }
export type HostModelInstance = ModelInstance<HostModel, typeof setters, typeof published>

/** What the host model calls of its own. */
export const createHostLibrary = (options: LoadingOptions): FunctionLibrary => ({
  ...createFetchAndRequireLibrary(options),
  ...createLoadingLibrary(options),
  ...createRouteLibrary(options),
  ...viewerUpdates,
})

const effects = effectsOf(pages, packages, consent, device, navigation, routers, conditions)

export const createHostModel = (model: HostModel, library: FunctionLibrary, strategy: BatchingStrategy) =>
  createModel({ model, setters, published, effects, library, strategy }) satisfies HostModelInstance

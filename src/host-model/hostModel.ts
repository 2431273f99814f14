// The host model: it works out from the page's records which page documents and which code to load, and creates the
// viewer.
import * as conditions from './conditions'
import * as consent from './consent'
import * as device from './device'
import { type BatchingStrategy, createModel, type Effect, type FunctionLibrary, type ModelInstance } from './kernel'
import * as navigation from './navigation'
import * as packages from './packages'
import * as pages from './pages'
import * as platform from './platform'
import { type HostModel, setters } from './state'
import * as texts from './texts'

const published = { navigationInfos: navigation.navigationInfos, missingConditions: conditions.missingConditions }
export type HostModelInstance = ModelInstance<HostModel, typeof setters, typeof published>

// Were these modules themselves in a list, the bundler would keep all of their exports, with their names.
const effects: readonly Effect<unknown>[] = [
  ...pages.effects,
  ...texts.effects,
  ...packages.effects,
  ...consent.effects,
  ...device.effects,
  ...navigation.effects,
  ...platform.effects,
  ...conditions.effects,
]

/** Creates the model. The viewer's code may add functions to `library` later. */
export const createHostModel = (model: HostModel, library: FunctionLibrary, strategy: BatchingStrategy) =>
  createModel({ model, setters, published, effects, library, strategy }) satisfies HostModelInstance

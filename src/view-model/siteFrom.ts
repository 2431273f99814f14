// Makes a site from an input model, for tests and measurements.
import * as features from '../fesk-main/features'
import { operations } from '../host-model/state'
import {
  buildDefaultModel,
  buildFuncLib,
  createBaseLibrary,
  createEventsManager,
  type FunctionLibrary,
  mergeDeep,
} from '../model-runtime'
import { type FeskInstance, feskModelFactory } from '.'

/** Replaces the host's functions, since tests have no host. */
const deafHost: FunctionLibrary = Object.fromEntries(Object.keys(operations).map(name => [name, () => {}]))

/** An instance with this input model and the states and functions of all features. Their `init` isn't called. */
export function siteFrom(given: object, library: FunctionLibrary = {}): FeskInstance {
  const base = createBaseLibrary(createEventsManager(console.error)) as unknown as FunctionLibrary
  const model = mergeDeep(buildDefaultModel(features), given)
  return feskModelFactory({ model, features, library: buildFuncLib(base, features, deafHost, library) })
}

// The type of all functions that can be called by name. An unknown name doesn't compile.
import type { createHostFunctions } from '../../fesk-main/app/viewerLibrary'
import type { hostApiOf } from '../../host-model/viewer/hostApi'
import type { createBaseLibrary } from '../../model-runtime'
import type { ownLibrary } from '..'
import type { FeatureLibrary, ViewerSetters } from './inputModel'

type Functions = ReturnType<typeof createBaseLibrary> &
  ReturnType<typeof hostApiOf> &
  ReturnType<typeof createHostFunctions> &
  typeof ownLibrary &
  FeatureLibrary

/** Setters can be called by name too, unless a function has the same name. */
type All = Functions & Omit<ViewerSetters, keyof Functions>
export interface Library extends All {}

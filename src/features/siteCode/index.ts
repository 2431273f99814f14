// What changes components while the page runs: site code, applications, and behaviors. The work is done by a late part.
import { isFilled } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { pageLoadActions } from '../../view-model/structure/behaviors'
import type { RuntimeDataApi } from './runtimeDataApi'

const inputs = [
  input('runtimeEvents/data'),
  input('platformModel/contextsMap'),
  input('BehaviorsAspect/behaviorsToExecute'),
]
const isAnythingAskedFor = ($: Read): boolean => inputs.some(place => isFilled($<object | undefined>(place)))

export const siteCode = feature({
  /** Site code and applications find the one way to read and change components here. */
  state: { runtimeDALInstance: undefined as RuntimeDataApi | undefined },
  setters: { setRuntimeDalInstance: 'runtimeDALInstance' },
  // Requests wait in the model until it is there. The worker's own code waits for the reset of its context.
  wanted: ($): boolean => $(pageLoadActions).length > 0 || isAnythingAskedFor($),
  late: () => import('./late'),
})

export interface WaitingBehavior {
  type?: string
  name?: string
  /** Who asks: a page, or the frame for all of them. */
  compId?: string
  targetId?: string
  action?: { name?: string; sourceId?: string }
  params?: Record<string, unknown>
  callback?: unknown
  event?: unknown
}
/** What waits to be done because something happened to a component, and who wants to do it. */
export const behaviors = feature({
  state: {
    behaviorsToExecute: {} as Record<string, WaitingBehavior>,
    behaviorsToExecuteListeners: {} as Record<string, (behaviors: Readonly<Record<string, WaitingBehavior>>) => void>,
  },
  setters: {
    registerBehaviorToExecute: 'behaviorsToExecute/*',
    registerBehaviorToExecuteListener: 'behaviorsToExecuteListeners/*',
  },
})

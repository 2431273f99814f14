// Changes of components while the page runs, by site code, applications and behaviors. Pages without site code have them
// too. The code for it loads late.
import { isFilled } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { pageLoadActions } from '../../view-model/structure/behaviors'
import { compIdsByType } from '../../view-model/structure/structure'
import type { RuntimeDataApi } from './runtimeDataApi'

export type { ManyChanges, RuntimeDataApi } from './runtimeDataApi'

const requests = input('runtimeEvents/data')
const waiting = [input('platformModel/contextsMap'), input('BehaviorsAspect/behaviorsToExecute')]
/** What the visitor would miss: site code, and what he has started. */
const isWaitedFor = ($: Read): boolean => waiting.some(place => isFilled($<object | undefined>(place)))
/** Components that need this code once the visitor uses them. After a release, it would be too late to load it. */
const usedTypes = /(Controls|Form|Toggle|StateBox|Popover)$|Gallery|inputs\./

export const componentChanges = feature({
  /** The interface with which site code and applications read and change components. */
  state: { runtimeDALInstance: undefined as RuntimeDataApi | undefined },
  setters: { setRuntimeDalInstance: 'runtimeDALInstance' },
  // Requests wait in the model until this code has loaded. Site code in the worker waits until its context is reset.
  wanted: ($): boolean =>
    $(pageLoadActions).length > 0 ||
    isWaitedFor($) ||
    isFilled($<object | undefined>(requests)) ||
    ($(input('afterFirstClientRender')) && Object.keys($(compIdsByType)).some(type => usedTypes.test(type))),
  // By their own requests, components only remember what they show already.
  isMissed: isWaitedFor,
  late: () => import('./late'),
})

export interface WaitingBehavior {
  type?: string
  name?: string
  /** The page that the behavior comes from, or the master page. */
  compId?: string
  targetId?: string
  action?: { name?: string; sourceId?: string }
  params?: Record<string, unknown>
  callback?: (result?: object) => void
  /** Called instead if the behavior fails, or if its component isn't on the page. */
  refuse?: (reason: string) => void
  event?: object
}
/** The behaviors that wait to be executed, and their listeners. */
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

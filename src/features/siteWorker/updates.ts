// Tells site code what has changed in its components, and what visitors do with them.

import { isAlike, record } from '../../model-runtime'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { effect, items } from '../../view-model/input/inputModel'
import type { WaitingBehavior } from '../componentChanges'
import { type CodeContext, codeContexts } from './context'
import { type ComponentRecord, componentRecords, contextByRoot, contextOfComp } from './model/components'

type Fields = Record<string, unknown>

type FieldName = keyof ComponentRecord
/** Site code knows what it has changed itself. Only the state follows from more than its own words. */
const follows: readonly FieldName[] = ['state']

/** From now on, a context hears how its components differ from what they are now. */
export function noteComponents({ $read }: ViewerSite, { id, known }: CodeContext): void {
  for (const [compId, contextId] of Object.entries($read(contextOfComp)))
    if (contextId === id) known.set(compId, $read(componentRecords, compId)!)
}

/** From now on, a context hears of all states that aren't what they are now, also of what isn't there. */
export function noteStates({ $read }: ViewerSite, { known }: CodeContext): void {
  for (const [compId, before] of known) known.set(compId, { ...before, state: $read(componentRecords, compId)?.state })
}

/** Follows the components of all contexts that have started. */
export function followComponents(site: ViewerSite): void {
  const contexts = site.$read(codeContexts)
  const sendChanges = (compId: string): void => {
    const context = contexts.byId(site.$read(contextOfComp, compId))
    const now = context?.isStarted ? site.$read(componentRecords, compId) : undefined
    if (!context || !now) return
    const before = context.known.get(compId)
    context.known.set(compId, now)
    for (const name of contexts.isApplying ? follows : (Object.keys(now) as FieldName[]))
      if (!isAlike(before?.[name], now[name])) context.update(compId, name, now[name])
  }
  site.$watchItems(componentRecords, sendChanges)
  site.$watch(contextOfComp, () => {
    for (const [compId, contextId] of Object.entries(site.$read(contextOfComp))) {
      const context = contexts.byId(contextId)
      if (context?.isStarted && !context.known.has(compId)) sendChanges(compId)
    }
  })
}

// ---- Events

const isPlain = (value: unknown): boolean =>
  value !== undefined && typeof value !== 'function' && (typeof value !== 'object' || value === null)
const plainFields = (record: object | undefined): Fields => {
  const plain: Fields = {}
  // Events of the browser have their fields on their prototypes, next to the names of constants.
  for (const name in record) {
    const value = (record as Fields)[name]
    if (isPlain(value) && !/^[A-Z_]+$/.test(name)) plain[name] = value
  }
  return plain
}

interface ComponentEvent {
  item?: unknown
  nativeEvent?: object
  data?: unknown
  /** Only events of the browser have it. */
  isTrusted?: boolean
}
function eventFor({ action, event = {} }: WaitingBehavior): object {
  const { item, data, isTrusted, nativeEvent = isTrusted === undefined ? {} : event } = event as ComponentEvent
  return {
    ...(item !== undefined && { item }),
    ...plainFields(event),
    nativeEvent: plainFields(nativeEvent),
    ...(action?.name !== undefined && { action: action.name }),
    ...(data !== undefined && { data }),
  }
}

/** Events for which site code has a function. */
const codeEvents = record($ =>
  Object.fromEntries(
    Object.entries($(items('BehaviorsAspect/behaviorsToExecute')) as Record<string, WaitingBehavior>).filter(
      ([, { type, name }]) => type === 'widget' && name === 'runCode',
    ),
  ),
)
export const events = effect(tellEvents, $ => Object.keys($(codeEvents)).length > 0 && [$(codeEvents)])
function tellEvents(this: ViewerSite, all: Readonly<Record<string, WaitingBehavior>>): void {
  const contexts = this.$read(codeContexts)
  for (const [key, behavior] of Object.entries(all)) {
    const { compId = '', targetId, params = {}, action } = behavior
    // Handlers that the owner has set in the editor belong to no context yet. Pages can have some themselves.
    const ofPage = this.$read(contextOfComp, compId) ?? this.$read(contextByRoot).get(compId)
    const context = contexts.byId(targetId) ?? contexts.byId(ofPage)
    context?.run({ callbackId: params['callbackId'], compId, event: eventFor(behavior) })
    if (action?.name) context?.noteAct(action.name, compId)
    this.registerBehaviorToExecute(key, undefined)
  }
}

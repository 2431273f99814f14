// Runs the behaviors that wait for a component, by calling its methods or the registered listeners. Also adds those
// that start with a page.
import { isSecondClick } from '../../componentsCore/lateClicks'
import { own } from '../../helpers/records'
import { type Collection, dictionary, record } from '../../model-runtime'
import { effect, input, items, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { handleAction, pageLoadActions } from '../../view-model/structure/behaviors'
import { compClasses } from '../../view-model/structure/classes'
import { compTypes } from '../../view-model/structure/structure'
import type { WaitingBehavior } from '.'
import { isChanging } from './changes'

/** Waiting behaviors by their keys. */
type Behaviors = Readonly<Record<string, WaitingBehavior>>
interface Definition {
  methodName?: string
  params?: readonly (string | { name: string; defaultValue?: unknown })[]
}
interface Target {
  behaviors: Behaviors
  /** Undefined if the component is no longer on the page. */
  type: string | undefined
  component: Record<string, unknown> | undefined
  definitions: Readonly<Record<string, Definition>> | undefined
  listen: ((behaviors: Behaviors) => void) | undefined
}

export const pageLoads = effect(runPageLoads, $ => $(pageLoadActions).length > 0 && [$(pageLoadActions)])
function runPageLoads(this: ViewerSite, actions: readonly { name?: string; sourceId: string }[]): void {
  for (const action of actions) {
    this.$read(handleAction, action.sourceId)!(action, undefined)
    this.updateHandledPage(action.sourceId, true)
  }
}

const waiting = record(($): Record<string, Behaviors> => {
  const byTarget = dictionary<Record<string, WaitingBehavior>>()
  for (const [key, behavior] of Object.entries(($(input('BehaviorsAspect/behaviorsToExecute')) ?? {}) as Behaviors)) {
    if (behavior.type === 'comp') (byTarget[behavior.targetId ?? ''] ??= dictionary())[key] = behavior
  }
  return byTarget
})
const mounted = items('ComponentsRenderAspect/compRefs') as Collection<Target['component']>
const listeners = items('BehaviorsAspect/behaviorsToExecuteListeners') as Collection<Target['listen']>

const targets = record($ => {
  const targetOf = (id: string, behaviors: Behaviors): Target => {
    const type = $(compTypes, id)
    const definitions = $(compClasses, type)?.['behaviors'] as Target['definitions']
    return { behaviors, type, component: $(mounted, id), definitions, listen: $(listeners, id) }
  }
  return dictionary(Object.entries($(waiting)).map(([id, behaviors]) => [id, targetOf(id, behaviors)] as const))
})

/** Behaviors whose component isn't mounted yet keep waiting. The changes before them may add it to a repeater. */
export const componentBehaviors = effect(runBehaviors, $ => !$(isChanging) && [$(targets)])
function runBehaviors(this: ViewerSite, all: Readonly<Record<string, Target>>): void {
  for (const target of Object.values(all)) {
    const { behaviors, listen, component } = target
    const done = Object.keys(behaviors).filter(key => runOn(this, target, behaviors[key]!) || listen)
    listen?.(behaviors)
    for (const key of done) this.registerBehaviorToExecute(key, undefined)
    if (component) for (const key in behaviors) if (!done.includes(key)) refuseSoon(this, key, behaviors[key]!)
  }
}

const unknown = kept(() => new WeakSet<WaitingBehavior>())
/** The component is there but doesn't know the behavior. Only its late code, such as that of a player, still may. */
function refuseSoon(site: ViewerSite, key: string, behavior: WaitingBehavior): void {
  const { name, targetId, refuse } = behavior
  if (!refuse || site.$read(unknown).has(behavior)) return
  site.$read(unknown).add(behavior)
  setTimeout(() => {
    if (site.$model.BehaviorsAspect.behaviorsToExecute[key] !== behavior) return
    site.registerBehaviorToExecute(key, undefined)
    refuse(`The component "${targetId}" knows no behavior "${name}".`)
  }, PATIENCE)
}
const PATIENCE = 5000

/** Runs the behavior, and returns whether that is done. A failed one isn't repeated. */
function runOn(site: ViewerSite, { type, component, definitions }: Target, behavior: WaitingBehavior): boolean {
  const { name, params, callback, refuse, targetId, event } = behavior
  if (name === 'toggle' && event && isSecondClick(event)) return true
  if (!type) {
    refuse?.(`There is no component "${targetId}" on the page.`)
    return true
  }
  const { methodName = '', params: wanted = [] } = own(definitions, name) ?? {}
  const method = component?.[methodName]
  if (typeof method !== 'function') return false
  const args = wanted.map(param =>
    typeof param === 'string' ? params?.[param] : (params?.[param.name] ?? param.defaultValue),
  )
  try {
    method.apply(component, callback ? [...args, callback] : args)
    // Most methods have no use for a callback. They are done when they return.
    if (method.length <= args.length) callback?.()
  } catch (error) {
    site.$call('captureError', new Error(`The behavior "${name}" failed.`, { cause: error }), {
      tags: { behavior: name },
    })
    refuse?.((error as Error).message)
  }
  return true
}

// Animations that behaviors ask for: after a click, for example, or when site code wants one.
import { value } from '../../model-runtime'
import { effect, input, items, type ViewerSite } from '../../view-model/input/inputModel'
import { compProp } from '../../view-model/structure/component'
import { tellEach } from '../../view-model/tellEach'
import { animator, mayMove } from './ability'
import { completed, type Wish } from './animator'
import type { Timeline } from './timeline'

interface Asked extends Wish {
  key: string
  targetId: string
  clear: boolean
  callback?: (() => void) | undefined
}
const mounted = items('ComponentsRenderAspect/compRefs')
/** Animations of components that aren't on the page yet go on waiting. */
const asked = value(($): readonly Asked[] =>
  Object.entries($(input('BehaviorsAspect/behaviorsToExecute'))).flatMap(
    ([key, { type, name = '', targetId = '', params = {}, callback }]) => {
      if (type !== 'animation' || !$(mounted, targetId)) return []
      const { duration, delay, clear = true, ...others } = params as Record<string, any>
      return [{ key, targetId, name, duration, delay, clear, params: others, callback: callback as Asked['callback'] }]
    },
  ),
)
/** Animations that have ended but keep their last state, because site code asked for that. */
const ended = new WeakMap<Element, readonly Timeline[]>()
function clearEnded(site: ViewerSite, id: string): void {
  const element = document.getElementById(id)
  if (element) ended.get(element)?.forEach(timeline => timeline.clear())
  if (element) ended.delete(element)
  site.setCompWithKeptAnimations(id, undefined)
}
export const askedMovements = effect(animateAsked, $ => $(asked).length > 0 && [$(asked)])
function animateAsked(this: ViewerSite, wishes: readonly Asked[]): void {
  tellEach(this, wishes, ({ key, targetId, clear, callback, ...wish }) => {
    this.registerBehaviorToExecute(key, undefined)
    const element = document.getElementById(targetId)
    if (!element || !this.$read(mayMove) || compProp(targetId, this.$read)['isCollapsed']) return callback?.()
    this.$read(animator).animate([element], completed(wish), {
      onComplete: timeline => {
        ended.set(element, [...(ended.get(element) ?? []), timeline])
        if (clear) clearEnded(this, targetId)
        else this.setCompWithKeptAnimations(targetId, true)
        callback?.()
      },
    })
  })
}

const hiddenWithKept = value($ =>
  Object.keys($(input('AnimationAspect/compsWithKeptAnimations'))).filter(id => {
    const { isHidden, isCollapsed } = compProp(id, $)
    return isHidden || isCollapsed
  }),
)
/** A component that has faded out and was then hidden must be visible when site code shows it again. */
export const hiddenParts = effect(clearHidden, $ => $(hiddenWithKept).length > 0 && [$(hiddenWithKept)])
function clearHidden(this: ViewerSite, ids: readonly string[]): void {
  for (const id of ids) clearEnded(this, id)
}

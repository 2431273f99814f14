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
const kept = new WeakMap<Element, readonly Timeline[]>()
function clearKept(site: ViewerSite, id: string): void {
  const element = document.getElementById(id)
  if (element) kept.get(element)?.forEach(timeline => timeline.clear())
  if (element) kept.delete(element)
  site.setCompWithKeptAnimations(id, undefined)
}
export const askedMovements = effect(
  function (this: ViewerSite, wishes: readonly Asked[]) {
    tellEach(this, wishes, ({ key, targetId, clear, callback, ...wish }) => {
      this.registerBehaviorToExecute(key, undefined)
      const element = document.getElementById(targetId)
      if (!element || !this.$read(mayMove) || compProp(targetId, this.$read)['isCollapsed']) return callback?.()
      this.$read(animator).animate([element], completed(wish), {
        onComplete: timeline => {
          kept.set(element, [...(kept.get(element) ?? []), timeline])
          if (clear) clearKept(this, targetId)
          else this.setCompWithKeptAnimations(targetId, true)
          callback?.()
        },
      })
    })
  },
  $ => $(asked).length > 0 && [$(asked)],
)

const hiddenWithKept = value($ =>
  Object.keys($(input('AnimationAspect/compsWithKeptAnimations'))).filter(id => {
    const { isHidden, isCollapsed } = compProp(id, $)
    return isHidden || isCollapsed
  }),
)
/** A component that has faded out and was then hidden must be visible when site code shows it again. */
export const hiddenParts = effect(
  function (this: ViewerSite, ids: readonly string[]) {
    for (const id of ids) clearKept(this, id)
  },
  $ => $(hiddenWithKept).length > 0 && [$(hiddenWithKept)],
)

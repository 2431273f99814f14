// Animations that behaviors ask for: after a click, for example, or when site code wants one.
import { own } from '../../helpers/records'
import { value } from '../../model-runtime'
import { effect, input, items, type ViewerSite } from '../../view-model/input/inputModel'
import { compProp, isShown } from '../../view-model/structure/component'
import { tellEach } from '../../view-model/tellEach'
import { animator, mayMove } from './ability'
import { completed, type Wish } from './animator'
import { clearPassed, clearStyles } from './clearStyles'
import { animationProperties } from './definitions'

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
/** What has left by an animation stays out of sight until site code has hidden it. So its visibility isn't among these. */
const CLEARED = 'clip-path,opacity,transform'
/** Those that have been asked to leave since they were last shown. */
const leaving = new WeakSet<Element>()
const reveal = (element: Element): void => {
  if (!leaving.has(element)) clearPassed(element, ['visibility'])
}

export const askedMovements = effect(animateAsked, $ => $(asked).length > 0 && [$(asked)])
function animateAsked(this: ViewerSite, wishes: readonly Asked[]): void {
  tellEach(this, wishes, ({ key, targetId, clear, callback, ...wish }) => {
    this.registerBehaviorToExecute(key, undefined)
    const element = document.getElementById(targetId)
    if (!element) return callback?.()
    if (own(animationProperties, wish.name)?.hideOnStart) leaving.delete(element)
    else leaving.add(element)
    reveal(element)
    if (!this.$read(mayMove) || compProp(targetId, this.$read)['isCollapsed']) return callback?.()
    this.$read(animator).animate([element], completed(wish), {
      onComplete: () => {
        // It may have been shown again on its way out.
        reveal(element)
        if (clear) clearStyles([element], CLEARED)
        else this.setCompWithKeptAnimations(targetId, true)
        callback?.()
      },
    })
  })
}

const hiddenWithKept = value($ =>
  Object.keys($(input('AnimationAspect/compsWithKeptAnimations'))).filter(id => !isShown(id, $)),
)
/** A component that has faded out and was then hidden must be visible when site code shows it again. */
export const hiddenParts = effect(clearHidden, $ => $(hiddenWithKept).length > 0 && [$(hiddenWithKept)])
function clearHidden(this: ViewerSite, ids: readonly string[]): void {
  for (const id of ids) {
    const element = document.getElementById(id)
    if (element) clearStyles([element], CLEARED)
    this.setCompWithKeptAnimations(id, undefined)
  }
}

/** Site code may hide what has left only for a moment, such as for another text. The component doesn't render then. */
export const shownParts = effect(showAgain, $ => [$(items('runtimeEvents/data/component_properties'))])
function showAgain(this: ViewerSite, requests: Readonly<Record<string, readonly object[]>> = {}): void {
  for (const id in requests) {
    const element = document.getElementById(id)
    const { isHidden } = Object.assign({}, ...requests[id]!)
    if (!element || isHidden !== false) continue
    leaving.delete(element)
    reveal(element)
  }
}

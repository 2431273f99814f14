// Sets in motion what the page's owner and site code want moved.
import { value } from '../../model-runtime'
import { effect, input, items, type ViewerSite } from '../../view-model/input/inputModel'
import { isBackgroundParallax } from '../../view-model/site/pages'
import { isPageStanding } from '../../view-model/site/site'
import {
  areEntrancesOff, doBackgroundsMove, movements, type AnimationBehavior,
} from '../../view-model/structure/behaviors'
import { compProp, compRootId } from '../../view-model/structure/component'
import { tellEach } from '../../view-model/tellEach'
import { animator, mayMove } from './ability'
import { completed, type Wish } from './animator'
import { Entrances, type Entering } from './entering'
import { ScrollFollowers, type Scrolled } from './scrolled'
import type { Timeline } from './timeline'

const mounted = items('ComponentsRenderAspect/compRefs')
const entering = value(($): readonly Entering[] => {
  if (!$(mayMove) || $(areEntrancesOff)) return []
  return Object.entries($(movements)).flatMap(([id, all]) => {
    const wishes = all.filter(({ action }) => action === 'screenIn')
    const { isHidden, isCollapsed } = compProp(id, $) as Partial<Record<string, boolean>>
    return wishes.length && $(mounted, id) ? [{
      id, wishes, isInFrame: compRootId(id, $) === 'masterPage', isShown: !isHidden && !isCollapsed,
    }] : []
  })
})
const entrances = new WeakMap<ViewerSite, Entrances>()
export const comingIn = effect(function (this: ViewerSite, next: readonly Entering[]) {
  if (!entrances.has(this)) entrances.set(this, new Entrances())
  entrances.get(this)!.update(next, this.$read(animator))
  this.setAreEntrancesSet(true)
}, $ => [$(entering)])

const siteBackground: Scrolled = {
  id: 'SITE_BACKGROUND',
  behavior: { action: 'bgScrub', name: 'SiteBackgroundParallax' },
}
const scrolled = value(($): readonly Scrolled[] => {
  if (!$(mayMove) || !$(isPageStanding)) return []
  const isFollowing = ({ action }: AnimationBehavior): boolean =>
    action === 'scrollScrub' || (action === 'bgScrub' && $(doBackgroundsMove))
  const ofComponents = Object.entries($(movements)).flatMap(([id, all]) =>
    $(mounted, id) ? all.filter(isFollowing).map(behavior => ({ id, behavior })) : [],
  )
  return $(isBackgroundParallax) && $(doBackgroundsMove) ? [...ofComponents, siteBackground] : ofComponents
})
const followers = new WeakMap<ViewerSite, ScrollFollowers>()
/**
 * Changes after each layout, which can change the distances. On responsive sites, where the browser does the layout, it
 * changes with the size of the window.
 */
const layouts = value($ => $(input('LayoutAspect/layoutCounter')) || $(input('ScreenDimensionsAspect/resizeCounter')))
export const followingTheScroll = effect(function (this: ViewerSite, items: readonly Scrolled[], _layout: number) {
  if (!followers.has(this)) followers.set(this, new ScrollFollowers())
  followers.get(this)!.update(items, this.$read(animator))
}, $ => [$(scrolled), $(layouts)])

interface Asked extends Wish {
  key: string
  targetId: string
  clear: boolean
  callback?: (() => void) | undefined
}
/** Site code and components ask for these. What is not on the page yet goes on waiting. */
const asked = value(($): readonly Asked[] =>
  Object.entries($(input('BehaviorsAspect/behaviorsToExecute'))).flatMap(([
    key, { type, name = '', targetId = '', params = {}, callback },
  ]) => {
    if (type !== 'animation' || !$(mounted, targetId)) return []
    const { duration, delay, clear = true, ...others } = params as Record<string, any>
    return [{ key, targetId, name, duration, delay, clear, params: others, callback: callback as Asked['callback'] }]
  }),
)
/** Animations that have ended but keep their last state, because site code asked for that. */
const kept = new WeakMap<Element, readonly Timeline[]>()
function clearKept(site: ViewerSite, id: string): void {
  const element = document.getElementById(id)
  if (element) kept.get(element)?.forEach(timeline => timeline.clear())
  if (element) kept.delete(element)
  site.setCompWithKeptAnimations(id, undefined)
}
export const askedMovements = effect(function (this: ViewerSite, wishes: readonly Asked[]) {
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
}, $ => $(asked).length > 0 && [$(asked)])

const hiddenWithKept = value($ => Object.keys($(input('AnimationAspect/compsWithKeptAnimations'))).filter(id => {
  const { isHidden, isCollapsed } = compProp(id, $)
  return isHidden || isCollapsed
}))
/** A component that has faded out and was then hidden must be visible when site code shows it again. */
export const hiddenParts = effect(function (this: ViewerSite, ids: readonly string[]) {
  for (const id of ids) clearKept(this, id)
}, $ => $(hiddenWithKept).length > 0 && [$(hiddenWithKept)])

export { animator, mayMove }
export { timelineRequests, timelinesLeaving } from './siteTimelines/requests'
export { pageChange } from './pageChange/pageChange'

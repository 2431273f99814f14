// Starts the animations that the site's owner and site code have chosen.
import { value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { effect, input, items, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { isBackgroundParallax } from '../../view-model/site/pages'
import { isPageStanding } from '../../view-model/site/site'
import {
  type AnimationBehavior,
  areEntrancesOff,
  doBackgroundsMove,
  movements,
} from '../../view-model/structure/behaviors'
import { compRootId, isShown } from '../../view-model/structure/component'
import { animator, mayMove } from './ability'
import { askedMovements, hiddenParts, shownParts } from './asked'
import { type Entering, Entrances } from './entering'
import { pageChange } from './pageChange/pageChange'
import { type Scrolled, ScrollFollowers } from './scrolled'
import { timelineRequests, timelinesLeaving } from './siteTimelines/requests'

const mounted = items('ComponentsRenderAspect/compRefs')
/** The parts of widgets that come in with an animation. */
const enteringParts = value(($): readonly Entering[] =>
  Object.entries($(input('AnimationAspect/runtimeCompAnimationsStubs'))).flatMap(([id, stub]) => {
    if (!stub || !$(mounted, stub.root)) return []
    const { action, root: _, name, duration, delay, ...params } = stub
    const wish = { action, name, duration: Number(duration) || undefined, delay, params } as AnimationBehavior
    return [{ id, wishes: [wish], isInFrame: false, isShown: true }]
  }),
)
const entering = value(($): readonly Entering[] => {
  if (!$(mayMove) || $(areEntrancesOff)) return []
  const ofComponents = Object.entries($(movements)).flatMap(([id, all]) => {
    const wishes = all.filter(({ action }) => action === 'screenIn')
    return wishes.length && $(mounted, id)
      ? [{ id, wishes, isInFrame: compRootId(id, $) === 'masterPage', isShown: isShown(id, $) }]
      : []
  })
  return [...ofComponents, ...$(enteringParts)]
})
const entrances = kept(({ $read }) => $read(windowObject)?.feskEntrances ?? new Entrances())
const comingIn = effect(updateEntrances, $ => [$(entering)])
function updateEntrances(this: ViewerSite, next: readonly Entering[]): void {
  const all = this.$read(entrances)
  all.update(next, this.$read(animator))
  all.isLate = false
  this.setAreEntrancesSet(true)
}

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
/**
 * Changes after each layout, which can change the distances. On responsive sites, where the browser does the layout, it
 * changes with the size of the window.
 */
const layouts = value($ => $(input('LayoutAspect/layoutCounter')) || $(input('ScreenDimensionsAspect/resizeCounter')))
const followers = kept(() => new ScrollFollowers())
const followingTheScroll = effect(updateFollowers, $ => [$(scrolled), $(layouts)])
function updateFollowers(this: ViewerSite, items: readonly Scrolled[]): void {
  this.$read(followers).update(items, this.$read(animator))
}

export default part({
  effects: [comingIn, followingTheScroll, shownParts, askedMovements, hiddenParts, timelineRequests, timelinesLeaving],
  shared: { animator, mayMove, pageChange },
})

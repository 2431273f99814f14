// Animations that the site's owner or site code has chosen. Pages without animations load none of this code.
import { isFilled } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { input } from '../../view-model/input/inputModel'
import { isBackgroundParallax } from '../../view-model/site/pages'
import { isInSSR } from '../../view-model/site/site'
import { doBackgroundsMove, movements } from '../../view-model/structure/behaviors'
import { compIdsByType } from '../../view-model/structure/structure'
import { turningTypes } from '../galleries'
import { pageTransitionName } from './pageTransition'

const queue = input('BehaviorsAspect/behaviorsToExecute')
const isAskedFor = ($: Read): boolean =>
  $(input('TimelineAspect/requests')).length > 0 || Object.values($(queue)).some(({ type }) => type === 'animation')

export type { Animator } from './animator'
export type { PageChange } from './pageChange/pageChange'
export type { Passage } from './passage'
export { timelines } from './siteTimelines'

interface AnimationStub {
  action: string
  /** The widget. */
  root: string
  name: string
  duration?: number | string | undefined
  delay?: number
  [param: string]: unknown
}

export const animations = feature({
  state: {
    animationsEnabled: true,
    /**
     * Whether animations hide the components that wait for their entrance. Before that, the page's style sheet does.
     */
    areEntrancesSet: false,
    /** Components that keep the last state of an animation, because site code asked for that. */
    compsWithKeptAnimations: {} as Record<string, true>,
    /** Parts of applications' widgets that come in with an animation, by the ids of their elements. */
    runtimeCompAnimationsStubs: {} as Record<string, AnimationStub | undefined>,
  },
  setters: {
    setAnimationsEnabled: 'animationsEnabled',
    setAreEntrancesSet: 'areEntrancesSet',
    setCompWithKeptAnimations: 'compsWithKeptAnimations/*',
    addRuntimeCompAnimationStub: 'runtimeCompAnimationsStubs/*',
  },
  wanted($): boolean {
    // The code loads after the first render. Components with an entrance are hidden until then.
    if ($(isInSSR) || !$(windowObject) || !$(input('afterFirstClientRender'))) return false
    const turnsPages = turningTypes.some(type => $(compIdsByType, type) !== undefined)
    const followsScroll = $(isBackgroundParallax) && $(doBackgroundsMove)
    return (
      isFilled($(movements)) ||
      isFilled($(input('AnimationAspect/runtimeCompAnimationsStubs'))) ||
      isAskedFor($) ||
      turnsPages ||
      followsScroll ||
      $(pageTransitionName) !== 'NoTransition'
    )
  },
  late: () => import('./late'),
})

// How one page gives way to the next.
import { value } from '../../model-runtime'
import { own } from '../../coreUtils/records'
import { data } from '../data/data'
import { input, isMobileView } from '../input/inputModel'

/** As the owner chose it, and the animation behind it. */
export const pageTransitionNames: Readonly<Record<string, string>> = {
  outIn: 'OutIn',
  crossfade: 'CrossFade',
  shrinkfade: 'CrossFade',
  swipeHorizontal: 'SlideHorizontal',
  swipeHorizontalFullScreen: 'SlideHorizontal',
  swipeVertical: 'SlideVertical',
  swipeVerticalFullScreen: 'SlideVertical',
  none: 'NoTransition',
}

/** Phones change pages at once. */
export const pageTransitionName = value($ => {
  const group = Object.values($(data.component_properties)).find(({ type }) => type === 'PageGroupProperties')
  return ($(isMobileView) ? undefined : own(pageTransitionNames, group?.['transition'])) ?? 'NoTransition'
})

/** In seconds. */
export const pageTransitionDefaultDuration = value($ => {
  const animations = $(input('AnimationAspect/animationManager'))?.animationProperties as Record<string, { defaultDuration?: number }> | undefined
  return own(animations ?? {}, $(pageTransitionName))?.defaultDuration ?? 0
})

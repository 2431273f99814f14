// How one page gives way to the next.
import { own } from '../../helpers/records'
import { value } from '../../model-runtime'
import { data, siteData } from '../data/data'
import { isMobileView } from '../input/inputModel'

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

const pageGroupId = value($ => Object.values($(siteData.component_properties) ?? {}).find(({ type }) => type === 'PageGroupProperties')?.id)
/** Phones change pages at once. */
export const pageTransitionName = value($ => {
  const wanted = $(isMobileView) ? undefined : $(data.component_properties, $(pageGroupId))?.['transition']
  return own(pageTransitionNames, wanted) ?? 'NoTransition'
})

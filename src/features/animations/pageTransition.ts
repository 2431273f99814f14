// The transition from one page to the next.
import { own } from '../../helpers/records'
import { value } from '../../model-runtime'
import { data, siteData } from '../../view-model/data/data'
import { isMobileView } from '../../view-model/input/inputModel'

/** The animation for each transition that the owner can choose. */
const pageTransitionNames: Readonly<Record<string, string>> = {
  outIn: 'OutIn',
  crossfade: 'CrossFade',
  shrinkfade: 'CrossFade',
  swipeHorizontal: 'SlideHorizontal',
  swipeHorizontalFullScreen: 'SlideHorizontal',
  swipeVertical: 'SlideVertical',
  swipeVerticalFullScreen: 'SlideVertical',
  none: 'NoTransition',
}

const pageGroupId = value(
  $ => Object.values($(siteData.component_properties) ?? {}).find(({ type }) => type === 'PageGroupProperties')?.id,
)
/** The animation for this site. On phones there is none. */
export const pageTransitionName = value($ => {
  const wanted = $(isMobileView) ? undefined : $(data.component_properties, $(pageGroupId))?.['transition']
  return own(pageTransitionNames, wanted) ?? 'NoTransition'
})

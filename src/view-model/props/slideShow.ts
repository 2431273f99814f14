// Which children of a slide show are slides, and whether it may play by itself.
import { mapValues, type Read } from '../../model-runtime'
import { compLayout, compProp } from '../component'
import { isOpen } from '../experiments'
import { styleProps } from '../inlineStyle'
import { isZoomOpened } from '../imageZoom'
import { effectiveRenderFlags } from '../renderFlags'
import { compTypes, structure } from '../structure'
import type { ComponentProps } from './rows'

const slideTypes = ['BoxSlideShowSlide', 'StripContainerSlideShowSlide', 'StateBoxState', 'StateBoxFormState', 'StateStripState'].map(
  name => `wysiwyg.viewer.components.${name}`,
)
const isSlide = (id: string, $: Read): boolean => {
  const type = $(compTypes, id) ?? ''
  return slideTypes.includes(type) || (type === 'wysiwyg.viewer.components.Repeater' && $(isOpen, 'se_epBuilderRepeaterAsState') === true)
}
const slidesIndexes = mapValues(compTypes, (_, id, $) =>
  ($(structure, id)?.components ?? []).flatMap((child, index) => (isSlide(child, $) ? [index] : [])),
)

export const slideShowProps: ComponentProps = {
  'SlideShow.slidesIndexes': slidesIndexes,
  'SlideShow.canAutoPlay': (id, $) =>
    !$(isZoomOpened) && $(effectiveRenderFlags)['isPlayingAllowed'] === true && Boolean(compProp(id, $)['autoPlay']) && $(slidesIndexes, id)!.length > 1,
  'SlideShow.slideStyle': mapValues(compTypes, (_, id, $) => ({
    ...$(styleProps['Component.style'], id), minHeight: compLayout($(structure, id)?.parent ?? '', $)?.height,
  })),
}

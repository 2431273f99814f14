// Which children of a slide show are slides, and whether it may play by itself.
import { mapValues, REPEATER_COMP_TYPE, type Read } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { callbacks } from '../../view-model/input/inputModel'
import { handler, type ComponentProps } from '../../view-model/props/rows'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { compLayout, compProp } from '../../view-model/structure/component'
import { compTypes, structure } from '../../view-model/structure/structure'
import { compStyle } from '../../view-model/styles/inlineStyle'
import { isZoomOpened } from '../zoom'

const slideTypes = ['BoxSlideShowSlide', 'StripContainerSlideShowSlide', 'StateBoxState', 'StateBoxFormState', 'StateStripState'].map(
  name => `wysiwyg.viewer.components.${name}`,
)
const isSlide = (id: string, $: Read): boolean => {
  const type = $(compTypes, id) ?? ''
  return slideTypes.includes(type) || (type === REPEATER_COMP_TYPE && $(isOpen, 'se_epBuilderRepeaterAsState') === true)
}
const slidesIndexes = mapValues(compTypes, (_, id, $) =>
  ($(structure, id)?.components ?? []).flatMap((child, index) => (isSlide(child, $) ? [index] : [])),
)

const OWNER = 'SlideshowAspect'
const watchViewport = handler('register')
const leaveViewport = handler('unregister')

/** It rests while nobody sees it. One that starts behind an open zoom waits for its next start. */
const startAutoPlay = callbacks((site, id, next: () => void, interval: number): number | null => {
  const window = site.$read(windowObject)
  if (!window) return null
  const mayPlay = !site.$read(isZoomOpened)
  let isInView = false
  site.$read(watchViewport)(OWNER, id, ({ visible }: { visible?: boolean }) => (isInView = Boolean(visible)))
  return window.setInterval(() => mayPlay && isInView && next(), interval)
})
const stopAutoPlay = callbacks((site, id, timer: number): void => {
  site.$read(leaveViewport)(OWNER, id)
  site.$read(windowObject)?.clearInterval(timer)
})

export const componentProps: ComponentProps = {
  'SlideShow.slidesIndexes': slidesIndexes,
  'SlideShow.canAutoPlay': (id, $) =>
    !$(isZoomOpened) && $(effectiveRenderFlags)['isPlayingAllowed'] === true
    && Boolean(compProp(id, $)['autoPlay']) && $(slidesIndexes, id)!.length > 1,
  'SlideShow.startAutoPlayInViewport': startAutoPlay,
  'SlideShow.stopAutoPlayInViewport': stopAutoPlay,
  'SlideShow.slideStyle': mapValues(compTypes, (type, id, $) => ({
    ...compStyle(id, $, type), minHeight: compLayout($(structure, id)?.parent ?? '', $)?.height,
  })),
}

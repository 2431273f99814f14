// The props of galleries: measured sizes, the slides of a slide show, and whether it may play by itself.
import { mapValues, REPEATER_COMP_TYPE, type Read } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { callbacks, kept } from '../../view-model/input/inputModel'
import type { ComponentProps } from '../../view-model/props/rows'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { isResponsive } from '../../view-model/site/site'
import { compLayout, compProp } from '../../view-model/structure/component'
import { scrollTargetOf } from '../../view-model/structure/places'
import { compTypes, structure } from '../../view-model/structure/structure'
import { compStyle } from '../../view-model/styles/inlineStyle'
import { leaveViewport, watchViewport } from '../viewport'
import { isZoomOpened } from '../zoom'
import type { Place } from './glide'

const slideTypes = [
  'BoxSlideShowSlide',
  'StripContainerSlideShowSlide',
  'StateBoxState',
  'StateBoxFormState',
  'StateStripState',
].map(name => `wysiwyg.viewer.components.${name}`)
const isSlide = (id: string, $: Read): boolean => {
  const type = $(compTypes, id) ?? ''
  return slideTypes.includes(type) || (type === REPEATER_COMP_TYPE && $(isOpen, 'se_epBuilderRepeaterAsState') === true)
}
const slidesIndexes = mapValues(compTypes, (_, id, $) =>
  ($(structure, id)?.components ?? []).flatMap((child, index) => (isSlide(child, $) ? [index] : [])),
)

const OWNER = 'SlideshowAspect'

/** Starts the timer for the next change. It doesn't run while the page is hidden or a picture is open. */
const startAutoPlay = callbacks((site, id, next: () => void, interval: number): number | null => {
  const window = site.$read(windowObject)
  if (!window) return null
  const mayPlay = !site.$read(isZoomOpened)
  let isInView = false
  watchViewport(site, OWNER, id, ({ visible }) => void (isInView = visible))
  return window.setInterval(() => mayPlay && isInView && next(), interval)
})
const stopAutoPlay = callbacks((site, id, timer: number | null): void => {
  leaveViewport(site, OWNER, id)
  if (timer !== null) site.$read(windowObject)?.clearInterval(timer)
})

/**
 * Reads sizes of a component from the last layout. They are undefined before the first one. Galleries that a component
 * creates itself give their own id.
 */
const measured = <N extends string>(parts: Record<N, readonly [side: 'width' | 'height', part: string]>) =>
  callbacks((site, ownId, id: string = ownId): { [name in N]?: number } => {
    const { measureMap } = site.$model.LayoutAspect
    const isLaidOutByBrowser = site.$read(isResponsive)
    if (!measureMap && !isLaidOutByBrowser) return {}
    const entries = Object.entries(parts) as [N, readonly ['width' | 'height', string]][]
    const measure = (side: 'width' | 'height', partId: string): number | undefined =>
      isLaidOutByBrowser
        ? site.$read(windowObject)?.document.getElementById(partId)?.getBoundingClientRect()[side]
        : measureMap?.[side][partId]
    return Object.fromEntries(entries.map(([name, [side, part]]) => [name, measure(side, id + part)])) as {
      [name in N]?: number
    }
  })

/** Where the rows of pictures stood when the visitor left their page, by component. */
const rowPlaces = kept(() => new Map<string, Place>())

export const componentProps = {
  '__DangerousDorvoTypes.getSliderGalleryMeasures': measured({
    imagesWidth: ['width', 'images'],
    itemsContainerWidth: ['width', 'itemsContainer'],
  }),
  '__DangerousDorvoTypes.getPaginatedGridGalleryMeasures': measured({ width: ['width', ''], height: ['height', ''] }),
  'SliderGallery.places': (_, $) => $(rowPlaces),
  'SlideShow.slidesIndexes': slidesIndexes,
  'SlideShow.canAutoPlay': (id, $) =>
    !$(isZoomOpened) &&
    $(effectiveRenderFlags)['isPlayingAllowed'] === true &&
    Boolean(compProp(id, $)['autoPlay']) &&
    $(slidesIndexes, id)!.length > 1,
  'SlideShow.startAutoPlayInViewport': startAutoPlay,
  'SlideShow.stopAutoPlayInViewport': stopAutoPlay,
  /** Scrolls up to the box if it begins above the window, or behind a header that stays there. */
  'SlideShow.showStart': callbacks((site, id): void => {
    const { y, element } = scrollTargetOf(site.$read, id) ?? { y: Infinity }
    const scrolled = element ? element.scrollTop : site.$read(windowObject)!.scrollY
    if (y < Math.floor(scrolled)) site.$call('setCompToScrollTo', id)
  }),
  'SlideShow.focusSlide': callbacks((site, _, slideId: string): void =>
    site.$call('focusElement', site.$read(windowObject), { preventScroll: true }, slideId),
  ),
  'SlideShow.slideStyle': mapValues(structure, (node, id, $) => ({
    ...compStyle(id, $, node),
    minHeight: compLayout(node.parent ?? '', $)?.height,
  })),
} satisfies ComponentProps

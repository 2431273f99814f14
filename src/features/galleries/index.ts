// Galleries, slide shows and boxes with states: what a page must know of them before they come.
import { feature } from '../../view-model/feature'
import { isOpen } from '../../view-model/input/experiments'
import { input } from '../../view-model/input/inputModel'
import { compIdsByType } from '../../view-model/structure/structure'

const widgets = (names: string): string[] => names.split(' ').map(name => `wysiwyg.viewer.components.${name}`)
const pictures = widgets('SliderGallery PaginatedGridGallery MatrixGallery SlideShowGallery')
const slideBoxes = widgets('BoxSlideShow StripContainerSlideShow StateBox StateStrip')
/** They turn their pages by animations. */
export const turningTypes: readonly string[] = [...widgets('PaginatedGridGallery'), ...slideBoxes]

export const galleries = feature({
  props: () => import('./props'),
  wanted: ($): boolean => [...pictures, ...slideBoxes].some(type => $(compIdsByType, type) !== undefined),
  // Their classes come with it, so the page waits for nothing more. The first layout finds their rules.
  isAwaited: true,
  late: () => import('./late'),
  packages: [...pictures, ...widgets('Displayer'), 'stripSlideShow', 'boxSlideShowSlide', 'stripSlideShowSlide'],
})

/**
 * Applications draw galleries of their own. Those that ask for it get their pictures placed by an element of the page.
 */
export const flowGalleries = feature({
  wanted: ($): boolean => $(input('afterFirstClientRender')) && $(isOpen, 'bv_quvFlowGallery') === true,
  late: () => import('./flow/element'),
})

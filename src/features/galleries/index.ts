// Galleries, slide shows and boxes with states. Their code loads on pages that have one.
import { feature } from '../../view-model/feature'
import { isOpen } from '../../view-model/input/experiments'
import { input } from '../../view-model/input/inputModel'
import { compIdsByType } from '../../view-model/structure/structure'

const widgets = (names: string): string[] => names.split(' ').map(name => `wysiwyg.viewer.components.${name}`)
const pictures = widgets('SliderGallery PaginatedGridGallery MatrixGallery SlideShowGallery')
const slideBoxes = widgets('BoxSlideShow StripContainerSlideShow StateBox StateStrip')
/** The components whose pages change by an animation. */
export const turningTypes: readonly string[] = [...widgets('PaginatedGridGallery'), ...slideBoxes]

export const galleries = feature({
  props: () => import('./props'),
  wanted: ($): boolean => [...pictures, ...slideBoxes].some(type => $(compIdsByType, type) !== undefined),
  // The first render waits for this code, because it contains the components and their layouters.
  isAwaited: true,
  late: () => import('./late'),
  packages: [...pictures, ...widgets('Displayer'), 'stripSlideShow', 'boxSlideShowSlide', 'stripSlideShowSlide'],
})

/** The element that places the pictures in galleries of applications. */
export const flowGalleries = feature({
  wanted: ($): boolean => $(input('afterFirstClientRender')) && $(isOpen, 'bv_quvFlowGallery') === true,
  late: () => import('./flow/element'),
})

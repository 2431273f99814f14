// Galleries: how high they are before their pictures are there, and what their pages need of the code that moves things.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

const types = ['SliderGallery', 'PaginatedGridGallery', 'MatrixGallery', 'SlideShowGallery'].map(
  name => `wysiwyg.viewer.components.${name}`,
)

export const galleries = feature({
  props: () => import('./props'),
  wanted: ($): boolean => types.some(type => $(compIdsByType, type) !== undefined),
  // Their classes come with it, so the page waits for nothing more. The first layout finds their rules.
  isAwaited: true,
  late: () => import('./late'),
  packages: [...types, 'wysiwyg.viewer.components.Displayer'],
})

// Galleries: how high they are before their pictures are there.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

export const galleries = feature({
  props: () => import('./props'),
  wanted: ($): boolean => $(compIdsByType, 'wysiwyg.viewer.components.MatrixGallery') !== undefined,
  late: () => import('./late'),
})

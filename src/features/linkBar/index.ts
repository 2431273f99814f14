// A row of linked icons. It comes with the first page that has one.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

export const linkBar = feature({
  wanted: ($): boolean => $(compIdsByType, 'wysiwyg.viewer.components.LinkBar') !== undefined,
  late: () => import('./late'),
  packages: ['linkBar'],
})

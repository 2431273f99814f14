// The late code for galleries.
import { rowsOf } from '../../componentsCore'
import { mapValues, pickItems, record } from '../../model-runtime'
import { getSkinHeightDiff } from '../../skins/exports'
import { siteData } from '../../view-model/data/data'
import { removeHash } from '../../view-model/data/referenceFields'
import { part } from '../../view-model/joints'
import { compData, compLayout, compProp, compSkin } from '../../view-model/structure/component'
import { structureWithRefs } from '../../view-model/structure/pageStructure'
import { templateIdOf } from '../../view-model/structure/repeaters'
import { structure } from '../../view-model/structure/structure'
import { Displayer } from './Displayer'
import { getAvailableRowsNumber } from './galleryPaging'
import { getGalleryHeight, getItemHeight, MIN_GALLERY_HEIGHT } from './geometry'
import { layouters as galleryLayouters } from './layouters'
import { MatrixGallery } from './MatrixGallery'
import { PaginatedGridGallery } from './PaginatedGridGallery'
import { SliderGallery } from './SliderGallery'
import { SlideShowGallery } from './SlideShowGallery'
import { slideBoxes } from './slides/components'
import { slideLayouters } from './slides/layouters'

export const layouters = [...galleryLayouters, ...slideLayouters]
export const components = rowsOf([
  Displayer,
  SliderGallery,
  PaginatedGridGallery,
  MatrixGallery,
  SlideShowGallery,
  ...slideBoxes,
])

interface Grid {
  numCols?: number
  maxRows?: number
  margin?: number
  itemHeight?: unknown
}
const galleries = record($ =>
  pickItems($(structure), node => node.componentType === 'wysiwyg.viewer.components.MatrixGallery'),
)

/**
 * The height of picture grids. If the number of pictures has changed since the design, the number of rows changes, and
 * their height stays.
 */
export const galleryHeights = mapValues(galleries, (_, id, $): number | undefined => {
  const { numCols: columns = 1, maxRows = 1, margin = 0, itemHeight } = compProp(id, $) as Grid
  const { height } = compLayout(id, $) ?? {}
  if (typeof itemHeight === 'number' || height === undefined) return undefined
  const drawn = $(siteData.document_data, removeHash($(structureWithRefs, templateIdOf(id))?.dataQuery))?.['items']
  const rowsFor = (items: readonly unknown[] | null | undefined): number =>
    Math.max(1, getAvailableRowsNumber({ columns, maxRows }, items?.length ?? 0))
  const [before, now] = [rowsFor(drawn), rowsFor(compData(id, $)?.['items'])]
  if (before === now) return undefined
  const grid = { margin, heightDiff: getSkinHeightDiff(compSkin(id, $) ?? '') }
  return Math.max(MIN_GALLERY_HEIGHT, getGalleryHeight(now, getItemHeight(height, { rows: before, ...grid }), grid))
})

export default part({ layouters, components, galleryHeights })

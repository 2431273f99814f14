// A grid of pictures was drawn for as many as its page document holds. With more or fewer of them it gets more or fewer rows
// of the same height.
import { getAvailableRowsNumber } from '../../componentsCore'
import { mapValues, pickItems, record } from '../../model-runtime'
import { getSkinHeightDiff } from '../../skins'
import { siteData } from '../../view-model/data/data'
import { removeHash } from '../../view-model/data/referenceFields'
import { compData, compLayout, compProp, compSkin } from '../../view-model/structure/component'
import { structureWithRefs } from '../../view-model/structure/pageStructure'
import { templateIdOf } from '../../view-model/structure/repeaters'
import { structure } from '../../view-model/structure/structure'

const SMALLEST = 70

interface Grid {
  numCols?: number
  maxRows?: number
  margin?: number
  itemHeight?: unknown
}
const galleries = record($ => pickItems($(structure), node => node.componentType === 'wysiwyg.viewer.components.MatrixGallery'))

export const galleryHeights = mapValues(galleries, (_, id, $): number | undefined => {
  const { numCols: columns = 1, maxRows = 1, margin = 0, itemHeight } = compProp(id, $) as Grid
  const { height } = compLayout(id, $) ?? {}
  if (typeof itemHeight === 'number' || height === undefined) return undefined
  const drawn = $(siteData.document_data, removeHash($(structureWithRefs, templateIdOf(id))?.dataQuery))?.['items']
  const rowsFor = (items: readonly unknown[] | null | undefined): number => Math.max(
    1, getAvailableRowsNumber({ columns, maxRows }, items?.length ?? 0),
  )
  const [before, now] = [rowsFor(drawn), rowsFor(compData(id, $)?.['items'])]
  if (before === now) return undefined
  const frame = getSkinHeightDiff(compSkin(id, $) ?? '')
  const rowHeight = (height - frame - (before - 1) * margin) / before
  return Math.max(SMALLEST, Math.floor(now * rowHeight + (now - 1) * margin) + frame)
})

import { rowsOf } from '../../componentsCore'
import { effect } from '../../view-model/input/inputModel'
import { compIdsByType } from '../../view-model/structure/structure'
import { shapeLayout } from './layout'
import { shapeSkins, SvgShape, VectorImage } from './VectorImage'

export const components = rowsOf([VectorImage, SvgShape]).map(row => ({ ...row, skins: shapeSkins }))
export const layouters = [shapeLayout]

/** What stood there before this code came is fitted too. */
export const fitting = effect('registerReLayoutPendingForComp', $ => {
  const ids = shapeLayout.types.flatMap(type => $(compIdsByType, type) ?? [])
  return ids.length > 0 && ids
})

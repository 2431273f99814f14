import { rowsOf } from '../../componentsCore'
import { shapeLayout } from './layout'
import { shapeSkins, SvgShape, VectorImage } from './VectorImage'

export const components = rowsOf([VectorImage, SvgShape]).map(row => ({ ...row, skins: shapeSkins }))
export const layouters = [shapeLayout]

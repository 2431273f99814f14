import { rowsOf } from '../../componentsCore'
import { part } from '../../view-model/joints'
import { shapeLayout } from './layout'
import { SvgShape, shapeSkins, VectorImage } from './VectorImage'

export const components = rowsOf([VectorImage, SvgShape]).map(row => ({ ...row, skins: shapeSkins }))
export const layouters = [shapeLayout]

export default part({ components, layouters })

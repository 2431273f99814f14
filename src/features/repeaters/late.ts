import { rowsOf } from '../../componentsCore'
import { Repeater } from './Repeater'

export const components = rowsOf([Repeater])
export { repeaterLayouts as layouters } from './layout'
export { addedComponents } from './rows'

import { rowsOf } from '../../componentsCore'
import { part } from '../../view-model/joints'
import { nearestCopy } from '../../view-model/structure/nearestCopy'
import { copies, repeatedNodes } from './copies'
import { repeaterLayouts } from './layout'
import { Repeater } from './Repeater'
import { addedComponents } from './rows'

export const components = rowsOf([Repeater])

export default part({
  components,
  layouters: repeaterLayouts,
  addedComponents,
  repeatedNodes,
  copiesInRepeaters: copies,
  nearestCopy,
})

import { rowsOf } from '../../componentsCore'
import { part } from '../../view-model/joints'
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
})

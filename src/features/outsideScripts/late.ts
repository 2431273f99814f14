import { rowsOf } from '../../componentsCore'
import { OutsideScript } from './OutsideScript'

export const components = rowsOf([OutsideScript])

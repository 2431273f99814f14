import { rowsOf } from '../../componentsCore'
import { InfoTip } from './InfoTip'

export const components = rowsOf([InfoTip])

// The late code for fields.
import { rowsOf } from '../../componentsCore'
import { part } from '../../view-model/joints'
import { textInputLayout } from './layout'
import { TextInput } from './TextInput'

export const components = rowsOf([TextInput])
export const layouters = [textInputLayout]

export default part({ components, layouters })

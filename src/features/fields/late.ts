// The late code for fields.
import { rowsOf } from '../../componentsCore'
import { textInputLayout } from './layout'
import { TextInput } from './TextInput'

export const components = rowsOf([TextInput])
export const layouters = [textInputLayout]

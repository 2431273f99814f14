// What visitors fill in.
import { rowsOf } from '../../componentsCore'
import { textInputLayout } from './layout'
import { TextInput } from './TextInput'

export const components = rowsOf([TextInput])
export const layouters = [textInputLayout]

// The late code for fields.
import { rowsOf } from '../../componentsCore'
import { textInputSkins } from '../../skins/fields/texts'
import { part } from '../../view-model/joints'
import { textInputLayout } from './layout'
import { TextInput } from './TextInput'

export const components = rowsOf([TextInput]).map(row => ({ ...row, skins: textInputSkins }))
export const layouters = [textInputLayout]

export default part({ components, layouters })

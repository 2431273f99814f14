// Lists to choose one entry from: in forms, and on phones in place of the menu.
import { ComboBoxInput } from '../../components/fields/ComboBoxInput'
import { rowsOf } from '../../componentsCore'

export const components = rowsOf([ComboBoxInput])

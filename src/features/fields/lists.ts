// Lists to choose one entry from: in forms, and on phones in place of the menu.
import { ComboBoxInput } from '../../components/fields/ComboBoxInput'
import { comboBoxLayout } from '../../components/fields/comboBoxLayout'
import { rowsOf } from '../../componentsCore'

export const components = rowsOf([ComboBoxInput])
export const layouters = [comboBoxLayout]

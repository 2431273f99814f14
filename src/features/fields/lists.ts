// Drop-down lists, for forms and as the menu on phones.
import { ComboBoxInput } from '../../components/fields/ComboBoxInput'
import { comboBoxLayout } from '../../components/fields/comboBoxLayout'
import { PageList } from '../../components/menu/PageList'
import { rowsOf } from '../../componentsCore'
import { comboBoxSkins } from '../../skins/fields/comboBoxes'
import { part } from '../../view-model/joints'

export { addPhoneCode } from './phones'

export const components = rowsOf([ComboBoxInput, PageList]).map(row => ({ ...row, skins: comboBoxSkins }))
export const layouters = [comboBoxLayout]

export default part({ components, layouters })

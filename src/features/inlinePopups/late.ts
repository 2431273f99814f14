import { rowsOf } from '../../componentsCore'
import { inlinePopupSkins } from '../../skins/areas/inlinePopups'
import { part } from '../../view-model/joints'
import { inlinePopupComponents } from './InlinePopup'
import { popupLayouts } from './layout'

export const components = rowsOf(inlinePopupComponents).map(row => ({ ...row, skins: inlinePopupSkins }))

export default part({ components, layouters: popupLayouts })

import { rowsOf } from '../../componentsCore'
import { inlinePopupSkins } from '../../skins/areas/inlinePopups'
import { inlinePopupComponents } from './InlinePopup'

export const components = rowsOf(inlinePopupComponents).map(row => ({ ...row, skins: inlinePopupSkins }))
export { popupLayouts as layouters } from './layout'

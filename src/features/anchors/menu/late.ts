import { rowsOf } from '../../../componentsCore'
import { anchorsMenuSkins } from '../../../skins/menus/anchors'
import { AnchorsMenu, AnchorsMenuItem } from './AnchorsMenu'

export const components = rowsOf([AnchorsMenu, AnchorsMenuItem]).map(row => ({ ...row, skins: anchorsMenuSkins }))
export { backgroundNotice } from './backgrounds'

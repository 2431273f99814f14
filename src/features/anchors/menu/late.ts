/*
 * Joins the menu, its items, the skins they share and the effect that reports backgrounds into one
 * part that loads late.
 */
import { rowsOf } from '../../../componentsCore'
import { anchorsMenuSkins } from '../../../skins/menus/anchors'
import { part } from '../../../view-model/joints'
import { AnchorsMenu, AnchorsMenuItem } from './AnchorsMenu'
import { backgroundNotice } from './backgrounds'

export const components = rowsOf([AnchorsMenu, AnchorsMenuItem]).map(row => ({ ...row, skins: anchorsMenuSkins }))

export default part({ components, effects: [backgroundNotice] })

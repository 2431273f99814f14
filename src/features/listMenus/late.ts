/*
 * Gives every component of the list menus the same skins, and joins them with the layouters into
 * the part that is loaded late.
 */
import { rowsOf } from '../../componentsCore'
import { listMenuSkins } from '../../skins/menus/lists'
import { part } from '../../view-model/joints'
import { listMenuComponents } from './ListMenu'
import { listMenuLayouts } from './layout'
import { TinyMenu } from './TinyMenu'

export const components = rowsOf([...listMenuComponents, TinyMenu]).map(row => ({ ...row, skins: listMenuSkins }))

export default part({ components, layouters: listMenuLayouts })

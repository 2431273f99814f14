import { rowsOf } from '../../componentsCore'
import { listMenuSkins } from '../../skins/menus/lists'
import { listMenuComponents } from './ListMenu'
import { TinyMenu } from './TinyMenu'

export const components = rowsOf([...listMenuComponents, TinyMenu]).map(row => ({ ...row, skins: listMenuSkins }))
export { listMenuLayouts as layouters } from './layout'

import { rowsOf } from '../../componentsCore'
import { quickActionSkins } from '../../skins/phoneSites/quickActions'
import { MobileActionsMenu, QuickActionBar, QuickActionBarItem } from './QuickActionBar'

export const components = rowsOf([QuickActionBar, QuickActionBarItem, MobileActionsMenu]).map(row => ({
  ...row,
  skins: quickActionSkins,
}))
export { barLayouts as layouters } from './layout'

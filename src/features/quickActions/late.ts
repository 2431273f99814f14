/*
 * Gives the bar, its item and the menu one shared set of skins and joins them with their
 * layouters, to be loaded on demand.
 */
import { rowsOf } from '../../componentsCore'
import { quickActionSkins } from '../../skins/phoneSites/quickActions'
import { part } from '../../view-model/joints'
import { barLayouts } from './layout'
import { MobileActionsMenu, QuickActionBar, QuickActionBarItem } from './QuickActionBar'

export const components = rowsOf([QuickActionBar, QuickActionBarItem, MobileActionsMenu]).map(row => ({
  ...row,
  skins: quickActionSkins,
}))

export default part({ components, layouters: barLayouts })

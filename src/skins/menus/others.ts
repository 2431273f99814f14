// The horizontal menu in looks that few sites have.
import type { SkinTable } from '../../componentsCore/skin-utils/format'
import { anchorsMenuSkins } from './anchors'
import { arrowMenuSkins } from './arrows'
import { circleMenuSkins } from './circles'
import { linedMenuSkins } from './lined'
import { listMenuSkins } from './lists'
import { ribbonMenuSkins } from './ribbons'
import { shinyMenuSkins } from './shiny'
import { slantedMenuSkins } from './slanted'

/**
 * Merges the tables of eight modules into one, keyed by full skin name. If two tables held the
 * same name, the later one in this order would win.
 */
export const otherMenuSkins: SkinTable = {
  ...linedMenuSkins,
  ...shinyMenuSkins,
  ...ribbonMenuSkins,
  ...slantedMenuSkins,
  ...arrowMenuSkins,
  ...circleMenuSkins,
  ...listMenuSkins,
  ...anchorsMenuSkins,
}

// All other fields of forms.
import type { SkinTable } from '../../componentsCore/skin-utils/format'
import { choiceSkins } from './choices'
import { comboBoxSkins } from './comboBoxes'
import { formSkins } from './forms'
import { listSkins } from './lists'
import { textAreaSkins, textInputSkins } from './texts'

/**
 * Joins the tables into one by skin name. If two tables had the same name, the one spread later
 * would win.
 */
export const otherFieldSkins: SkinTable = {
  ...comboBoxSkins,
  ...listSkins,
  ...textInputSkins,
  ...textAreaSkins,
  ...choiceSkins,
  ...formSkins,
}

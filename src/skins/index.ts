// The looks that an everyday page needs. All others wait in `rest.ts` until a page names one of them.
import type { SkinTable } from '../componentsCore/skin-utils/format'
import { areaSkins } from './areas'
import { buttonSkins } from './buttons'
import { comboBoxSkins } from './comboBox'
import { lineSkins } from './lines'
import { anchorSkins, imageSkins, pageGroupSkins, richTextSkins } from './media'
import { menuSkins } from './menus'
import { backgroundSkins, pageSkins } from './pages'
import { photoSkins } from './photos'
import { screenWidthSkins } from './screenWidth'

export { getSkinHeightDiff, getSkinWidthDiff, skinExports } from './exports'

export const everydaySkins: SkinTable = {
  ...areaSkins, ...screenWidthSkins, ...pageSkins, ...backgroundSkins, ...pageGroupSkins, ...anchorSkins, ...richTextSkins, ...imageSkins,
  ...photoSkins, ...buttonSkins, ...lineSkins, ...menuSkins, ...comboBoxSkins,
}

// The looks that an everyday page needs. All others wait in `rest.ts` until a page names one of them.
import type { SkinTable } from '../componentsCore/skin-utils/format'
import { areaSkins } from './areas/everyday'
import { buttonSkins } from './buttons/everyday'
import { comboBoxSkins } from './fields/everyday'
import { lineSkins } from './lines/everyday'
import { anchorSkins, imageSkins, pageGroupSkins, richTextSkins } from './texts/everyday'
import { menuSkins } from './menus/everyday'
import { backgroundSkins, pageSkins } from './pages/everyday'
import { photoSkins } from './photos/everyday'
import { screenWidthSkins } from './strips/everyday'

export { getSkinHeightDiff, getSkinWidthDiff, skinExports } from './exports'

export const everydaySkins: SkinTable = {
  ...areaSkins, ...screenWidthSkins, ...pageSkins, ...backgroundSkins, ...pageGroupSkins, ...anchorSkins, ...richTextSkins, ...imageSkins,
  ...photoSkins, ...buttonSkins, ...lineSkins, ...menuSkins, ...comboBoxSkins,
}

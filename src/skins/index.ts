// The skins that most pages need, from the `everyday.ts` of each family. The others are in `others.ts`.
import type { SkinTable } from '../componentsCore/skin-utils/format'
import { areaSkins } from './areas/everyday'
import { buttonSkins } from './buttons/everyday'
import { lineSkins } from './lines/everyday'
import { menuSkins } from './menus/everyday'
import { backgroundSkins, pageSkins } from './pages/everyday'
import { imageSkins, photoSkins } from './photos/everyday'
import { stripSkins } from './strips/everyday'
import { anchorSkins, richTextSkins } from './texts/everyday'

export const everydaySkins: SkinTable = {
  ...areaSkins,
  ...stripSkins,
  ...pageSkins,
  ...backgroundSkins,
  ...anchorSkins,
  ...richTextSkins,
  ...imageSkins,
  ...photoSkins,
  ...buttonSkins,
  ...lineSkins,
  ...menuSkins,
}

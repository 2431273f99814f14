// The skins that few pages need, from the `others.ts` of each family. All of them load when a page uses one.
import type { SkinTable } from '../componentsCore/skin-utils/format'
import { applicationSkins } from './applications/others'
import { otherAreaSkins } from './areas/others'
import { otherButtonSkins } from './buttons/others'
import { dialogSkins } from './dialogs/others'
import { otherFieldSkins } from './fields/others'
import { gallerySkins } from './galleries/others'
import { otherLineSkins } from './lines/others'
import { otherMenuSkins } from './menus/others'
import { otherPageSkins } from './pages/others'
import { phoneSiteSkins } from './phoneSites/others'
import { otherPhotoSkins } from './photos/others'
import { otherStripSkins } from './strips/others'
import { controlSkins } from './videos/controls'
import { videoSkins } from './videos/others'
import { soundSkins } from './videos/sounds'

export const otherSkins: SkinTable = {
  ...otherAreaSkins,
  ...otherStripSkins,
  ...otherPageSkins,
  ...otherPhotoSkins,
  ...otherButtonSkins,
  ...otherLineSkins,
  ...otherMenuSkins,
  ...otherFieldSkins,
  ...gallerySkins,
  ...videoSkins,
  ...soundSkins,
  ...controlSkins,
  ...dialogSkins,
  ...applicationSkins,
  ...phoneSiteSkins,
}

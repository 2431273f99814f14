// Looks of galleries, dialogs, forms, embedded applications and older sites, and the drawn ones of everyday components.
import type { SkinTable } from '../componentsCore/skin-utils/format'
import { appFrameSkins } from './appFrames'
import { appPartSkins } from './appParts'
import { choiceSkins } from './choices'
import { dialogSkins } from './dialogs'
import { formSkins } from './forms'
import { generalDisplayers, matrixGallerySkins } from './galleryItems'
import { gridGallerySkins } from './gridGalleries'
import { imageButtonSkins } from './imageButtons'
import { imageZoomSkins } from './imageZoom'
import { legacySkins } from './legacy'
import { linkBarSkins } from './linkBar'
import { matrixDisplayers } from './matrixDisplayers'
import { olderMenuSkins } from './olderMenus'
import { rareAreaSkins } from './rareAreas'
import { rareButtonSkins } from './rareButtons'
import { rareComboBoxSkins } from './rareComboBoxes'
import { rareLineSkins } from './rareLines'
import { rareMenuSkins } from './rareMenus'
import { rarePageSkins } from './rarePages'
import { rarePhotoSkins } from './rarePhotos'
import { rareScreenWidthSkins } from './rareScreenWidth'
import { shapedButtonSkins } from './shapedButtons'
import { sliderDisplayers } from './sliderDisplayers'
import { sliderGallerySkins } from './sliderGalleries'
import { slideShowDisplayers } from './slideShowDisplayers'
import { textInputSkins } from './textInputs'
import { mobilePhotoSkins, touchZoomSkins } from './touchZoom'
import { videoSkins } from './videos'

/**
 * Each spread copies its table's entries into one new object, one level deep, so the skin
 * definitions themselves stay shared with the tables they come from. Order decides when two tables
 * hold the same key: the later spread wins, without an error. A key in both `rareAreaSkins` and
 * `rarePageSkins`, for example, would end up with the definition from `rarePageSkins`, since that
 * one is spread last. Before moving a line or adding a table, check its keys against the others. A
 * new table needs both its import and a spread here, or its skins can't be found through
 * `otherSkins`.
 */
export const otherSkins: SkinTable = {
  ...rareAreaSkins, ...rareScreenWidthSkins, ...rarePhotoSkins,
  ...appFrameSkins, ...appPartSkins, ...choiceSkins, ...dialogSkins, ...formSkins, ...matrixGallerySkins,
  ...generalDisplayers, ...gridGallerySkins,
  ...imageZoomSkins, ...legacySkins, ...linkBarSkins, ...matrixDisplayers, ...videoSkins, ...olderMenuSkins,
  ...slideShowDisplayers, ...sliderDisplayers,
  ...sliderGallerySkins, ...textInputSkins, ...touchZoomSkins, ...mobilePhotoSkins, ...shapedButtonSkins,
  ...imageButtonSkins, ...rareMenuSkins,
  ...rareButtonSkins, ...rareComboBoxSkins, ...rareLineSkins, ...rarePageSkins,
}

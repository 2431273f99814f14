// Looks of galleries, dialogs, forms, embedded applications and older sites, and the drawn ones of everyday components.
import type { SkinTable } from '../componentsCore/skin-utils/format'
import { appFrameSkins } from './applications/frames'
import { appPartSkins } from './applications/parts'
import { choiceSkins } from './fields/choices'
import { dialogSkins } from './dialogs/others'
import { formSkins } from './fields/forms'
import { generalDisplayers, matrixGallerySkins } from './galleries/matrices'
import { gridGallerySkins } from './galleries/grids'
import { imageButtonSkins } from './buttons/pictures'
import { imageZoomSkins } from './photos/zoom'
import { legacySkins } from './phoneSites/others'
import { linkBarSkins } from './menus/linkBar'
import { matrixDisplayers } from './galleries/matrixItems'
import { olderMenuSkins } from './menus/arrows'
import { rareAreaSkins } from './areas/others'
import { rareButtonSkins } from './buttons/shaded'
import { rareComboBoxSkins } from './fields/lists'
import { rareLineSkins } from './lines/others'
import { rareMenuSkins } from './menus/shiny'
import { rarePageSkins } from './pages/others'
import { rarePhotoSkins } from './photos/framed'
import { rareScreenWidthSkins } from './strips/others'
import { shapedButtonSkins } from './buttons/arrows'
import { sliderDisplayers } from './galleries/sliderItems'
import { sliderGallerySkins } from './galleries/sliders'
import { slideShowDisplayers } from './galleries/slideShowItems'
import { textInputSkins } from './fields/texts'
import { mobilePhotoSkins, touchZoomSkins } from './photos/phones'
import { videoSkins } from './videos/others'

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

// Galleries, and the items that stand in them.
import type { SkinTable } from '../../componentsCore/skin-utils/format'
import { gridGallerySkins } from './grids'
import { alsoOnFocus } from './itemParts'
import { generalItems, matrixGallerySkins } from './matrices'
import { matrixItems } from './matrixItems'
import { slideBoxSkins } from './slideBoxes'
import { sliderItems } from './sliderItems'
import { sliderGallerySkins } from './sliders'
import { slideShowItems } from './slideShowItems'
import { slideShowSkins } from './slideShows'

export const gallerySkins: SkinTable = alsoOnFocus({
  ...matrixGallerySkins,
  ...slideShowSkins,
  ...generalItems,
  ...gridGallerySkins,
  ...sliderGallerySkins,
  ...matrixItems,
  ...slideShowItems,
  ...sliderItems,
  ...slideBoxSkins,
})

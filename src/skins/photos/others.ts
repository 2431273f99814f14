// Photos in all other frames, and zoomed pictures.
import type { SkinTable } from '../../componentsCore/skin-utils/format'
import { framedPhotoSkins } from './framed'
import { phoneGallerySkins, phoneZoomSkins } from './phones'
import { zoomSkins } from './zoom'

export const otherPhotoSkins: SkinTable = { ...framedPhotoSkins, ...zoomSkins, ...phoneZoomSkins, ...phoneGallerySkins }

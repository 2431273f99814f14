// Photos in all other frames, and the galleries made for phones.
import type { SkinTable } from '../../componentsCore/skin-utils/format'
import { framedPhotoSkins } from './framed'
import { phoneGallerySkins } from './phoneGalleries'

export const otherPhotoSkins: SkinTable = { ...framedPhotoSkins, ...phoneGallerySkins }

// The components for open pictures, which installed applications use too.
import { compRegistrar, rowsOf, skinsMap } from '../../componentsCore'
import { phoneZoomSkins } from '../../skins/photos/phones'
import { zoomSkins } from '../../skins/photos/zoom'
import { ImageZoom } from './ImageZoom'
import { ImageZoomDisplayer } from './ImageZoomDisplayer'
import { MediaZoom } from './MediaZoom'
import { MobileMediaZoom } from './MobileMediaZoom'
import { TouchMediaZoom } from './TouchMediaZoom'
import { TouchMediaZoomItem } from './TouchMediaZoomItem'

export const zooms = {
  imageZoom: ImageZoom,
  imageZoomDisplayer: ImageZoomDisplayer,
  mediaZoom: MediaZoom,
  mobileMediaZoom: MobileMediaZoom,
  touchMediaZoom: TouchMediaZoom,
  touchMediaZoomItem: TouchMediaZoomItem,
}

export function registerZooms(): void {
  skinsMap.addBatch({ ...zoomSkins, ...phoneZoomSkins })
  for (const { type, definition } of rowsOf(Object.values(zooms))) {
    if (!compRegistrar.isRegistered(type)) compRegistrar.register(type, definition)
  }
}

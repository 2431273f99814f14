// The zoom of a picture that no page holds: its gallery brought a list of its own. All other zooms are addresses.
import type { DataItem } from '../../page/records'
import { feature } from '../../view-model/feature'
import * as model from './model'

export interface Zoom {
  image: DataItem
  galleryData: readonly DataItem[]
}

export { isZoomOpened } from './model'

export const zoom = feature({
  props: () => import('./props'),
  model,
  state: { nonPageItemZoom: null as Zoom | null },
  setters: { setNonPageItemZoom: 'nonPageItemZoom' },
  functions: {
    setNonPageItemZoom(image?: DataItem, galleryData?: readonly DataItem[]): void {
      if (image?.type !== 'Image' || !galleryData) throw new Error('nonPageItemZoom should be used only with (imageData, galleryData)')
      this.setNonPageItemZoom({ image, galleryData })
    },
    unsetNonPageItemZoom(): void {
      this.setNonPageItemZoom(null)
    },
  },
})

// Pictures that open over the page. Most are named by the address. Only those that aren't part of a page are stored
// here, with the list of their gallery.
import type { DataItem } from '../../page/records'
import { feature } from '../../view-model/feature'
import { isZoomOpened } from './model'

interface Zoom {
  image: DataItem
  galleryData: readonly DataItem[]
}

export { isZoomOpened } from './model'

export const zoom = feature({
  props: () => import('./props'),
  wanted: ($): boolean => $(isZoomOpened),
  isMissed: () => true,
  late: () => import('./late'),
  state: { nonPageItemZoom: null as Zoom | null },
  setters: { setNonPageItemZoom: 'nonPageItemZoom' },
  functions: {
    setNonPageItemZoom(image?: DataItem, galleryData?: readonly DataItem[]): void {
      if (image?.type !== 'Image' || !galleryData)
        throw new Error('nonPageItemZoom should be used only with (imageData, galleryData)')
      this.setNonPageItemZoom({ image, galleryData })
    },
    unsetNonPageItemZoom(): void {
      this.setNonPageItemZoom(null)
    },
  },
})

// The zoom of a picture that no page holds: its gallery brought a list of its own. All other zooms are addresses.
import type { Aspect } from '../../model-runtime'
import type { DataItem } from '../../page/records'

interface Site {
  setNonPageItemZoom(zoom: { image: DataItem; galleryData: readonly DataItem[] } | null): void
}

export const nonPageItemZoomAspect: Aspect = {
  name: 'NonPageItemZoomAspect',
  defaultModel: { nonPageItemZoom: null },
  functionLibrary: {
    setNonPageItemZoom(this: Site, image?: DataItem, galleryData?: readonly DataItem[]) {
      if (image?.type !== 'Image' || !galleryData) throw new Error('nonPageItemZoom should be used only with (imageData, galleryData)')
      this.setNonPageItemZoom({ image, galleryData })
    },
    unsetNonPageItemZoom(this: Site) {
      this.setNonPageItemZoom(null)
    },
  },
}

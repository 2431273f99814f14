// Reads the size of a gallery, and the space that its skin needs.
import { defineMixin, keys, skinInfoMixin } from '../../componentsCore'
import type { Size } from '../../helpers/pictures'
import { getSkinHeightDiff, getSkinWidthDiff } from '../../skins/exports'

export const numberOf = (length: unknown): number => Number.parseFloat(String(length)) || 0

export const galleryBoxMixin = defineMixin({
  mixins: [skinInfoMixin],
  propTypes: {
    id: keys.Component.id,
    style: keys.Component.style,
    getGalleryMeasures: keys.__DangerousDorvoTypes.getPaginatedGridGalleryMeasures,
  },

  /** The measured size, or the designed one before the first layout. */
  gallerySize(): Size {
    const { id, style, getGalleryMeasures } = this.props
    const { width, height } = getGalleryMeasures?.(id) ?? {}
    return { width: width || numberOf(style?.width), height: height || numberOf(style?.height) }
  },
  galleryDifferences(): { widthDiff: number; heightDiff: number } {
    const skin = this.skinName()
    return { widthDiff: getSkinWidthDiff(skin), heightDiff: getSkinHeightDiff(skin) }
  },
})

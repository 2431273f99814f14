// How large a gallery is, and what its look takes from that.
import { defineMixin, keys } from '../../componentsCore'
import type { Size } from '../../helpers/pictures'
import { getSkinHeightDiff, getSkinWidthDiff } from '../../skins'

export const numberOf = (length: unknown): number => Number.parseFloat(String(length)) || 0

export const galleryBoxMixin = defineMixin({
  propTypes: { style: keys.Component.style, skin: keys.Component.skin },

  /** As it was laid out, else as it was designed. */
  gallerySize(): Size {
    const root: HTMLElement | undefined = this.refs['']
    const { width, height } = this.props.style ?? {}
    return { width: root?.offsetWidth || numberOf(width), height: root?.offsetHeight || numberOf(height) }
  },
  galleryDifferences(): { widthDiff: number; heightDiff: number } {
    const skin = this.props.skin ?? ''
    return { widthDiff: getSkinWidthDiff(skin), heightDiff: getSkinHeightDiff(skin) }
  },
})

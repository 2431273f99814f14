// What galleries pass to their items.
import type { VNode } from 'preact'
import {
  createChildComponentMixin,
  defineMixin,
  getDorvoTypesByDefinition,
  keys,
  skinInfoMixin,
  skinsMap,
} from '../../componentsCore'
import type { Size } from '../../helpers/pictures'
import { Displayer } from './Displayer'
import { getDisplayerDifferences, heightOfTexts, itemSkinOf, numberIn, themeFont } from './differences'
import { galleryBoxMixin } from './galleryBox'
import { getSizeAfterScaling, type ItemSizes } from './geometry'
import { type GalleryItem, itemsOf } from './items'

interface Placed {
  imageIndex: number
  /** The position in the item's id, for rows that contain items twice. */
  position?: number
  style: object
  [prop: string]: unknown
}

/** Longer texts don't get more space, because too little would be left for the picture. */
const MOST_LINES = 3
const linesOf = (text = ''): number => (text ? Math.min(text.split(/\r\n|\r|\n/).length, MOST_LINES) : 0)

interface ItemDifferences {
  widthDiff: number
  heightDiff: number
  bottomGap: number
}

export const displayersMixin = defineMixin({
  mixins: [createChildComponentMixin, skinInfoMixin, galleryBoxMixin],
  propTypes: { ...getDorvoTypesByDefinition(Displayer), fontsMap: keys.Fonts.fontsMap },
  members: {} as { known?: { props: object; differences: ItemDifferences } },

  /** The space that an item's texts and frame need. It is the same for all items, so it is computed once for them. */
  itemDifferences(): ItemDifferences {
    if (this.known?.props !== this.props) this.known = { props: this.props, differences: this.findDifferences() }
    return this.known!.differences
  },
  findDifferences(): ItemDifferences {
    const exported = this.getSkinExports() ?? {}
    const skinName = itemSkinOf(exported)
    const skin = skinsMap.get(skinName)
    const { imgHeightDiff, topPadding, fnt } = this.getParams(['imgHeightDiff', 'topPadding', 'fnt'], skinName)
    const items = itemsOf(this.props.compData)
    const lines = (['title', 'description'] as const)
      .map(text => Math.max(0, ...items.map(item => linesOf(item[text]))))
      .reduce((sum, count) => sum + count)
    const textHeight = heightOfTexts(skin, lines, themeFont(fnt, this.props.fontsMap))
    const differences = getDisplayerDifferences(
      skin,
      { imgHeightDiff, topPadding },
      this.props.isMobileView,
      textHeight,
    )
    return { ...differences, bottomGap: numberIn(exported, 'bottomGap') }
  },
  sizesOf(picture: GalleryItem, item: Size, isBounded = true): ItemSizes {
    const imageMode: string | undefined = this.props.compProp?.['imageMode']
    return getSizeAfterScaling({ item, picture, imageMode, isBounded, ...this.itemDifferences() })
  },

  displayer(item: GalleryItem, { displayerSize, imageWrapperSize }: ItemSizes, placed: Placed): VNode | null {
    const { id, compData } = this.props
    const { imageIndex, position = imageIndex, style, ...more } = placed
    return this.createChildComponent(item, 'wysiwyg.viewer.components.Displayer', 'imageItem', {
      id: `${id}displayer${position}`,
      ref: `displayer${position}`,
      key: `${id}${item.id}_${position}`,
      galleryDataId: compData?.id,
      galleryId: id,
      imageWrapperSize,
      imageIndex,
      ...this.itemDifferences(),
      ...more,
      style: { ...displayerSize, ...style },
    })
  },
})

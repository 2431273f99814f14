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
import {
  designedHeight,
  getDisplayerDifferences,
  heightBesidePicture,
  heightOfTexts,
  itemSkinOf,
  numberIn,
  themeFont,
} from './differences'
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
  /** Whether the item is too low for all lines of its texts. */
  areTextsCut?: boolean
}
/** The sizes of an item, and the space that its texts and frame got. */
export interface SizedItem extends ItemSizes {
  differences: ItemDifferences
}

export const displayersMixin = defineMixin({
  mixins: [createChildComponentMixin, skinInfoMixin, galleryBoxMixin],
  propTypes: { ...getDorvoTypesByDefinition(Displayer), fontsMap: keys.Fonts.fontsMap },
  members: {} as { known?: { props: object; differencesIn: (itemHeight: number) => ItemDifferences } },

  /** The space that the texts and the frame of an item get. What all items share is computed once for them. */
  itemDifferences(itemHeight: number): ItemDifferences {
    if (this.known?.props !== this.props) this.known = { props: this.props, differencesIn: this.findDifferences() }
    return this.known!.differencesIn(itemHeight)
  },
  findDifferences(): (itemHeight: number) => ItemDifferences {
    const exported = this.getSkinExports() ?? {}
    const skinName = itemSkinOf(exported)
    const skin = skinsMap.get(skinName)
    const { imgHeightDiff, topPadding, fnt } = this.getParams(['imgHeightDiff', 'topPadding', 'fnt'], skinName)
    const items = itemsOf(this.props.compData)
    const lines = (['title', 'description'] as const)
      .map(text => Math.max(0, ...items.map(item => linesOf(item[text]))))
      .reduce((sum, count) => sum + count)
    const font = themeFont(fnt, this.props.fontsMap)
    const textHeight = heightOfTexts(skin, lines, font)
    const designed = { imgHeightDiff, topPadding }
    const differences = {
      ...getDisplayerDifferences(skin, designed, this.props.isMobileView, textHeight),
      bottomGap: numberIn(exported, 'bottomGap'),
    }
    const { heightDiff: wanted } = differences
    const padding = skin?.exports['textPadding']
    if (padding === undefined || designedHeight(designed)) return () => differences
    const heightOf = (count: number): number => heightOfTexts(skin, count, font) - Number(padding) / 2
    return itemHeight => {
      const heightDiff = heightBesidePicture(wanted, itemHeight, heightOf)
      return { ...differences, heightDiff, areTextsCut: heightDiff < wanted }
    }
  },
  sizesOf(picture: GalleryItem, item: Size, isBounded = true): SizedItem {
    const imageMode: string | undefined = this.props.compProp?.['imageMode']
    const differences = this.itemDifferences(item.height)
    return { ...getSizeAfterScaling({ item, picture, imageMode, isBounded, ...differences }), differences }
  },

  displayer(
    item: GalleryItem,
    { displayerSize, imageWrapperSize, differences }: SizedItem,
    placed: Placed,
  ): VNode | null {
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
      ...differences,
      ...more,
      style: { ...displayerSize, ...style, ...(!this.isSized() && { visibility: 'hidden' }) },
    })
  },
})

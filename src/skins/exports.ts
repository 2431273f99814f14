// What a skin tells about itself, by its name: how much its frame takes from a gallery, and the like.
import { skinsMap } from '../componentsCore'
import type { Exports } from '../componentsCore/skin-utils/format'
import { own } from '../helpers/records'

/** Names that have values but no look here. */
const withoutLook: Readonly<Record<string, Exports>> = {
  'wysiwyg.common.components.boxSlideShow.viewer.skins.longArrowsLargeSelectedCircleSkin': {
    slide: {
      skin: 'wysiwyg.common.components.boxSlideShowSlide.viewer.skins.boxSlideShowSlideSkin',
      styleGroup: 'inherit',
    },
    arrowWidthToHeightRatio: 0.3,
    arrowWidthToSizeRatio: 0.7,
    selectedButtonSizeRatio: 1.66,
  },
}

export const skinExports = (name: string): Exports | undefined =>
  skinsMap.has(name) ? skinsMap.get(name)?.exports : own(withoutLook, name)

const numberOf = (name: string, key: string): number => Number(skinExports(name)?.[key]) || 0
/** Pixels that the skin's arrows, borders and texts take from the height of its items. */
export const getSkinHeightDiff = (name: string): number => numberOf(name, 'heightDiff')
export const getSkinWidthDiff = (name: string): number => numberOf(name, 'widthDiff')

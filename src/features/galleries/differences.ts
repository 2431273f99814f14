// What the skins of galleries and their items take from the room of the pictures.
import type { RenderedSkinParam } from '../../componentsCore/skin-utils/compile'
import type { Exports, SkinDefinition } from '../../componentsCore/skin-utils/format'

export const numberIn = (exported: Exports | undefined, name: string): number => Number(exported?.[name]) || 0
/** The skin of its items. */
export const itemSkinOf = (exported: Exports): string => {
  const { imageItem } = exported
  return typeof imageItem === 'object' ? imageItem.skin : ''
}

const wholeNumber = (param: RenderedSkinParam | undefined): number => Number.parseInt(String(param?.value), 10) || 0
/** Phones may have one of their own, even if it is none. */
const exportedDiff = (exported: Exports | undefined, name: string, isMobileView: boolean): number => {
  const onPhones = exported?.[`m_${name}`]
  return isMobileView && typeof onPhones === 'number' ? onPhones : numberIn(exported, name)
}

/** The owner can set how much room the texts of an item get. Else its skin says it. */
export function getDisplayerDifferences(
  skin: Pick<SkinDefinition, 'exports'> | undefined,
  params: { imgHeightDiff?: RenderedSkinParam | undefined; topPadding?: RenderedSkinParam | undefined }, isMobileView: boolean,
): { widthDiff: number; heightDiff: number } {
  const designed = wholeNumber(params.imgHeightDiff) + wholeNumber(params.topPadding)
  return {
    heightDiff: designed || exportedDiff(skin?.exports, 'heightDiff', isMobileView),
    widthDiff: exportedDiff(skin?.exports, 'widthDiff', isMobileView),
  }
}

// Computes the space that the skins of galleries and items need around the pictures.
import type { RenderedSkinParam } from '../../componentsCore/skin-utils/compile'
import type { Exports, SkinDefinition } from '../../componentsCore/skin-utils/format'
import { parseFontStr, resolveFont } from '../../helpers/look/fonts'

export const numberIn = (exported: Exports | undefined, name: string): number => Number(exported?.[name]) || 0
/** The skin of its items. */
export const itemSkinOf = (exported: Exports): string => {
  const { imageItem } = exported
  return typeof imageItem === 'object' ? imageItem.skin : ''
}

const wholeNumber = (param: RenderedSkinParam | undefined): number => Number.parseInt(String(param?.value), 10) || 0
/** Skins can export another value for phones, which can be 0. */
const exportedDiff = (exported: Exports | undefined, name: string, isMobileView: boolean): number => {
  const onPhones = exported?.[`m_${name}`]
  return isMobileView && typeof onPhones === 'number' ? onPhones : numberIn(exported, name)
}

/**
 * The height of title and description in this font. Only for skins that export `textPadding`, the space besides the
 * lines. The fixed height of others would be too small for large fonts.
 */
export function heightOfTexts(skin: Pick<SkinDefinition, 'exports'> | undefined, lines: number, font: string): number {
  const { size = '', lineHeight = '' } = parseFontStr(font) ?? {}
  if (!lines || !size || skin?.exports['textPadding'] === undefined) return 0
  const given = Number.parseFloat(lineHeight) || 1.4
  const line = lineHeight.endsWith('px')
    ? given
    : Number.parseFloat(size) * (lineHeight.endsWith('%') ? given / 100 : given)
  return Math.ceil(lines * line + numberIn(skin.exports, 'textPadding'))
}
/**
 * Texts leave a third of a low item to its picture: there they get fewer lines, and less space below these. The height
 * of a responsive gallery is 0 until it has been measured.
 */
export function heightBesidePicture(wanted: number, itemHeight: number, heightOf: (lines: number) => number): number {
  const most = (itemHeight * 2) / 3
  if (!itemHeight || wanted <= most) return wanted
  return Math.floor([2, 1].map(heightOf).find(height => height > 0 && height <= most) ?? most)
}
export const themeFont = (param: RenderedSkinParam | undefined, fonts: readonly string[] | undefined): string =>
  resolveFont(String(param?.value ?? ''), fonts)

interface DesignedHeights {
  imgHeightDiff?: RenderedSkinParam | undefined
  topPadding?: RenderedSkinParam | undefined
}
/** The height for texts that the owner has set. */
export const designedHeight = ({ imgHeightDiff, topPadding }: DesignedHeights): number =>
  wholeNumber(imgHeightDiff) + wholeNumber(topPadding)

/**
 * The space around an item's picture. The height for texts is set by the owner, by the skin, or by the texts
 * themselves.
 */
export function getDisplayerDifferences(
  skin: Pick<SkinDefinition, 'exports'> | undefined,
  designed: DesignedHeights,
  isMobileView: boolean,
  textHeight = 0,
): { widthDiff: number; heightDiff: number } {
  return {
    heightDiff:
      designedHeight(designed) || Math.max(exportedDiff(skin?.exports, 'heightDiff', isMobileView), textHeight),
    widthDiff: exportedDiff(skin?.exports, 'widthDiff', isMobileView),
  }
}

// What the skins of galleries and their items take from the room of the pictures.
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
/** Phones may have one of their own, even if it is none. */
const exportedDiff = (exported: Exports | undefined, name: string, isMobileView: boolean): number => {
  const onPhones = exported?.[`m_${name}`]
  return isMobileView && typeof onPhones === 'number' ? onPhones : numberIn(exported, name)
}

/**
 * Title and description, each in a line of this font. Some skins keep a fixed room for them, which is too small for
 * the larger fonts of a site: these export what they need besides the lines.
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
export const themeFont = (param: RenderedSkinParam | undefined, fonts: readonly string[] | undefined): string =>
  resolveFont(String(param?.value ?? ''), fonts)

/** The owner can set how much room the texts of an item get. Else its skin says it, or they take what they need. */
export function getDisplayerDifferences(
  skin: Pick<SkinDefinition, 'exports'> | undefined,
  params: { imgHeightDiff?: RenderedSkinParam | undefined; topPadding?: RenderedSkinParam | undefined },
  isMobileView: boolean,
  textHeight = 0,
): { widthDiff: number; heightDiff: number } {
  const designed = wholeNumber(params.imgHeightDiff) + wholeNumber(params.topPadding)
  return {
    heightDiff: designed || Math.max(exportedDiff(skin?.exports, 'heightDiff', isMobileView), textHeight),
    widthDiff: exportedDiff(skin?.exports, 'widthDiff', isMobileView),
  }
}

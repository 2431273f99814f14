// What the skins of gallery items have in common: their layers, their text rules, and the insets of the picture.
import {
  color,
  extend,
  type Rules,
  type SkinDefinition,
  type SkinParam,
  type SkinTable,
  size,
} from '../../componentsCore/skin-utils/format'
import { fill } from '../shared/rules'

/**
 * The colour of the layer over the picture on hover. Without texts it is translucent, so that the picture stays
 * visible.
 */
export const wordlessVeil = (tint: string) => color(tint, { alpha: 0.5 })

/**
 * Galleries that look like `gallery` and differ only in their items. `looks` has the name of each gallery in the folder,
 * and that of the look that its items wear.
 */
export const wearing = (
  gallery: SkinDefinition,
  folder: string,
  looks: Readonly<Record<string, string>>,
  itemFolder = folder,
): SkinTable =>
  Object.fromEntries(
    Object.entries(looks).map(([name, item]) => [
      folder + name,
      extend(gallery, { exports: { imageItem: { skin: itemFolder + item, styleGroup: 'inherit' } } }),
    ]),
  )

export const ellipsis = 'overflow:hidden;text-overflow:ellipsis;'
export const underlined = 'text-decoration:underline !important;'

/** Distances between the picture and its frame. The item's component reads them. */
export const insets = (param: string, ...sides: ('Top' | 'Right' | 'Bottom' | 'Left')[]): Record<string, SkinParam> =>
  Object.fromEntries(
    (sides.length ? sides : (['Top', 'Right', 'Bottom', 'Left'] as const)).map(side => [
      `imageWrapper${side}`,
      size([param]),
    ]),
  )

/** Responsive sites size the picture by its box. */
export const responsive: Rules = {
  [['%link', '%imageWrapper', '%image', 'quv-image'].map(part => `%[data-is-responsive="true"] ${part}`).join(',')]:
    fill,
}

/** Texts follow the gallery's alignment. */
export const alignments = (targets: string): Rules =>
  Object.fromEntries(
    (['Left', 'Center', 'Right'] as const).map(side => [
      targets
        .split(',')
        .map(target => `%[data-state~="align${side}"] ${target}`)
        .join(','),
      `text-align:${side.toLowerCase()};`,
    ]),
  )

/** Matches the beginning of a rule for parts of a gallery, or of an item, that the pointer is on. */
const whileHovered = /^%(?:\[[^\]]+\])*:hover(?:\[[^\]]+\])*(?= )/
const onFocus = (css: Rules): Rules =>
  Object.fromEntries(
    Object.entries(css).flatMap(([selector, text]) => {
      const focused = selector.split(',').filter(part => whileHovered.test(part))
      return focused.length
        ? [[focused.map(part => part.replace(whileHovered, '%:has(:focus-visible)')).join(','), text]]
        : []
    }),
  )

/**
 * Shows arrows and texts that appear on hover also to visitors who come by keyboard. The rules are separate, because
 * browsers without `:has` ignore a whole rule that contains it.
 */
export const alsoOnFocus = (skins: SkinTable): SkinTable =>
  Object.fromEntries(
    Object.entries(skins).map(([name, skin]) => [name, { ...skin, css: { ...skin.css, ...onFocus(skin.css) } }]),
  )

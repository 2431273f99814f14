// Reads the values that a skin exports, such as the room that its frame needs in a gallery.
import { skinsMap } from '../componentsCore'
import type { Exports } from '../componentsCore/skin-utils/format'

export const skinExports = (name: string): Exports | undefined =>
  skinsMap.has(name) ? skinsMap.get(name)?.exports : undefined

const numberOf = (name: string, key: string): number => Number(skinExports(name)?.[key]) || 0
/** Pixels that the skin's arrows, borders and texts take from the height of its items. */
export const getSkinHeightDiff = (name: string): number => numberOf(name, 'heightDiff')
export const getSkinWidthDiff = (name: string): number => numberOf(name, 'widthDiff')

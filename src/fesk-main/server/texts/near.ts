// Lets texts with unknown fonts, letters or styles have a height that is nearly right.
import type { Surroundings } from '.'
import type { SiteFonts } from './fonts'
import { edgesOf, lookOf, pageLook } from './look'
import type { Declarations } from './sheets'

export const nearly = (around: Surroundings): Surroundings => ({
  ...around,
  declared: (element, path) => onlyKnown(around.declared(element, path)),
  fonts: withUsualWidths(around.fonts),
})

/** The declarations without those that can't be followed here. */
const onlyKnown = (own: Declarations): Declarations =>
  Object.fromEntries(Object.entries(own).filter(([name, value]) => isKnown({ [name]: value })))

function isKnown(own: Declarations): boolean {
  try {
    lookOf(own, pageLook, false)
    return !edgesOf(own, pageLook, 0).indent
  } catch {
    return false
  }
}

const withUsualWidths = (fonts: SiteFonts): SiteFonts => ({
  isNear: true,
  advances: (text, font) =>
    (fonts.advances(text, font) ?? Array<undefined>(text.length).fill(undefined)).map(
      (advance, at) => advance ?? usualWidth(text[at]!) * font.size,
    ),
  extents: font =>
    fonts.extents(font) ?? { ascent: 0.905 * font.size, descent: 0.212 * font.size, gap: 0.033 * font.size },
})

/** As in the fonts without serifs that every computer has, in parts of the font's size. */
const widths: readonly (readonly [RegExp, number])[] = [
  [/[\p{M}\p{Cf}]/u, 0],
  [/[ijl|'’]/, 0.21],
  [/[\s.,:;!/Ift]/, 0.28],
  [/[r()-]/, 0.33],
  [/[mwMW—%@]/, 0.83],
  [/[cksvxyzJ]/, 0.5],
  [/\p{Lu}/u, 0.69],
  [/\p{Script=Arabic}/u, 0.45],
  [/[\p{Script=Latin}\p{Script=Greek}\p{Script=Cyrillic}\p{Script=Hebrew}\p{Script=Thai}\d]/u, 0.55],
]
/** Chinese signs and pictures are as wide as high. Such pictures are two characters long. */
export const usualWidth = (sign: string): number =>
  widths.find(([signs]) => signs.test(sign))?.[1] ?? (/[\ud800-\udfff]/.test(sign) ? 0.5 : 1)

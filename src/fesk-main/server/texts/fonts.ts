// The data about fonts with which the server computes the height of texts.
export interface Font {
  family: string
  weight: number
  /** The size in pixels, like all lengths here. */
  size: number
}

/** The site's fonts. Both functions return undefined if the font is unknown. */
export interface SiteFonts {
  /** Whether other letters and fonts have usual widths here, so that every text has a height, but not to the pixel. */
  isNear?: boolean
  /**
   * The width of each character in the text. Those that the font lacks have none, because the browser takes them from
   * another font.
   */
  advances(text: string, font: Font): readonly (number | undefined)[] | undefined
  /** The font's height above and below the baseline, and its gap between lines. */
  extents(font: Font): { ascent: number; descent: number; gap: number } | undefined
}

/** Thrown for texts whose height can't be computed. They keep their designed height. */
export class NotMeasurable extends Error {}

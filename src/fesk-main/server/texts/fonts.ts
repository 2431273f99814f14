// What the hosting server must know of a site's fonts, so that the height of a text can be computed.

export interface Font {
  family: string
  weight: number
  /** In pixels, like all lengths here. */
  size: number
}

/** Each function answers with nothing if the server has no such font. */
export interface SiteFonts {
  /**
   * How far each sign of the text moves the next one, by its place in the text. Nothing if the font lacks one of them:
   * the browser takes that from another font.
   */
  advances(text: string, font: Font): readonly number[] | undefined
  /** How far letters reach above and below the line that they stand on, and the gap that the font wants below. */
  extents(font: Font): { ascent: number; descent: number; gap: number } | undefined
}

/** Ends the measuring of a text. It then keeps its designed height, which is better than a wrong guess. */
export class NotMeasurable extends Error {}

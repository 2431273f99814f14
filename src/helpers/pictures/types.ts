// The types and constants of picture requests. The data of components stores the same values.
export const fittingTypes = {
  SCALE_TO_FILL: 'fill',
  SCALE_TO_FIT: 'fit',
  STRETCH: 'stretch',
  ORIGINAL_SIZE: 'original_size',
  TILE: 'tile',
  TILE_HORIZONTAL: 'tile_horizontal',
  TILE_VERTICAL: 'tile_vertical',
  FIT_AND_TILE: 'fit_and_tile',
  LEGACY_STRIP_TILE: 'legacy_strip_tile',
  LEGACY_STRIP_TILE_HORIZONTAL: 'legacy_strip_tile_horizontal',
  LEGACY_STRIP_TILE_VERTICAL: 'legacy_strip_tile_vertical',
  LEGACY_STRIP_SCALE_TO_FILL: 'legacy_strip_fill',
  LEGACY_STRIP_SCALE_TO_FIT: 'legacy_strip_fit',
  LEGACY_STRIP_FIT_AND_TILE: 'legacy_strip_fit_and_tile',
  LEGACY_STRIP_ORIGINAL_SIZE: 'legacy_strip_original_size',
  LEGACY_ORIGINAL_SIZE: 'actual_size',
  LEGACY_FIT_WIDTH: 'fitWidth',
  LEGACY_FIT_HEIGHT: 'fitHeight',
  LEGACY_FULL: 'full',
  LEGACY_BG_FIT_AND_TILE: 'legacy_tile',
  LEGACY_BG_FIT_AND_TILE_HORIZONTAL: 'legacy_tile_horizontal',
  LEGACY_BG_FIT_AND_TILE_VERTICAL: 'legacy_tile_vertical',
  LEGACY_BG_NORMAL: 'legacy_normal',
} as const
export type FittingType = (typeof fittingTypes)[keyof typeof fittingTypes]

export const alignTypes = {
  CENTER: 'center',
  TOP: 'top',
  TOP_LEFT: 'top_left',
  TOP_RIGHT: 'top_right',
  BOTTOM: 'bottom',
  BOTTOM_LEFT: 'bottom_left',
  BOTTOM_RIGHT: 'bottom_right',
  LEFT: 'left',
  RIGHT: 'right',
} as const
export type AlignType = (typeof alignTypes)[keyof typeof alignTypes]

/**
 * The kind of element that shows the picture: a CSS background, an image element, or an image inside an SVG element.
 */
export const htmlTag = { BG: 'bg', IMG: 'img', SVG: 'svg' } as const
export type HtmlTag = (typeof htmlTag)[keyof typeof htmlTag]

export const upscaleMethods = { AUTO: 'auto', CLASSIC: 'classic', SUPER: 'super' } as const

export interface Size {
  width: number
  height: number
}
export interface Rect extends Size {
  x: number
  y: number
}

/** The stored picture. */
export interface ImageSource extends Partial<Size> {
  id: string
  name?: string | undefined
  crop?: Rect | undefined
  /** In percent of the picture. */
  focalPoint?: { x?: number; y?: number } | undefined
}
/** The box that the picture fills, in pixels of the page. */
export interface ImageTarget extends Size {
  htmlTag?: HtmlTag
  alignment?: AlignType | undefined
  pixelAspectRatio?: number | undefined
}
export interface ImageOptions {
  isSEOBot?: boolean
  quality?: number
  progressive?: boolean
  watermark?: string
  unsharpMask?: { radius: number; amount: number; threshold: number }
  filters?: Partial<Record<'contrast' | 'brightness' | 'saturation' | 'hue' | 'blur', number>>
  upscaleMethod?: string | undefined
}

/** A picture as components store it. It has `uri` in place of `id`. */
export interface StoredImage extends Omit<ImageSource, 'id'> {
  /** A file of the site's media or a whole address. Empty if there is no picture. */
  uri?: string | undefined
  upscaleMethod?: string | undefined
  quality?: ImageOptions | undefined
  /** Replaces the pixel ratio of the screen. */
  devicePixelRatio?: number | undefined
}

export type Styles = Record<string, string | number>
/** Sizes and offsets are numbers of pixels. */
export interface Placement {
  css: { img?: Styles; container?: Styles }
  attr: { img?: Styles; container?: Styles }
}
export interface ImageData extends Placement {
  uri: string
}

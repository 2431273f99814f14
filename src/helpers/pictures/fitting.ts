// Two tables: how each fitting type fills its box, and where each alignment puts the picture.
import { own } from '../records'
import type { AlignType, FittingType, Rect, Size } from './types'

/** The kinds of transformation that the media service offers. */
type PartKind = 'fit' | 'fill' | 'stretch' | 'window' | 'legacyCrop' | 'legacyFit' | 'legacyFill'
interface Fitting {
  part: PartKind
  size?: string
  repeat?: string
  /** The CSS `object-fit` of an image element. */
  objectFit?: 'contain' | 'cover' | 'fill' | 'none'
}

const whole = { part: 'fit', objectFit: 'contain' } as const
export const fittings: Record<FittingType, Fitting> = {
  fill: { part: 'fill', size: 'cover', repeat: 'no-repeat', objectFit: 'cover' },
  fit: { ...whole, size: 'contain', repeat: 'no-repeat' },
  stretch: { part: 'stretch', size: '100% 100%', repeat: 'no-repeat', objectFit: 'fill' },
  original_size: { part: 'window', size: 'auto', repeat: 'no-repeat', objectFit: 'none' },
  actual_size: { part: 'window', size: 'auto', repeat: 'no-repeat', objectFit: 'none' },
  fitWidth: whole,
  fitHeight: whole,
  full: whole,
  tile: { part: 'window', size: 'auto', repeat: 'repeat' },
  tile_horizontal: { part: 'window', size: 'auto', repeat: 'repeat-x' },
  tile_vertical: { part: 'window', size: 'auto', repeat: 'repeat-y' },
  fit_and_tile: { part: 'fit', size: 'contain', repeat: 'repeat' },
  legacy_tile: { part: 'fit', size: 'auto', repeat: 'repeat' },
  legacy_tile_horizontal: { part: 'fit', size: 'auto', repeat: 'repeat-x' },
  legacy_tile_vertical: { part: 'fit', size: 'auto', repeat: 'repeat-y' },
  legacy_normal: { part: 'fit', size: 'auto', repeat: 'no-repeat' },
  legacy_strip_tile: { part: 'legacyCrop', size: 'auto', repeat: 'repeat' },
  legacy_strip_tile_horizontal: { part: 'legacyCrop', size: 'auto', repeat: 'repeat-x' },
  legacy_strip_tile_vertical: { part: 'legacyCrop', size: 'auto', repeat: 'repeat-y' },
  legacy_strip_original_size: { part: 'legacyCrop', size: 'auto', repeat: 'no-repeat' },
  legacy_strip_fit: { part: 'legacyFit', size: 'contain', repeat: 'no-repeat' },
  legacy_strip_fit_and_tile: { part: 'legacyFit', size: 'contain', repeat: 'repeat' },
  legacy_strip_fill: { part: 'legacyFill', size: 'cover', repeat: 'no-repeat' },
}
/** Whether an image element can show a picture like this. Tiles need a CSS background. */
export const isShownByImage = (fitting: string = 'fill'): boolean => own(fittings, fitting)?.objectFit !== undefined

interface Alignment {
  short: string
  /** The share of the free space that is before the picture. */
  x: 0 | 0.5 | 1
  y: 0 | 0.5 | 1
}
const alignments: Record<AlignType, Alignment> = {
  center: { short: 'c', x: 0.5, y: 0.5 },
  top: { short: 't', x: 0.5, y: 0 },
  top_left: { short: 'tl', x: 0, y: 0 },
  top_right: { short: 'tr', x: 1, y: 0 },
  bottom: { short: 'b', x: 0.5, y: 1 },
  bottom_left: { short: 'bl', x: 0, y: 1 },
  bottom_right: { short: 'br', x: 1, y: 1 },
  left: { short: 'l', x: 0, y: 0.5 },
  right: { short: 'r', x: 1, y: 0.5 },
}
export const alignmentOf = (name: string | undefined): Alignment | undefined => own(alignments, name)

export const isNumber = (value: unknown): value is number => typeof value === 'number' && !Number.isNaN(value)

/** The factor by which the source must grow to fill the box, or to just fit into it. */
export const scaleFactor = (source: Size, box: Size, kind: 'fit' | 'fill'): number =>
  Math[kind === 'fill' ? 'max' : 'min'](box.width / source.width, box.height / source.height)

export const scaled = ({ width, height }: Size, factor: number): Size => ({
  width: width * factor,
  height: height * factor,
})

/** The size in whole pixels. It is at least one, also for unknown sizes: the service has no pictures without height. */
export const rounded = ({ width, height }: Size): Size => ({ width: atLeastOne(width), height: atLeastOne(height) })
const atLeastOne = (pixels: number): number => Math.max(1, Math.round(pixels) || 1)

/** The distance of a part from the left and the top of the whole, for an alignment. It is rounded to whole pixels. */
export function offsetOf(whole: Size, part: Size, { x, y }: Pick<Alignment, 'x' | 'y'>): { x: number; y: number } {
  // Adding 0 turns -0 into 0.
  return { x: Math.round((whole.width - part.width) * x) + 0, y: Math.round((whole.height - part.height) * y) + 0 }
}

/** The part of the source, as large as the box, that the alignment selects. */
export function alignedWindow(source: Size, box: Size, alignment: string | undefined): Rect {
  const size = { width: Math.min(source.width, box.width), height: Math.min(source.height, box.height) }
  return { ...offsetOf(source, size, alignmentOf(alignment) ?? alignments.center), ...size }
}

/** The size of what its owner's crop leaves of a picture. Some crops are only a shape, or mirror the picture. */
export const shownSize = ({ width, height, crop }: Partial<Size> & { crop?: Partial<Size> }): Partial<Size> => ({
  width: crop?.width ?? width,
  height: crop?.height ?? height,
})

/** The part of a crop that is inside the picture. `undefined` if that is the whole picture, or nothing of it. */
export function visibleCrop(picture: Size, crop: Rect): Rect | undefined {
  const [x, y] = [Math.max(0, crop.x), Math.max(0, crop.y)]
  const width = Math.min(picture.width, crop.x + crop.width) - x
  const height = Math.min(picture.height, crop.y + crop.height) - y
  const isPart = width > 0 && height > 0 && (width !== picture.width || height !== picture.height)
  return isPart ? { x, y, width, height } : undefined
}

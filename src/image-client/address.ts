// The address of a picture: cut, scaled and encoded as the page shows it.
import { alignedWindow, alignmentOf, fittings, rounded, scaled, scaleFactor, visibleCrop } from './fitting'
import type { FittingType, ImageOptions, ImageSource, ImageTarget, Rect, Size } from './types'

/**
 * Works out in two steps how a picture is asked for. First transformOf turns the fitting, the
 * source and the target into a chain of parts: the source's own crop if it has one, then the part
 * for the fitting. Then addressOf writes the chain into an address and adds the encoding to the
 * last part. An empty chain means that the picture can't be transformed, and its id is the
 * address.
 */
const API_VERSION = 'v1'
/** The largest picture that is asked for, in pixels. */
const MAX_AREA = 25_000_000
const MAX_PIXEL_RATIO = 2
const NATIVE_SUPER_FACTORS = [1.5, 2, 4]
const MAX_SUPER_FACTOR = 4
const DEFAULT_MASK = { radius: 0.66, amount: 1, threshold: 0.01 }

/** The larger the picture, the better its encoding, and the less it may be blown up. */
const qualities = [
  { above: 1_960_000, quality: 90, maxUpscale: 1 },
  { above: 360_000, quality: 85, maxUpscale: 1 },
  { above: 160_000, quality: 80, maxUpscale: 1.2 },
  { above: -1, quality: 80, maxUpscale: 1.4 },
]
/**
 * The first row that fits wins, so the rows must stay in falling order. 1000 by 500 is 500,000
 * pixels and gets quality 85. The last row, above -1, catches even an area of zero.
 */
const qualityOf = ({ width, height }: Size) => qualities.find(({ above }) => width * height > above)!

const filterRanges = { contrast: [-100, 100], brightness: [-100, 100], saturation: [-100, 100], hue: [-180, 180], blur: [0, 100] } as const
const filterNames = { contrast: 'con', brightness: 'br', saturation: 'sat', hue: 'hue', blur: 'blur' } as const

/**
 * The size is what arrives and decides the default quality. The factor and forceMask decide
 * whether the picture is sharpened when no mask is asked for.
 */
interface Part extends Size {
  text: string
  factor: number
  forceMask: boolean
}

export interface Transform {
  /** The source, after its own crop. */
  source: Size
  /**
   * In the order in which they apply: each part works on the result of the one before.
   */
  parts: Part[]
}

export const fileExtension = (id: string): string => /\.([^.]+)$/.exec(id)?.[1]?.toLowerCase() ?? ''
export const isExternalUrl = (id: string): boolean => /^(http|data|\/\/)/.test(id)
export const isTypeSupported = (id: string): boolean => ['png', 'jpeg', 'jpg', 'jpe', 'quv_ico_mp', 'quv_mp'].includes(fileExtension(id))
export const isTransformable = (id: string): boolean => isTypeSupported(id) && !isExternalUrl(id)

const isJpeg = (id: string): boolean => ['jpg', 'jpeg', 'jpe'].includes(fileExtension(id))
const isPng = (id: string): boolean => fileExtension(id) === 'png'

export function transformOf(fitting: FittingType, source: ImageSource, target: ImageTarget, options: ImageOptions = {}): Transform {
  // An unknown side of the source is taken from the target.
  const stored = { width: source.width || target.width, height: source.height || target.height }
  if (!isTransformable(source.id)) return { source: stored, parts: [] }
  // The crop needs the real size of the source, so it is skipped when a side is unknown.
  const crop = source.crop && source.width && source.height ? visibleCrop(stored, source.crop) : undefined
  const size = crop ?? stored
  const part = partOf(fitting, size, source, target, options)
  return { source: size, parts: crop ? [cropPart(crop), part] : [part] }
}

/** Pictures of other kinds, and those from elsewhere, are shown as they are. */
export function addressOf(source: ImageSource, { parts }: Transform, options: ImageOptions = {}): string {
  const { id, name } = source
  if (!parts.length) return id
  const isWebp = !options.isSEOBot && (isJpeg(id) || isPng(id))
  // The encoding starts with a comma and continues the last part's text, so it must follow it
  // without a slash.
  const chain = parts.map(part => part.text).join('/') + encoding(id, parts.at(-1)!, options, isWebp)
  return `${id}/${API_VERSION}/${chain}/${fileName(id, name)}.${isWebp ? 'webp' : fileExtension(id)}`
}

function partOf(fitting: FittingType, size: Size, { focalPoint }: ImageSource, target: ImageTarget, options: ImageOptions): Part {
  const box = rounded(target)
  const align = `al_${alignmentOf(target.alignment).short}`
  const plain = (name: string, forceMask: boolean, more = ''): Part => ({ ...box, text: `${name}/w_${box.width},h_${box.height}${more}`, factor: 1, forceMask })
  switch (fittings[fitting].part) {
    case 'window':
      return cropPart(alignedWindow(size, target, target.alignment))
    case 'legacyCrop':
      return plain('crop', false, `,${align}`)
    case 'legacyFit':
      return plain('fit', true)
    case 'legacyFill':
      return plain('fill', true, `,${align}`)
    case 'fill':
      // A focal point wins over the alignment, but only in this case.
      return scaledPart(size, target, 'fill', options, focalText(focalPoint) ?? align)
    case 'fit':
      return scaledPart(size, target, 'fit', options, 'al_c')
    case 'stretch':
      // The page stretches it: what arrives has the source's own proportions and covers the box.
      return scaledPart(size, { ...target, ...scaled(size, scaleFactor(size, target, 'fill')) }, 'fit', options, 'al_c')
  }
}

const cropPart = ({ x, y, width, height }: Rect): Part => {
  const size = rounded({ width, height })
  return { ...size, text: `crop/x_${Math.round(x)},y_${Math.round(y)},w_${size.width},h_${size.height}`, factor: 1, forceMask: false }
}

function scaledPart(source: Size, target: ImageTarget, kind: 'fit' | 'fill', { isSEOBot, upscaleMethod }: ImageOptions, align: string): Part {
  // A missing or zero pixel ratio counts as 1, and search bots get 1 whatever the screen.
  const ratio = isSEOBot ? 1 : Math.min(MAX_PIXEL_RATIO, target.pixelAspectRatio || 1)
  const sizeFor = (box: Size): Size => (kind === 'fill' ? box : scaled(source, scaleFactor(source, box, 'fit')))
  const wanted = sizeFor(scaled(target, ratio))
  const area = wanted.width * wanted.height
  // The area grows with the square of the side, hence the root: 10000 by 5000 is twice the
  // maximum, so both sides shrink by 0.707 to about 7071 by 3536.
  const size = area > MAX_AREA ? scaled(wanted, Math.sqrt(MAX_AREA / area)) : wanted
  const factor = scaleFactor(source, size, kind)
  const isSuper = upscaleMethod?.toLowerCase() === 'super'
  const limit = isSuper ? MAX_SUPER_FACTOR : qualityOf(source).maxUpscale
  // Beyond the limit less is asked for, in the same proportions. A source of 300 by 200 may grow
  // by 1.4; to fill 600 by 400 it would need 2, so the box shrinks by 0.7 to 420 by 280.
  const shown = factor <= limit ? size : kind === 'fill' ? scaled(size, limit / factor) : scaled(source, limit)
  // Rounded only here, so that the factor is compared with the limit before any rounding.
  const final = rounded(shown)
  const used = Math.min(factor, limit)
  // The lg mark is written only for an enlarged picture. With the super method the mask is forced
  // unless the factor is 1.5, 2 or 4, or above 4; so 3 forces it, and so does 1.
  return {
    ...final,
    text: `fill/w_${final.width},h_${final.height},${align}${used > 1 ? `,lg_${isSuper ? 2 : 1}` : ''}`,
    factor: used,
    forceMask: isSuper && !NATIVE_SUPER_FACTORS.includes(factor) && factor <= MAX_SUPER_FACTOR,
  }
}

/**
 * Needs both coordinates, else the caller falls back to the alignment. Percentages are clamped and
 * become shares: 25 and 120 give fp_0.25_1.00.
 */
function focalText(point: ImageSource['focalPoint']): string | undefined {
  const [x, y] = [point?.x, point?.y]
  if (!isNumber(x) || !isNumber(y)) return undefined
  const share = (percent: number): string => (Math.min(100, Math.max(0, percent)) / 100).toFixed(2)
  return `fp_${share(x)}_${share(y)}`
}
const isNumber = (value: unknown): value is number => typeof value === 'number' && !Number.isNaN(value)

function encoding(id: string, last: Part, options: ImageOptions, isWebp: boolean): string {
  const { progressive, watermark, filters = {} } = options
  const quality = qualityText(id, last, options.quality, isWebp)
  const mask = maskOf(options.unsharpMask, last)
  // A filter that is zero or out of its range is left out, not clamped. The order in the address
  // is that of filterRanges, not that of the options.
  const kept = (Object.keys(filterRanges) as (keyof typeof filterRanges)[]).flatMap(name => {
    const [value, [least, most]] = [filters[name], filterRanges[name]]
    return isNumber(value) && value !== 0 && value >= least && value <= most ? [`,${filterNames[name]}_${value}`] : []
  })
  return [
    quality && `,q_${quality}`,
    mask && `,usm_${mask.radius.toFixed(2)}_${mask.amount.toFixed(2)}_${mask.threshold.toFixed(2)}`,
    progressive === false && ',bl',
    watermark && `,wm_${encodeURIComponent(watermark)}`,
    ...kept,
  ]
    .filter(Boolean)
    .join('')
}

/**
 * Zero means that no quality is written: for a PNG that stays a PNG, and for types other than JPEG
 * and PNG. A wish outside 5 to 90 is ignored in favour of the default for the size. A PNG sent as
 * WebP gets 5 more, so 80 becomes 85.
 */
function qualityText(id: string, size: Size, asked: number | undefined, isWebp: boolean): number {
  if (!isJpeg(id) && !(isPng(id) && isWebp)) return 0
  const base = asked && asked >= 5 && asked <= 90 ? asked : qualityOf(size).quality
  return Math.trunc(base + (isPng(id) ? 5 : 0))
}

function maskOf(asked: ImageOptions['unsharpMask'], { factor, forceMask }: Part): typeof DEFAULT_MASK | undefined {
  if (asked) {
    const { radius, amount, threshold } = asked
    // All zeros switch sharpening off, even for a picture that is scaled down. Other values out of
    // range count as no wish, and the rule below decides.
    if (radius === 0 && amount === 0 && threshold === 0) return undefined
    if (radius >= 0.1 && radius <= 500 && amount >= 0 && amount <= 10 && threshold >= 0 && threshold <= 255) return asked
  }
  return factor < 1 || forceMask ? DEFAULT_MASK : undefined
}

/** Readable for people who save the picture, and without signs that mean something in an address. */
function fileName(id: string, name: string | undefined): string {
  // Without a name, the id serves from after its first slash, without its extension.
  if (!name) return (id.includes('/') ? id.slice(id.indexOf('/') + 1) : id).replace(/\.[^.]*$/, '')
  const bare = name.replace(/\.(jpg|jpeg|jpe|png|gif|webp)$/, '')
  // Encoding comes first, so the pattern looks for escapes. It leaves dots and stars alone, so
  // they are matched as they are: 'my.cat/1.jpg' becomes 'my_cat_1', and the only dot left is the
  // one before the extension that addressOf adds.
  return encodeURIComponent(bare).replace(/%(2F|5C|3F|3C|3E|7C|E2%80%9C|3A|22)|[.*]/g, '_')
}

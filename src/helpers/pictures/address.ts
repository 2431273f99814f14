// Builds the address at which the media service delivers a picture: with the steps of the transformation, the quality,
// and a file name for visitors who save it.
import { encoded } from '../addresses/address'
import { isWebpShown } from './environment'
import { isNumber } from './fitting'
import { type Part, qualityOf, type Transform } from './transform'
import type { ImageOptions, ImageSource, Size } from './types'

const API_VERSION = 'v1'
const DEFAULT_MASK = { radius: 0.66, amount: 1, threshold: 0.01 }

/**
 * The keys are the names in the options, "short" is the name in the address, and both limits are
 * themselves allowed. The order of this table, not that of the caller's object, decides the order
 * in the address.
 */
const filters = {
  contrast: { short: 'con', least: -100, most: 100 },
  brightness: { short: 'br', least: -100, most: 100 },
  saturation: { short: 'sat', least: -100, most: 100 },
  hue: { short: 'hue', least: -180, most: 180 },
  blur: { short: 'blur', least: 0, most: 100 },
}

/** The address of a picture. Pictures that the service can't change keep their own address. */
export function addressOf({ id, name }: ImageSource, { parts, extension }: Transform, options: ImageOptions): string {
  const last = parts.at(-1)
  if (!last) return id
  const type = extension === 'png' ? 'png' : extension.startsWith('jp') ? 'jpg' : undefined
  const isWebp = type !== undefined && !options.isSEOBot && isWebpShown(type)
  // A PNG that stays a PNG gets 0, which the encoding leaves out. Delivered as WebP, it gets five
  // more than a photo: 80 becomes 85.
  const quality = type === 'jpg' || isWebp ? qualityFor(last, options.quality) + (type === 'png' ? 5 : 0) : 0
  const chain = parts.map(part => part.text).join('/') + encoding(quality, last, options)
  return `${id}/${API_VERSION}/${chain}/${fileName(id, name)}.${isWebp ? 'webp' : extension}`
}

/**
 * Asked values from 5 to 90 count, without their decimals: 87.6 becomes 87. For 95 or no value,
 * the size of the last step decides.
 */
const qualityFor = (size: Size, asked: number | undefined): number =>
  asked !== undefined && asked >= 5 && asked <= 90 ? Math.trunc(asked) : qualityOf(size).quality

function encoding(quality: number, last: Part, options: ImageOptions): string {
  const { unsharpMask, progressive, watermark, filters: asked } = options
  const mask = maskFor(unsharpMask, last)
  // Values out of range are dropped, not clamped: contrast 20 gives ",con_20", but hue 181 gives
  // nothing.
  const kept = Object.entries(filters).map(([filter, { short, least, most }]) => {
    const value = asked?.[filter as keyof typeof filters]
    return isNumber(value) && value !== 0 && value >= least && value <= most && `,${short}_${value}`
  })
  return [
    quality && `,q_${quality}`,
    mask && `,usm_${[mask.radius, mask.amount, mask.threshold].map(value => value.toFixed(2)).join('_')}`,
    progressive === false && ',bl',
    watermark && `,wm_${encoded(watermark)}`,
    ...kept,
  ]
    .filter(Boolean)
    .join('')
}

/** The values for sharpening. Pictures that are scaled down get soft, so they are sharpened by default. */
function maskFor(asked: ImageOptions['unsharpMask'], { factor, isSharpened }: Part): typeof DEFAULT_MASK | undefined {
  const { radius, amount, threshold } = asked ?? {}
  if (isNumber(radius) && isNumber(amount) && isNumber(threshold)) {
    // Three zeros turn sharpening off. This must come before the check of the ranges, where a
    // radius of 0 is invalid and would lead to the default.
    if (radius === 0 && amount === 0 && threshold === 0) return undefined
    const isValid = radius >= 0.1 && radius <= 500 && amount >= 0 && amount <= 10 && threshold >= 0 && threshold <= 255
    if (isValid) return { radius, amount, threshold }
  }
  return factor < 1 || isSharpened ? DEFAULT_MASK : undefined
}

function fileName(id: string, name: string | undefined): string {
  // Without a slash, indexOf gives -1 and the slice starts at 0, so "m.jpg" becomes "m".
  if (!name) return id.slice(id.indexOf('/') + 1).replace(/\.[^.]*$/, '')
  const bare = name.replace(/\.(jpg|jpeg|jpe|png|gif|webp)$/, '')
  // The patterns are percent codes, so the name must be encoded first. An ending in capitals was
  // not removed above: ".JPG" becomes "_JPG" here.
  return encoded(bare).replace(/%(2F|5C|3F|3C|3E|7C|E2%80%9C|3A|22)|[.*]/g, '_')
}

// Works out which part of a picture to request from the media service, and in which size.
import { alignedWindow, alignmentOf, fittings, isNumber, rounded, scaled, scaleFactor, visibleCrop } from './fitting'
import type { FittingType, ImageOptions, ImageSource, ImageTarget, Rect, Size } from './types'

/** The largest picture that the service makes, in pixels. */
const MAX_AREA = 25_000_000
const MAX_PIXEL_RATIO = 2
const NATIVE_SUPER_FACTORS = [1.5, 2, 4]
const MAX_SUPER_FACTOR = 4

/**
 * The quality and the largest upscaling by area, in pixels. Large pictures get a better quality, and are enlarged
 * less.
 */
const qualities = [
  { above: 1_960_000, quality: 90, maxUpscale: 1 },
  { above: 360_000, quality: 85, maxUpscale: 1 },
  { above: 160_000, quality: 80, maxUpscale: 1.2 },
]
export const qualityOf = ({ width, height }: Size): { quality: number; maxUpscale: number } =>
  qualities.find(({ above }) => width * height > above) ?? { quality: 80, maxUpscale: 1.4 }

/** One step of the transformation from the stored picture to the delivered one. */
export interface Part extends Size {
  text: string
  /** The factor by which the picture is enlarged. */
  factor: number
  isSharpened: boolean
}
export interface Transform {
  /** The source after its own crop. */
  source: Size
  extension: string
  /** Empty if the service can't change the picture. */
  parts: Part[]
}

const changeable = ['png', 'jpeg', 'jpg', 'jpe', 'quv_ico_mp', 'quv_mp']
const extensionOf = (id: string): string => /\.([^.]+)$/.exec(id)?.[1]?.toLowerCase() ?? ''
export const isExternalImage = (id: string): boolean => /^(https?:|data:|\/\/)/i.test(id)

export function transformOf(
  fitting: FittingType,
  source: ImageSource,
  target: ImageTarget,
  options: ImageOptions,
): Transform {
  const extension = extensionOf(source.id)
  const stored = { width: source.width || target.width, height: source.height || target.height }
  if (!changeable.includes(extension) || isExternalImage(source.id)) return { source: stored, extension, parts: [] }

  const crop = source.crop && source.width && source.height ? visibleCrop(stored, source.crop) : undefined
  const size = crop ?? stored
  const part = partOf(fitting, { ...size, focalPoint: source.focalPoint }, target, options)
  return { source: size, extension, parts: crop ? [cropPart(crop), part] : [part] }
}

type Source = Size & Pick<ImageSource, 'focalPoint'>

function partOf(fitting: FittingType, source: Source, target: ImageTarget, options: ImageOptions): Part {
  const align = `,al_${alignmentOf(target.alignment)?.short ?? 'c'}`
  switch (fittings[fitting].part) {
    case 'window':
      return cropPart(alignedWindow(source, target, target.alignment))
    case 'legacyCrop':
      return plainPart('crop', target, align, false)
    case 'legacyFit':
      return plainPart('fit', target, '', true)
    case 'legacyFill':
      return plainPart('fill', target, align, true)
    case 'fill':
      return scaledPart(source, target, options, { kind: 'fill', place: focalText(source.focalPoint) ?? align })
    case 'fit':
      return scaledPart(source, target, options, whole)
    case 'stretch':
      // The page does the stretching. We request the source's own proportions, large enough to cover the box.
      return scaledPart(source, { ...target, ...scaled(source, scaleFactor(source, target, 'fill')) }, options, whole)
  }
}

function plainPart(name: string, box: Size, more: string, isSharpened: boolean): Part {
  const { width, height } = rounded(box)
  return { width, height, text: `${name}/w_${width},h_${height}${more}`, factor: 1, isSharpened }
}

function cropPart({ x, y, ...size }: Rect): Part {
  const { width, height } = rounded(size)
  const text = `crop/x_${Math.round(x)},y_${Math.round(y)},w_${width},h_${height}`
  return { width, height, text, factor: 1, isSharpened: false }
}

interface Scaling {
  kind: 'fit' | 'fill'
  place: string
}
const whole: Scaling = { kind: 'fit', place: ',al_c' }

function scaledPart(source: Size, target: ImageTarget, options: ImageOptions, { kind, place }: Scaling): Part {
  const { isSEOBot, upscaleMethod } = options
  const ratio = isSEOBot ? 1 : Math.min(MAX_PIXEL_RATIO, target.pixelAspectRatio || 1)
  const box = scaled(target, ratio)
  const wanted = kind === 'fill' ? box : scaled(source, scaleFactor(source, box, 'fit'))
  const size = scaled(wanted, Math.min(1, Math.sqrt(MAX_AREA / (wanted.width * wanted.height))))
  const factor = scaleFactor(source, size, kind)

  const isSuper = String(upscaleMethod).toLowerCase() === 'super'
  const limit = isSuper ? MAX_SUPER_FACTOR : qualityOf(source).maxUpscale
  const { width, height } = rounded(scaled(size, Math.min(1, limit / factor)))
  const used = Math.min(factor, limit)
  return {
    width,
    height,
    text: `fill/w_${width},h_${height}${place}${used > 1 ? `,lg_${isSuper ? 2 : 1}` : ''}`,
    factor: used,
    isSharpened: isSuper && factor <= MAX_SUPER_FACTOR && !NATIVE_SUPER_FACTORS.includes(factor),
  }
}

function focalText(point: Source['focalPoint']): string | undefined {
  const { x, y } = point ?? {}
  const share = (percent: number): string => (Math.min(100, Math.max(0, percent)) / 100).toFixed(2)
  return isNumber(x) && isNumber(y) ? `,fp_${share(x)}_${share(y)}` : undefined
}

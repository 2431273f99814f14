// Computes the whole address of a picture and its place in a box of the page, for components, layouters and page
// elements.
import { joinURL } from '../addresses/address'
import { fittings, rounded, scaled } from './fitting'
import { getData } from './imageClient'
import type { AlignType, FittingType, HtmlTag, ImageData, ImageOptions, Size, StoredImage } from './types'

/** A picture and its box, in pixels of the page. */
export interface ImageRequest {
  imageData: StoredImage
  containerWidth: number
  containerHeight: number
  /** How the picture fills its box. It wins over `displayMode`. Without both, the picture covers the box. */
  fittingType?: FittingType | undefined
  displayMode?: FittingType | undefined
  alignType?: AlignType | undefined
  filters?: ImageOptions['filters']
  /** Replaces the picture's own quality settings. */
  quality?: ImageOptions | undefined
}
export interface ImageSurroundings {
  /** Returns the whole address of a file of the media service. */
  getMediaFullStaticUrl: (path: string) => string
  devicePixelRatio: number
  /** The query of the page's address. "devicePixelRatio=3" in it replaces that of the screen. */
  query?: Readonly<Record<string, string>> | undefined
}

export function getImageComputedProperties(
  request: ImageRequest,
  surroundings: ImageSurroundings,
  tag: HtmlTag,
): ImageData {
  const { imageData, containerWidth: width, containerHeight: height, alignType = 'center', filters } = request
  const { uri, upscaleMethod, quality = {}, devicePixelRatio, ...facts } = imageData
  if (!width || !height || !uri) return { uri: '', css: {}, attr: {} }

  const pixelAspectRatio = askedRatio(surroundings.query) || devicePixelRatio || surroundings.devicePixelRatio || 1
  const target = { width, height, htmlTag: tag, pixelAspectRatio, alignment: alignType }
  const options = {
    ...(upscaleMethod && { upscaleMethod }),
    ...(filters && { filters }),
    ...(request.quality ?? quality),
  }
  const data = getData(request.fittingType ?? request.displayMode ?? 'fill', { ...facts, id: uri }, target, options)
  return { ...data, uri: data.uri && surroundings.getMediaFullStaticUrl(data.uri) }
}

const askedRatio = (query: Readonly<Record<string, string>> = {}): number =>
  Number(Object.entries(query).find(([name]) => name.toLowerCase().includes('devicepixelratio'))?.[1]) || 0

/** The whole address of a media file. Icons of sites and of the platform are stored in other folders. */
export function getMediaFullStaticUrl(mediaRootUrl: string, staticMediaUrl: string, path: string): string {
  if (!path || /^(https?:|data:|blob:|\/\/)/i.test(path)) return path
  if (path.startsWith('micons/')) return joinURL(mediaRootUrl, path)
  return joinURL(/\.ico$/i.test(path) ? staticMediaUrl.replace('media', 'ficons') : staticMediaUrl, path)
}

/** The size that a picture takes in a box. If it keeps its proportions, `exactHeight` is the height before rounding. */
export function getContainerSize(
  box: Size,
  picture: Partial<Size>,
  mode: FittingType,
): Size & { exactHeight?: number } {
  const { width, height } = picture
  if (!width || !height || !Object.hasOwn(fittings, mode) || fittings[mode].objectFit !== 'contain') return box
  const [acrossFactor, downFactor] = [box.width / width, box.height / height]
  const factor =
    mode === 'fitWidth' ? acrossFactor : mode === 'fitHeight' ? downFactor : Math.min(acrossFactor, downFactor)
  const exact = scaled({ width, height }, factor)
  return { ...rounded(exact), exactHeight: exact.height }
}

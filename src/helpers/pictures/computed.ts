// What components, layouters and page elements ask: the whole address and the place of a picture in a box of the page.
import { joinURL } from '../addresses/address'
import { fittings, rounded, scaled } from './fitting'
import { getData } from './imageClient'
import type { AlignType, FittingType, HtmlTag, ImageData, ImageOptions, Size, StoredImage } from './types'

/** A picture and its box, in pixels of the page. */
export interface ImageRequest {
  imageData: StoredImage
  containerWidth: number
  containerHeight: number
  /** Wins over `displayMode`. Without both the picture covers its box. */
  fittingType?: FittingType | undefined
  displayMode?: FittingType | undefined
  alignType?: AlignType | undefined
  filters?: ImageOptions['filters']
  /** Replaces the picture's own. */
  quality?: ImageOptions | undefined
}
export interface ImageSurroundings {
  /** From a file of the media service to its whole address. */
  getMediaFullStaticUrl: (path: string) => string
  devicePixelRatio: number
  /** Of the page's address: "devicePixelRatio=3" there wins over the screen's. */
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

/** Icons of sites and of the platform have places of their own. */
export function getMediaFullStaticUrl(mediaRootUrl: string, staticMediaUrl: string, path: string): string {
  if (!path || /^(https?:|data:|blob:|\/\/)/i.test(path)) return path
  if (path.startsWith('micons/')) return joinURL(mediaRootUrl, path)
  return joinURL(/\.ico$/i.test(path) ? staticMediaUrl.replace('media', 'ficons') : staticMediaUrl, path)
}

/** The box that a picture takes inside a given one. Where it keeps its proportions, the unrounded height comes along. */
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

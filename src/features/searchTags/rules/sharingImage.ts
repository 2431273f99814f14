// Gives the picture for social services a size that they accept.
import { withoutProtocol } from '../../../helpers/addresses/address'
import type { SeoTag } from './tags'
import { valueOf, withValue } from './values'

const LARGEST = { width: 2500, height: 1330 }
const MOST_PIXELS = 5100 * 5100

interface Size {
  width: unknown
  height: unknown
}

/** Scales large pictures down, and keeps their proportions. */
function scaleOgImageSize(size: Size): { width: string; height: string } {
  const [width, height] = [size.width, size.height].map(side => Number.parseInt(String(side), 10)) as [number, number]
  const isLarge = width > LARGEST.width || height > LARGEST.height
  const shown = isLarge ? [LARGEST.width, Math.floor((height / width) * LARGEST.width)] : [width, height]
  return { width: String(shown[0]), height: String(shown[1]) }
}

const isAbsolute = (image: string): boolean => /^(?:http|\/\/)/.test(image)

/**
 * The picture's file in the media store. `undefined` for pictures from elsewhere and for addresses that already contain
 * a crop.
 */
function fileOf(image: string, mediaUrl: string): string | undefined {
  if (!isAbsolute(image)) return image
  const place = `${withoutProtocol(mediaUrl).replace(/^\/\//, '')}/`
  const at = image.indexOf(place)
  const file = at < 0 ? '' : image.slice(at + place.length)
  return file && !file.includes('/') ? file : undefined
}

const cropOf = (file: string, { width, height }: Size, mode: string, mediaUrl: string): string =>
  `${mediaUrl}/${file}/v1/${mode}/w_${width},h_${height},al_c/${file}`

/** `mediaUrl` is the address of the site's media. */
export function fitOgImageTags(tags: readonly SeoTag[], mediaUrl: string): readonly SeoTag[] {
  const image = valueOf(tags, 'OG_IMAGE')
  if (!image) return tags
  const fitted = withFittedImage(tags, image, mediaUrl)
  const content = valueOf(fitted, 'OG_IMAGE')
  // A second tag names the same picture and must get the same address.
  const isCopy = ({ props }: SeoTag): boolean =>
    (props?.['property'] ?? props?.['name']) === 'twitter:image' && props!['content'] === image
  return fitted.map(tag => (isCopy(tag) ? { ...tag, props: { ...tag.props, content } } : tag))
}

function withFittedImage(tags: readonly SeoTag[], image: string, mediaUrl: string): readonly SeoTag[] {
  const file = fileOf(image, mediaUrl)
  if (!file) return withValue(tags, 'OG_IMAGE', image)
  const [width, height] = [valueOf(tags, 'OG_IMAGE_WIDTH'), valueOf(tags, 'OG_IMAGE_HEIGHT')]
  if (width && height) {
    const given = { width, height }
    const isTooLarge = Number(width) * Number(height) > MOST_PIXELS
    return isTooLarge
      ? filled(tags, file, given, mediaUrl)
      : withValue(tags, 'OG_IMAGE', cropOf(file, given, 'fill', mediaUrl))
  }
  const size = tags.findLast(({ props }) => props?.['property'] === 'og:image')?.meta
  if (size?.width && size.height) return filled(tags, file, { width: size.width, height: size.height }, mediaUrl)
  return withValue(tags, 'OG_IMAGE', cropOf(file, LARGEST, 'fit', mediaUrl))
}

function filled(tags: readonly SeoTag[], file: string, given: Size, mediaUrl: string): readonly SeoTag[] {
  const size = scaleOgImageSize(given)
  const withImage = withValue(tags, 'OG_IMAGE', cropOf(file, size, 'fill', mediaUrl))
  return withValue(withValue(withImage, 'OG_IMAGE_WIDTH', size.width), 'OG_IMAGE_HEIGHT', size.height)
}

interface Preview extends Size {
  mode?: 'fit' | 'fill'
}
/** The address of a preview, or an empty text without a picture. */
export function buildOgImagePreview(image: string, { mode = 'fit', ...size }: Preview, mediaUrl: string): string {
  const file = fileOf(image, mediaUrl)
  return file ? cropOf(file, size, mode, mediaUrl) : ''
}

export function buildOgImageFullUrl(image: string | null | undefined, mediaUrl: string): string | undefined {
  if (!image) return undefined
  const file = fileOf(image, mediaUrl)
  return file ? `${mediaUrl}/${file}` : image
}

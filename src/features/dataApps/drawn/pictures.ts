// The pictures of posts, in the size in which they are shown. They know their proportions from the start, so nothing
// moves when they arrive.
import type { VNode } from 'preact'
import { element } from '../../../componentsCore/element'
import { getData, isExternalImage } from '../../../helpers/pictures'
import type { Picture } from '../markup'

export interface PictureTools {
  /** The address of a file of the site's media. */
  mediaAddress(path: string): string
}
interface Shown {
  /** In pixels of the page, where the part is widest. */
  width: number
  /** The width by the height. By default the picture's own. */
  ratio?: number
  alt?: string
}

/** Older posts name a file of the site's media by its whole address. */
const fileOf = (src: string): string =>
  /^(?:https?:)?\/\/[^/]+\/media\/([^/?#]+)$|^\/media\/([^/?#]+)$/.exec(src)?.slice(1).find(Boolean) ?? src

export function pictureElement(
  { src = '', width: own = 3, height: ownHeight = 2, title = '' }: Picture,
  { width, ratio = own / ownHeight, alt = title }: Shown,
  { mediaAddress }: PictureTools,
): VNode | null {
  if (!src) return null
  const id = fileOf(src)
  const height = Math.round(width / ratio)
  const addressFor = (density: number): string => {
    if (isExternalImage(id)) return id
    const box = { width, height, htmlTag: 'img', pixelAspectRatio: density } as const
    return mediaAddress(getData('fill', { id, width: own, height: ownHeight }, box).uri)
  }
  const [src1, src2] = [addressFor(1), addressFor(2)]
  return element('img', {
    src: src1,
    ...(src2 !== src1 && { srcset: `${src1} 1x, ${src2} 2x` }),
    width,
    height,
    alt,
    loading: 'lazy',
    decoding: 'async',
  })
}

// The pictures of posts, in the size in which they are shown. They know their proportions from the start, so nothing
// moves when they arrive.
import type { VNode } from 'preact'
import { hideWhileMissing } from '../../../componentsCore/decoration'
import { element } from '../../../componentsCore/element'
import { getData, isExternalImage } from '../../../helpers/pictures'
import type { Picture } from '../markup'

interface PictureTools {
  /** Whether the page may load pictures of outside services. */
  mayLoadOutside: boolean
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
export const fileOf = (src: string): string =>
  /^(?:https?:)?\/\/[^/]+\/media\/([^/?#]+)$|^\/media\/([^/?#]+)$/.exec(src)?.slice(1).find(Boolean) ?? src

export function pictureElement(
  { src = '', width: own = 0, height: ownHeight = 0, title = '', isOfFilm }: Picture,
  { width, ratio = own && ownHeight && own / ownHeight, alt = title }: Shown,
  { mediaAddress, mayLoadOutside }: PictureTools,
): VNode | null {
  if (!src || (isOfFilm && !mayLoadOutside)) return null
  const id = isOfFilm ? src : fileOf(src)
  const height = ratio ? Math.round(width / ratio) : undefined
  // Nobody cuts the pictures of other services for us, nor those whose size isn't known.
  const isWhole = isOfFilm || !own || !ownHeight
  const addressFor = (density: number): string => {
    if (isOfFilm || isExternalImage(id)) return id
    if (isWhole || !height) return mediaAddress(id)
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
    ...(!alt && { ref: hideWhileMissing }),
    ...(isWhole && height && { style: `aspect-ratio:${width} / ${height};object-fit:cover` }),
    loading: 'lazy',
    decoding: 'async',
  })
}

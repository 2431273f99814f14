// The data of a background, and the props for its picture. The picture's element requests it in the size that it
// covers.
import type { ShownImage, TiledImageInfo } from '../../fesk-custom-elements'
import type { Size } from '../../helpers/pictures'
import type { FilterEffect } from '../media/filters'

/** CSS transform functions by name, and an opacity. */
export type LayerTransform = Readonly<Record<string, string | number>>

interface Media extends ShownImage {
  type: string
  alt?: string
  /** The picture that is shown until a video plays. */
  posterImageRef?: Media
}
export interface Background {
  id?: string
  color?: string
  colorOpacity?: number
  colorOverlay?: string
  colorOverlayOpacity?: number
  imageOverlay?: Omit<Media, 'type'> & { uri: string }
  /** The type of media that gets the overlay, or "all". Default are videos. */
  showOverlayForMediaType?: string
  overlayBlending?: { blendMode?: string; opacity?: number }
  filterEffect?: FilterEffect
  alignType?: TiledImageInfo['alignType']
  fittingType?: TiledImageInfo['fittingType']
  scrollType?: 'scroll' | 'fixed' | 'parallax'
  mediaRef?: Media
  underlay?: LayerTransform
  media?: LayerTransform
  overlay?: LayerTransform
}

export const covers = { position: 'absolute', top: 0, width: '100%', height: '100%' }

type Fitting = Pick<Background, 'fittingType' | 'alignType'>

/** The picture of a background, or the one that is shown until its video plays. */
export function pictureIn(media: Media | null | undefined): Media | undefined {
  const picture = media?.posterImageRef ?? media
  return picture?.type === 'Image' && picture.uri ? picture : undefined
}

/** The props of a picture as a CSS background. `longest` limits both sides, for pictures with their own size. */
export function pictureProps(media: Media | null | undefined, { fittingType, alignType }: Fitting, longest?: number) {
  const picture = pictureIn(media)
  if (!picture) return undefined
  const { uri, width = 0, height = 0, opacity } = picture
  const size = longest && width && height ? sizeWithin(longest, { width, height }) : undefined
  const imageData = { uri, width, height, displayMode: fittingType, ...(size && { devicePixelRatio: 1 }) }
  // Most of them are as large as the window, and lie behind its content. So a lower quality is enough.
  const quality = { ...picture.quality, quality: 85 }
  const info: TiledImageInfo = { imageData, alignType, fittingType, quality, size }
  return {
    parentConst: 'quv-bg-image',
    'data-tiled-image-info': JSON.stringify(info),
    'data-type': 'bgimage',
    style: { ...covers, display: 'block', opacity },
  }
}

function sizeWithin(longest: number, picture: Size): Size {
  const width = Math.min(longest, picture.width)
  return { width, height: Math.min(longest, Math.round((width * picture.height) / picture.width)) }
}

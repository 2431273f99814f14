// What lies behind pages, popups and strips. The element of its picture asks for it at the size that it covers.
import type { TiledImageInfo } from '../../fesk-custom-elements'

export interface Background {
  id?: string
  color?: string
  colorOverlay?: string
  colorOverlayOpacity?: number
  imageOverlay?: { uri: string }
  alignType?: TiledImageInfo['alignType']
  fittingType?: TiledImageInfo['fittingType']
  scrollType?: 'scroll' | 'fixed' | 'parallax'
  mediaRef?: { type: string; uri?: string; width?: number; height?: number; opacity?: number }
}

export const covers = { position: 'absolute', top: 0, width: '100%', height: '100%' }

export function pictureProps(picture: Background['mediaRef'], { fittingType, alignType }: Pick<Background, 'fittingType' | 'alignType'>): Record<string, unknown> | undefined {
  if (picture?.type !== 'Image' || !picture.uri) return undefined
  const { uri, width = 0, height = 0, opacity } = picture
  const info: TiledImageInfo = { imageData: { uri, width, height, displayMode: fittingType }, alignType, fittingType }
  return {
    parentConst: 'quv-bg-image', 'data-tiled-image-info': JSON.stringify(info), 'data-type': 'bgimage',
    style: { ...covers, display: 'block', opacity },
  }
}

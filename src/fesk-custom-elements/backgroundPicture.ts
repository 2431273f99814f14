// Works out which picture a `quv-bg-image` shows in its present size.

import { getImageComputedProperties, type ImageData, type ImageSurroundings } from '../helpers/pictures'
import { parseJson } from '../helpers/records'
import type { TiledImageInfo } from './contract'

interface Background extends Pick<ImageData, 'css'> {
  /** The picture's name at the media service. */
  uri: string | undefined
  /** Where the picture is in just the right size. Empty while the element has none. */
  address: string
}

export function backgroundIn(element: HTMLElement, surroundings: ImageSurroundings): Background | undefined {
  const info = parseJson(element.dataset['tiledImageInfo']) as TiledImageInfo | undefined
  if (!info?.imageData) return undefined
  const { displayMode: fittingType, uri } = info.imageData
  // A fixed layer is as wide as the window until it has been laid out. Its container has the final width.
  const layer = element.closest<HTMLElement>('quv-bg-media')
  const containerId = element.dataset['hasBgScrollEffect'] ? info.containerId : layer?.dataset['containerId']
  const { offsetWidth } = (containerId && document.getElementById(containerId)) || element
  const { width, height } = info.size ?? { width: offsetWidth, height: element.offsetHeight }
  const request = { ...info, fittingType, containerWidth: width, containerHeight: height }
  const { uri: address, css } = getImageComputedProperties(request, surroundings, 'bg')
  return { uri, address, css }
}

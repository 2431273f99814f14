// Lays out a picture whose element has a fixed size. On responsive sites, `responsiveImage.ts` does it instead.
import { stylesOf } from '../helpers/look/css'
import { getImageComputedProperties, type ImageRequest, shownSize } from '../helpers/pictures'
import type { ImageInfo } from './contract'
import { containerOf } from './element'
import { isDrawn, type Picture, type PictureLayout } from './picture'
import type { ReportDefinition, Services } from './services'
import { setAttributes, setStyle } from './styling'

/** Styles that the picture may still have from an earlier display mode. */
const unplaced = { position: undefined, inset: undefined, objectFit: undefined, objectPosition: undefined }

/** A bright line would stand beside a picture that is a quarter of a pixel too small for its place. */
const exactly = (exact: number, rounded: number): number => (exact > rounded && exact < rounded + 1 ? exact : rounded)

export function layOutFixed(
  element: HTMLElement,
  picture: Picture,
  info: ImageInfo,
  services: Services,
): PictureLayout {
  const { imageData } = info
  const { opacity, displayMode } = imageData
  const isZoomed = element.dataset['imageZoomed'] === 'true'
  const frame = element.dataset['hasBgScrollEffect'] === 'true' ? containerOf(element, info.containerId) : element
  const { width = 0, height = 0 } = isZoomed
    ? shownSize(imageData)
    : { width: frame.offsetWidth, height: element.offsetHeight }
  const [across, down] = [getComputedStyle(frame).width, getComputedStyle(element).height].map(Number.parseFloat)
  const scaled = {
    width: exactly(across!, width),
    height: exactly(down!, height),
    // Until the picture for a new size comes, and where the media service can't cut it.
    objectPosition: info.alignType?.replace('_', ' '),
  }
  const request = { ...info, displayMode, containerWidth: width, containerHeight: height }

  const drawing = isDrawn(picture) ? picture.ownerSVGElement : null

  return {
    patch() {
      setStyle(element, {
        ...stylesOf(element.dataset['style'] ?? ''),
        ...(typeof opacity === 'number' && { opacity }),
      })
      const { uri, css, attr } = getImageComputedProperties(request, services.surroundings, drawing ? 'svg' : 'img')
      // Without a size there is no address, as the element is hidden. We keep the old picture until it is visible
      // again.
      if (!uri) return
      const img = css.img ?? {}
      const isScaled = img['objectFit'] !== undefined && img['objectFit'] !== 'none'
      if (!drawing) setStyle(picture, { ...unplaced, ...img, ...(isScaled && scaled) })
      else if (isZoomed) setAttributes(drawing, attr.container)
      element.dataset['src'] = uri
      element.dataset['hasSsrSrc'] = ''
    },
    onAsked: () => reportUpscaling(element.dataset['src']!, request, services),
  }
}

const IMAGE_UPSCALING: ReportDefinition = {
  eventId: 348,
  adapter: 'ugc-viewer',
  params: {
    ow: 'originalWidth',
    oh: 'originalHeight',
    tw: 'targetWidth',
    th: 'targetHeight',
    dpr: 'devicePixelRatio',
    um: 'upscaleMethod',
    url: 'url',
  },
}

function reportUpscaling(url: string, request: ImageRequest, services: Services): void {
  const { imageData, containerWidth, containerHeight } = request
  const method = /,lg_(\d)/.exec(url)?.[1]
  if (!method || !services.isViewerMode) return
  services.biService.reportBI(IMAGE_UPSCALING, {
    originalWidth: imageData.width,
    originalHeight: imageData.height,
    targetWidth: Math.round(containerWidth),
    targetHeight: Math.round(containerHeight),
    devicePixelRatio: Math.floor(services.surroundings.devicePixelRatio * 100),
    upscaleMethod: method === '1' ? 'classic' : 'super',
    url,
  })
}

import { getImageComputedProperties, type ImageRequest } from '.'

/** The address of the same picture for another frame or screen. It names the media service as the known one does. */
export function resizedAddress(known: string, request: ImageRequest, devicePixelRatio = 1): string {
  const service = known.slice(0, known.indexOf(request.imageData.uri!))
  const getMediaFullStaticUrl = (path: string) => service + path
  return getImageComputedProperties(request, { getMediaFullStaticUrl, devicePixelRatio }, 'img').uri
}

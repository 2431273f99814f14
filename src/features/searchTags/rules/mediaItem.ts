// Turns picture names of site code into addresses that social services can open.
import { joinURL } from '../../../helpers/addresses/address'
import { parseMediaItemUri } from '../../../helpers/addresses/mediaItems'
import { getData } from '../../../helpers/pictures'

export const isMediaItem = (address: unknown): address is string =>
  typeof address === 'string' && /^(?:quv:)?image:/.test(address)

/** Returns null if the text names no picture. `mediaUrl` is the address of the site's media. */
export function transformQuvImageToPublicURL(item: string, mediaUrl: string): string | null {
  const picture = parseMediaItemUri(item)
  if ('error' in picture || picture.type !== 'image') return null
  const size = { width: picture.width!, height: picture.height! }
  // The services need a common format, and a size that doesn't depend on this screen.
  const { uri } = getData('fill', { id: picture.mediaId, ...size, name: picture.title || undefined }, size, {
    isSEOBot: true,
  })
  return uri ? joinURL(mediaUrl, uri) : null
}

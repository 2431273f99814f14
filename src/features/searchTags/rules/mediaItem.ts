// Turns picture names of site code into addresses that social services can open.
import { joinURL } from '../../../helpers/addresses/address'
import { getData } from '../../../helpers/pictures'

const forms = [
  /^quv:image:\/\/v1\/(?<id>[^/]+)\/(?<title>[^/]+)#originWidth=(?<width>\d+)&originHeight=(?<height>\d+)(?:&watermark=[^/]+)?$/,
  /^image:\/\/v1\/(?<id>[^/]+)\/(?<width>\d+)_(?<height>\d+)\/(?<title>[^/]*)$/,
]
export const isMediaItem = (address: unknown): address is string =>
  typeof address === 'string' && /^(?:quv:)?image:/.test(address)

/** Returns null if the text names no picture. `mediaUrl` is the address of the site's media. */
export function transformQuvImageToPublicURL(item: string, mediaUrl: string): string | null {
  const found = forms.map(form => form.exec(item)?.groups).find(Boolean)
  if (!found) return null
  const size = { width: Number(found['width']), height: Number(found['height']) }
  const title = found['title']!
  const name = title.startsWith('_.') ? undefined : decodedTitle(title)
  // The services need a common format, and a size that doesn't depend on this screen.
  const { uri } = getData('fill', { id: found['id']!, ...size, name }, size, { isSEOBot: true })
  return uri ? joinURL(mediaUrl, uri) : null
}

function decodedTitle(title: string): string {
  try {
    return decodeURI(title)
  } catch {
    return title
  }
}

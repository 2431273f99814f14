// Pictures of the media store, as site code names them, and the addresses where social services find them.
import { joinURL } from '../../../helpers/addresses/address'
import { getData } from '../../../helpers/pictures'

const forms = [
  /^quv:image:\/\/v1\/(?<id>[^/]+)\/(?<title>[^/]+)#originWidth=(?<width>\d+)&originHeight=(?<height>\d+)(?:&watermark=[^/]+)?$/,
  /^image:\/\/v1\/(?<id>[^/]+)\/(?<width>\d+)_(?<height>\d+)\/(?<title>[^/]*)$/,
]
export const isMediaItem = (address: unknown): address is string =>
  typeof address === 'string' && /^(?:quv:)?image:/.test(address)

/** Nothing for what names no picture. `mediaUrl` is where the site's media are served. */
export function transformQuvImageToPublicURL(item: string, mediaUrl: string): string | null {
  const found = forms.map(form => form.exec(item)?.groups).find(Boolean)
  if (!found) return null
  const size = { width: Number(found['width']), height: Number(found['height']) }
  const title = found['title']!
  const name = title.startsWith('_.') ? undefined : decodedTitle(title)
  // Their robots want the plain kind, and know nothing of this screen.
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

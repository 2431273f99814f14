// Files in messages: what kind they are, where they can be seen, and how a visitor's file gets there.
import { address, encoded, encodedPath, setUrlParams, toQueryString, toUrl } from '../../helpers/addresses/address'
import { isRecord } from '../../helpers/records'
import type { UploadToken } from './chatServer'
import type { Http } from './http'

const mediaProviders = { QUV_MEDIA: 'QuvMedia', QUV_MEDIA_PUBLIC: 'QuvMediaPublic' } as const

/** The families of office files. Their full types have endings for each version. */
const families =
  /vnd\.(?:ms-powerpoint|ms-excel|ms-word|openxmlformats-officedocument\.(?:presentationml|spreadsheetml|wordprocessingml))/
/**
 * The keys for office files are families without an ending, since `getAttachmentType` cuts a type
 * down to its family before it looks here. A key with the full ending would never be found.
 */
const attachmentTypes: Readonly<Record<string, string>> = {
  'text/csv': 'csv',
  'image/svg+xml': 'svg',
  'image/vnd.microsoft.icon': 'ico',
  'image/x-icon': 'ico',
  'application/msword': 'doc',
  'application/vnd.ms-word': 'doc',
  'application/vnd.openxmlformats-officedocument.wordprocessingml': 'doc',
  'application/excel': 'xls',
  'application/vnd.ms-excel': 'xls',
  'application/vnd.openxmlformats-officedocument.spreadsheetml': 'xls',
  'application/pdf': 'pdf',
  'application/vnd.ms-powerpoint': 'ppt',
  'application/vnd.openxmlformats-officedocument.presentationml': 'ppt',
}

export function getAttachmentType(mimeType = ''): string {
  const [type = '', subtype = ''] = mimeType.split('/')
  // For example, `vnd.openxmlformats-officedocument.spreadsheetml.sheet` is cut to end in
  // `spreadsheetml`, which gives "xls". A subtype outside the families stays whole, and a missing
  // type becomes "/", which ends as "unknown".
  const known = `${type}/${families.exec(subtype)?.[0] ?? subtype}`
  // The table comes before the general answer for pictures, or SVG files and icons would count as
  // "image".
  if (Object.hasOwn(attachmentTypes, known)) return attachmentTypes[known]!
  return type === 'image' ? 'image' : 'unknown'
}

/** The address with which the file is saved rather than shown. */
export function getAttachmentDownloadUrl(url: string, filename: string): string {
  const name = 'response-content-disposition'
  // Names in a query differ by case. If the address has `Response-Content-Disposition`, that
  // spelling is used again, so that its value is replaced and no second parameter joins it.
  const known = Object.keys(Object.fromEntries(toUrl(url)?.searchParams ?? [])).find(key => key.toLowerCase() === name)
  return setUrlParams(url, { [known ?? name]: `attachment;filename="${filename}"` })
}

export interface FileHosts {
  /** Both end with "/". */
  publicFiles: string
  privateFiles: string
}
interface Attachment {
  url: string
  filename?: string
  mediaProvider?: string | undefined
  width?: number | undefined
  height?: number | undefined
}

/** Where a file can be seen. Private files are asked for, with the visitor's right to see them. */
export async function getAttachmentUrl(
  { url, filename = '', mediaProvider, width, height }: Attachment,
  { publicFiles, privateFiles }: FileHosts,
  http: Http,
  instance: string,
): Promise<Readonly<Record<string, string>>> {
  const isRelative = !/^https?:\/\//i.test(url)
  if (mediaProvider === mediaProviders.QUV_MEDIA && isRelative) {
    // The address comes from a message. None may lead to another service, which would get the visitor's rights.
    const path = address('/_api/crm-inbox-server/attachment', url.split('/').filter(Boolean))
    // The size is sent only if both sides are known and not zero.
    const query = height && width ? { height, width } : {}
    const found = await http('GET', path, { query, headers: { 'X-Quv-Inbox-Instance': instance } })
    // The answer maps names to places, and each place gets the private host in front: `{ url:
    // 'x.png' }` becomes `{ url: privateFiles + 'x.png' }`. An answer that is no record gives an
    // empty result, so callers may find no `url` in it.
    const entries = Object.entries(isRecord(found) ? found : {})
    return Object.fromEntries(entries.map(([name, place]) => [name, privateFiles + String(place)]))
  }
  // A file at the public host is known by its address too, when the message names no provider.
  const isPublic = mediaProvider === mediaProviders.QUV_MEDIA_PUBLIC || toUrl(url)?.host === toUrl(publicFiles)?.host
  if (isPublic)
    return { url: `${isRelative ? publicFiles + encodedPath(url.split('/')).join('/') : url}?dn=${encoded(filename)}` }
  // Files from elsewhere are not requested here, so the instance isn't sent to their hosts.
  return { url: getAttachmentDownloadUrl(url, filename) }
}

interface UploadedFile {
  name: string
  mediaFileId: string
  url: string
  contentType: string
  fileSize: number
  mediaProvider: string
  width?: number
  height?: number
}

/**
 * Works in two steps that can't be swapped: the first request, with the token, tells where to send
 * the file and brings a second token, which goes into the form of the second request. If either
 * request is refused, the failure of `http` reaches the caller.
 */
export async function uploadFileToMedia(
  file: File,
  { token, url, folderId }: UploadToken,
  { publicFiles }: FileHosts,
  http: Http,
): Promise<UploadedFile> {
  const mediaType = file.type.startsWith('image') ? 'picture' : 'document'
  const query = folderId ? `?${toQueryString({ file_name: file.name, media_type: mediaType })}` : ''
  const place = (await http('GET', url + query, { headers: { Authorization: `APP ${token}` } })) as {
    upload_url: string
    upload_token: string
  }
  const form = new FormData()
  // Without a folder, or with an empty id, this is falsy, and the loop below sends `media_type` in
  // its place.
  const folder = folderId && { directory: folderId, siteMediaToken: place.upload_token }
  form.append('upload_token', place.upload_token)
  form.append('file', file)
  for (const [name, value] of Object.entries(folder || { media_type: mediaType })) form.append(name, value)
  form.append('ns', 'tolvik')
  // The size lengthens the time limit in `createHttp`; without it a large file on a slow line
  // would be cut off after 30 seconds. The answer is a list, of which the first entry counts.
  const [stored] = (await http('POST', place.upload_url, { body: form, size: file.size })) as Readonly<
    Record<string, unknown>
  >[]
  if (!stored) throw new Error(`${place.upload_url} hasn't stored the file.`)
  return {
    name: String(stored['original_file_name']),
    mediaFileId: String(stored['file_name']),
    url: publicFiles + String(stored['file_url']),
    contentType: String(stored['mime_type']),
    fileSize: Number(stored['file_size']),
    mediaProvider: mediaProviders.QUV_MEDIA_PUBLIC,
    ...(mediaType === 'picture' && { width: Number(stored['width']), height: Number(stored['height']) }),
  }
}

/** A size in readable form: "1.50 KB". */
export function getFileSize(bytes: number): string {
  // Small sizes are set apart because the logarithm of 0 is minus infinity. The limit of 8 is the
  // last place in the list of units. For 1536 bytes the quotient is about 1.06, so the exponent is
  // 1 and 1536 / 1024 gives "1.50".
  const exponent = bytes < 1024 ? 0 : Math.min(8, Math.floor(Math.log(bytes) / Math.log(1024)))
  // The space at the start stands for plain bytes and is trimmed away, which leaves "B" alone.
  const unit = ' KMGTPEZY'[exponent]!.trim()
  return `${(bytes / 1024 ** exponent).toFixed(exponent ? 2 : 0)} ${unit}B`
}

// The names that site code has for files in the site's media: "quv:image://v1/cup.jpg/My%20cup.jpg#originWidth=…".

export const types = { IMAGE: 'image', DOCUMENT: 'document', VIDEO: 'video', AUDIO: 'audio', VECTOR: 'vector' } as const
type MediaType = (typeof types)[keyof typeof types]

/**
 * Each key equals its value, so `Failure` can take its type from the keys.
 */
export const errors = {
  empty_media_id: 'empty_media_id',
  empty_poster_id: 'empty_poster_id',
  bad_media_id: 'bad_media_id',
  unknown_media_type: 'unknown_media_type',
  missing_width_height: 'missing_width_height',
  non_string_media_id: 'non_string_media_id',
} as const
/**
 * Failures are returned, not thrown. Callers tell them apart by the `error` field.
 */
export interface Failure {
  error: keyof typeof errors
}

export interface MediaItem {
  type: MediaType
  /**
   * Reading allows one slash in it for documents, and none for the other types.
   */
  mediaId: string
  title?: string
  /** For videos, the size of the poster. */
  width?: number
  height?: number
  /**
   * Required when a video is written, and ignored for other types.
   */
  posterId?: string
  /**
   * Written and read for images only.
   */
  watermark?: string
  duration?: number
}

// ---- Writing

/** Splits a name at its last ".", unless nothing follows. */
function partsOf(name: string): { base: string; extension: string } {
  // The first group is greedy, so "a.tar.gz" gives "a.tar" and "gz". "name." doesn't match and
  // stays whole, while ".jpg" has an empty base.
  const [, base = name, extension = ''] = /^(.*)\.([^.]+)$/s.exec(name) ?? []
  return { base, extension }
}
/** These signs would end the name. */
const encodedName = (name: string): string =>
  encodeURI(name.replace(/\p{Surrogate}/gu, '\uFFFD')).replace(/[/#]/g, encodeURIComponent)

/**
 * The title wins, and the media id fills the gaps: "Kiln" for "x.png" becomes "Kiln.png". Pictures
 * without a title get "_" as their base, which `readTitle` recognises by "_.". Videos don't take
 * over the extension of their id.
 */
function fileName({ type, mediaId, title = '' }: MediaItem): string {
  const [own, media] = [partsOf(title), partsOf(mediaId)]
  const isPicture = type === 'image' || type === 'video'
  const base = own.base || (isPicture ? '_' : media.base)
  const extension = own.extension || (type === 'video' ? '' : media.extension)
  return encodedName(extension ? `${base}.${extension}` : base)
}

/**
 * Numeric strings are accepted. Null needs its own check, because `Number(null)` is 0.
 */
const hasSize = ({ width, height }: MediaItem): boolean =>
  [width, height].every(size => size !== undefined && size !== null && !Number.isNaN(Number(size)))

export function createMediaItemUri(item: MediaItem): { item: string } | Failure {
  const { type, mediaId, width, height, posterId, watermark, duration } = item
  if (!Object.values(types).includes(type)) return { error: 'unknown_media_type' }
  if (!mediaId) return { error: 'empty_media_id' }
  if (type === 'video' && !posterId) return { error: 'empty_poster_id' }
  if ((type === 'video' || type === 'image') && !hasSize(item)) return { error: 'missing_width_height' }
  // The pattern for videos allows no slash in the id, so "video/v1" has to be written as "v1".
  const id = type === 'video' ? mediaId.replace('video/', '') : mediaId
  // The endings for all types are built, but only the one for `type` is used, so "undefined" in
  // the others does no harm.
  const facts: Record<MediaType, string> = {
    image: `#originWidth=${width}&originHeight=${height}${watermark ? `&watermark=${watermark}` : ''}`,
    video: `#posterUri=${posterId}&posterWidth=${width}&posterHeight=${height}`,
    audio: `#duration=${duration}`,
    document: '',
    vector: '',
  }
  return { item: `quv:${type}://v1/${id}/${fileName(item)}${facts[type]}` }
}

// ---- Reading

const olderImage = /^image:\/\/v1\/(?<mediaId>[^/]+)\/(?<width>\d+)_(?<height>\d+)\/(?<title>[^/]*)$/
/**
 * The group names become the fields of the item, so they must match `MediaItem`. The patterns have
 * no `g` flag and therefore keep no position between calls.
 */
const forms: Readonly<Record<MediaType, readonly RegExp[]>> = {
  vector: [/^quv:vector:\/\/v1\/(?<mediaId>[^/]+)\/(?<title>[^/]*)$/],
  image: [
    /^quv:image:\/\/v1\/(?<mediaId>[^/]+)\/(?<title>[^/]+)#originWidth=(?<width>\d+)&originHeight=(?<height>\d+)(?:&watermark=(?<watermark>[^/]+))?$/,
    olderImage,
  ],
  document: [/^quv:document:\/\/v1\/(?<mediaId>[^/]+(?:\/[^/]+)?)\/(?<title>[^/]+)$/],
  video: [
    /^quv:video:\/\/v1\/(?<mediaId>[^/]+)\/(?<title>[^/]+)\/?#posterUri=(?<posterId>[^/]+)&posterWidth=(?<width>\d+)&posterHeight=(?<height>\d+)$/,
  ],
  audio: [/^quv:audio:\/\/v1\/(?<mediaId>[^/]+)\/(?<title>[^/]+)#duration=(?<duration>\d+)$/],
}
/**
 * The patterns allow only digits in these groups, so parsing them can't give NaN.
 */
const numbers = ['width', 'height', 'duration']

/** "_." stands for a missing title. */
function readTitle(title: string): string {
  if (title.startsWith('_.')) return ''
  try {
    // `decodeURI` leaves "%23" and "%2F" as they are, so both are split off by hand. Splitting
    // before decoding keeps "%252F" apart: it ends as the text "%2F", not as a slash.
    const read = (part: string): string => part.split(/%23/).map(decodeURI).join('#')
    return title.split(/%2F/i).map(read).join('/')
  } catch {
    // A broken escape makes `decodeURI` throw, and then the title is kept undecoded.
    return title
  }
}

export function parseMediaItemUri(text: unknown = ''): MediaItem | Failure {
  if (typeof text !== 'string') return { error: 'non_string_media_id' }
  // The older image form has no "quv:" in front, so it is recognised by its own start.
  const named = /^quv:(\w+):/.exec(text)?.[1] ?? (text.startsWith('image:') ? 'image' : undefined)
  const type = Object.values(types).find(known => known === named)
  if (!type) return { error: 'unknown_media_type' }
  const found = forms[type].map(form => form.exec(text)?.groups).find(Boolean)
  if (!found) return { error: 'bad_media_id' }
  const fields = Object.entries(found).flatMap(([name, value]): [string, string | number][] => {
    // An image without a watermark leaves that group undefined. Dropping it keeps the key out of
    // the item.
    if (value === undefined) return []
    return [[name, name === 'title' ? readTitle(value) : numbers.includes(name) ? Number.parseInt(value, 10) : value]]
  })
  return { type, ...Object.fromEntries(fields) } as MediaItem
}

/**
 * Tests the form only, without decoding the title. Unknown types give false.
 */
export const isValidMediaItemUri = (text: string | undefined = '', type: string): boolean =>
  Object.hasOwn(forms, type) && forms[type as MediaType].some(form => form.test(text))

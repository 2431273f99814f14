// Thumbnails for videos in a blog's posts. Posts contain none for Vimeo videos, so we request them from that service.
import { address } from '../../helpers/addresses/address'
import { getMediaUrl } from '../../helpers/look/fonts'
import { isRecord } from '../../helpers/records'
import { type Read, value } from '../../model-runtime'
import { serviceTopology, type ViewerSite } from '../../view-model/input/inputModel'
import { askForMissing } from '../../view-model/missing'
import { compData } from '../../view-model/structure/component'
import { metadata, partsHere } from './appParts'
import {
  contentOf,
  getDataByPath,
  type ItemPath,
  locationOf,
  type PackageData,
  packageOf,
  pathsIn,
} from './packageData'

/**
 * Serves both to recognise the blog's parts and as the key under which its changed content is
 * written back.
 */
const BLOG = 'blog'

interface Film {
  videoType?: string
  videoId?: string
  imageSrc?: string
}
interface Post {
  _type?: string
  /** Only in video posts. */
  video?: Film
  /** Only in media posts. */
  mediaText?: { videoList?: readonly Film[] }
}
/**
 * An empty `imageSrc` counts as missing, like an absent one. Once `setPicture` has filled it in,
 * the film no longer matches, and that takes its id off the list of missing pictures.
 */
const lacksPicture = ({ videoType, videoId, imageSrc }: Film): boolean =>
  videoType === 'VIMEO' && Boolean(videoId) && !imageSrc

/**
 * A video post without its video falls through to the last line and yields an empty list.
 */
function filmsOf({ _type, video, mediaText }: Post): readonly Film[] {
  if (_type === 'VideoPost' && video) return [video]
  return _type === 'MediaPost' ? (mediaText?.videoList ?? []) : []
}
/**
 * Call this only for a post in which `filmsOf` finds a film. A video post needs its `video` here,
 * and a post of another type would gain an empty `mediaText`.
 */
function withFilms(post: Post, change: (film: Film) => Film): Post {
  if (post._type === 'VideoPost') return { ...post, video: change(post.video!) }
  return { ...post, mediaText: { ...post.mediaText, videoList: filmsOf(post).map(change) } }
}

const postPaths = value($ =>
  $(partsHere)
    .filter(id => packageOf($, compData(id, $)) === BLOG)
    .flatMap(id => pathsIn(locationOf($, id))),
)
/**
 * A path that leads nowhere yields an empty post, in which `filmsOf` finds nothing.
 */
const postAt = (blog: PackageData, path: ItemPath): Post => (getDataByPath(blog, path) ?? {}) as Post
/**
 * Stays empty until both the blog's content and the metadata are there. The set makes one request
 * of a video that several posts show.
 */
const missingPictures = value($ => {
  const blog = contentOf($, BLOG)
  if (!blog || !$(metadata)) return []
  const films = $(postPaths).flatMap(path => filmsOf(postAt(blog, path)))
  return [...new Set(films.filter(lacksPicture).map(film => film.videoId!))]
})

/** If the site has one place for all video players, that place answers for this service too. */
const pictureAddress = (videoId: string, $: Read): string => {
  const { videoPlayersUrl } = $(serviceTopology)
  return address(videoPlayersUrl ? `${videoPlayersUrl}/vimeo.com` : 'https://vimeo.com', [
    'api',
    'v2',
    'video',
    `${videoId}.json`,
  ])
}
/**
 * The service answers with a list of one film. `[{ thumbnail_large: 'a.jpg' }]` gives 'a.jpg',
 * while an empty list, another shape or an empty string gives undefined.
 */
const pictureIn = (answer: unknown): string | undefined => {
  const [film] = Array.isArray(answer) ? (answer as unknown[]) : []
  const picture = isRecord(film) && film['thumbnail_large']
  return typeof picture === 'string' && picture ? picture : undefined
}

/** The page waits for thumbnails like for all data of its parts. Videos without one get a picture that says so. */
export const thumbnailRequests = askForMissing(missingPictures, requestPicture)
function requestPicture(site: ViewerSite, videoId: string): void {
  const from = pictureAddress(videoId, site.$read)
  const arrived = (answer: unknown): void => {
    const picture = pictureIn(answer)
    const { scriptsDomainUrl } = site.$read(serviceTopology)
    // The picture and the state of its request change in one batch, so that they are seen
    // together.
    site.$runInBatch(() => {
      setPicture(site, videoId, picture ?? getMediaUrl(scriptsDomainUrl, 'video/not-found.png'))
      site.setVideoThumbnailRequestMetadata(from, picture ? 'loaded' : 'error')
    })
  }
  // Set before the call, so that 'loading' can't overwrite the result. A failed request goes
  // through `arrived` as well and ends with the substitute picture.
  site.setVideoThumbnailRequestMetadata(from, 'loading')
  site.$call('fetch', from, undefined, 'json', arrived, () => arrived(undefined))
}

function setPicture(site: ViewerSite, videoId: string, imageSrc: string): void {
  // Returns the same object where nothing changes. The search for paths below relies on that
  // identity.
  const change = (film: Film): Film => (film.videoId === videoId && lacksPicture(film) ? { ...film, imageSrc } : film)
  const all = site.$model.QuvappsCoreAspect.quvapps
  const blog = contentOf(site.$read, BLOG)!
  const paths = site.$read(postPaths).filter(path => filmsOf(postAt(blog, path)).some(film => change(film) !== film))
  const paint = (post: Post): Post => withFilms(post, change)
  // Each step builds on the result of the one before. If two parts show the same post, its path
  // comes twice, but the second pass finds the picture already set.
  const items = paths.reduce<unknown>((before, path) => changedAt(before, path, paint), blog.items)
  site.setQuvapps({ ...all, [BLOG]: { ...blog, items } })
}
/** Copies the items and changes the one at this path. */
function changedAt(items: unknown, [key, ...rest]: ItemPath, change: (post: Post) => Post): unknown {
  if (key === undefined) return change(items as Post)
  const before = items as Readonly<Record<string, unknown>>
  // Copies only the levels along the path: for `['Post', 'a']` the items and `items.Post` are new,
  // while `items.Post.b` is shared with the old content.
  return { ...before, [key]: changedAt(before[key], rest, change) }
}

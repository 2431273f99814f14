// Pictures for the films in a blog's posts. Posts contain none for Vimeo's films, so we ask that service for them.
import { mapValues } from 'es-toolkit'
import { address } from '../../../helpers/addresses/address'
import { isRecord } from '../../../helpers/records'
import { type Read, value } from '../../../model-runtime'
import { effect, kept, serviceTopology, type ViewerSite } from '../../../view-model/input/inputModel'
import { mayLoadOutside } from '../../../view-model/site/consent'
import type { Film } from '../markup'
import { contentOf, getDataByPath, type ItemPath, type PackageData, pathsIn, withItem } from '../packageData'
import { mayAsk } from '../visits'
import { notFoundPicture } from './filmPictures'
import { BLOG, packageOfPart, partsHere } from './parts'
import type { Post } from './posts'

const lacksPicture = ({ videoType, videoId, imageSrc }: Film): boolean =>
  videoType === 'VIMEO' && Boolean(videoId) && !imageSrc

function filmsOf({ _type, video, mediaText, coverImageData }: Partial<Post>): readonly Film[] {
  if (_type === 'VideoPost' && video) return [video]
  if (_type !== 'MediaPost') return []
  return [...(coverImageData?.video ? [coverImageData.video] : []), ...(mediaText?.videoList ?? [])]
}
function withFilms(post: Post, change: (film: Film) => Film): Post {
  if (post._type === 'VideoPost') return { ...post, video: change(post.video!) }
  const { videoList = [], refMap = {} } = post.mediaText ?? {}
  const cover = post.coverImageData
  return {
    ...post,
    ...(cover?.video && { coverImageData: { ...cover, video: change(cover.video) } }),
    mediaText: {
      ...post.mediaText,
      videoList: videoList.map(change),
      refMap: mapValues(refMap, item => change(item as Film)),
    },
  }
}

const postPaths = value($ =>
  Object.values($(partsHere))
    .filter(part => packageOfPart(part) === BLOG)
    .flatMap(({ item }) => pathsIn(contentOf($, BLOG)?.[item.id])),
)
const postAt = (blog: PackageData, path: ItemPath): Post => (getDataByPath(blog, path) ?? {}) as Post
const missingPictures = value($ => {
  const blog = contentOf($, BLOG)
  if (!blog || !$(mayAsk) || !$(mayLoadOutside)) return []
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
const pictureIn = (answer: unknown): string | undefined => {
  const [film] = Array.isArray(answer) ? (answer as unknown[]) : []
  const picture = isRecord(film) && film['thumbnail_large']
  return typeof picture === 'string' && picture ? picture : undefined
}

/** The pictures by film. Those that are still on their way are undefined. */
const pictures = kept(() => new Map<string, string | undefined>())

export const thumbnailRequests = effect(findPictures, $ => {
  const ids = $(missingPictures)
  return ids.length > 0 && [ids, $(pictures)]
})
function findPictures(this: ViewerSite, ids: string[], known: Map<string, string | undefined>): void {
  for (const id of ids) {
    const picture = known.get(id)
    // A post that the service sends again comes without the picture that we had found for it.
    if (picture) setPicture(this, id, picture)
    if (known.has(id)) continue
    known.set(id, undefined)
    requestPicture(this, id, known)
  }
}

/** Films without a picture get one that says so. */
function requestPicture(site: ViewerSite, videoId: string, known: Map<string, string | undefined>): void {
  const from = pictureAddress(videoId, site.$read)
  const arrived = (answer: unknown): void => {
    const picture = pictureIn(answer)
    const shown = picture ?? site.$read(notFoundPicture)
    known.set(videoId, shown)
    site.$runInBatch(() => {
      setPicture(site, videoId, shown)
      site.setVideoThumbnailRequestMetadata(from, picture ? 'loaded' : 'error')
    })
  }
  site.setVideoThumbnailRequestMetadata(from, 'loading')
  site.$call('fetch', from, undefined, 'json', arrived, () => arrived(undefined))
}

function setPicture(site: ViewerSite, videoId: string, imageSrc: string): void {
  const change = (film: Film): Film => (film.videoId === videoId && lacksPicture(film) ? { ...film, imageSrc } : film)
  const blog = contentOf(site.$read, BLOG)!
  const paths = site.$read(postPaths).filter(path => filmsOf(postAt(blog, path)).some(film => change(film) !== film))
  const paint = (before: PackageData, path: ItemPath): PackageData =>
    withItem(before, path, withFilms(postAt(before, path), change))
  site.setQuvappsPackage(BLOG, paths.reduce(paint, blog))
}

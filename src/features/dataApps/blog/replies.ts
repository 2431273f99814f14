// Puts the answers of the data service into the store. Each function gets the payload of an answer and the data of the
// package, and returns the data as it is then. An answer in another form is an error.
import { isRecord, own } from '../../../helpers/records'
import { cleaned, type Film } from '../markup'
import { extraKey, type PackageData, withItem } from '../packageData'
import { getBlogCategoriesFromPackageData, withCategories } from './categories'
import type { DefaultPosts } from './defaultPosts'
import {
  addAuthorFieldWhenMissing,
  convertMediaPost,
  fixMediaPostDataRefs,
  getPostWithConvertedMobileTitle,
  getPostWithoutCertainExcerptStyling,
  type Post,
  readPost,
  translateDefaultPosts,
} from './posts'

export type Payload = Readonly<Record<string, unknown>>
export interface Item {
  _iid: string
  _type?: string
}

/** What the change of a package depends on, besides the answer. */
export interface Surroundings {
  /** The code of the language in which untouched default posts are shown. */
  language: string
  defaultPosts: DefaultPosts
  /** The picture for films without one. */
  notFoundUrl: string
  youTubePicture(videoId: string): string
}

export class WrongAnswer extends Error {}
export function payloadOf(reply: unknown): Payload {
  const payload = isRecord(reply) ? reply['payload'] : undefined
  if (isRecord(payload)) return payload
  throw new WrongAnswer('The data service answered without a payload. Look at its answer in the network log.')
}
const isItem = (value: unknown): value is Item => isRecord(value) && typeof value['_iid'] === 'string'
/** The service leaves out an empty list. */
export const itemsIn = ({ items = [] }: Payload): Item[] => {
  if (Array.isArray(items)) return items.filter(isItem)
  throw new WrongAnswer('The data service answered without items.')
}

const keptApart = ['items', 'item', 'referencedItems', 'unreferencedItems']
/** The fields of an answer other than its items, such as the number of all posts. */
const extrasOf = (payload: Payload): Payload =>
  Object.fromEntries(Object.entries(payload).filter(([name]) => !keptApart.includes(name)))

/** Stores the items that others refer to. Their keys are a collection, "/", and the item's id. */
function withReferenced(content: PackageData, { referencedItems }: Payload): PackageData {
  const entries = isRecord(referencedItems) ? Object.entries(referencedItems) : []
  return entries.reduce((before, [key, item]) => {
    const [collection = '', ...id] = key.split('/')
    return withItem(before, [collection, id.join('/')], cleaned(item))
  }, content)
}

/** The path of a post for lists, which show a simpler form of it. Its own page has it as it was written. */
const getMediaPostCollection = ({ _iid }: Item, collection: string): string[] => ['converted', collection, _iid]

/** Films need a picture until they play. Those of some services are asked for one by one. */
function withFilmPictures(post: Post, { notFoundUrl, youTubePicture }: Surroundings): Post {
  const pictured = (film: Film): Film => {
    if (film.videoType && film.videoType !== 'YOUTUBE') return film
    return { ...film, imageSrc: film.videoType && film.videoId ? youTubePicture(film.videoId) : notFoundUrl }
  }
  const { mediaText, coverImageData } = post
  const video = post.video ?? coverImageData?.video
  return {
    ...post,
    ...(video && { video: pictured(video) }),
    ...(coverImageData?.video && { coverImageData: { ...coverImageData, video: pictured(coverImageData.video) } }),
    ...(mediaText?.videoList && { mediaText: { ...mediaText, videoList: mediaText.videoList.map(pictured) } }),
  }
}

function readyPost(given: Item, before: Post | undefined, around: Surroundings): Post {
  const translated = translateDefaultPosts(readPost(given), around.language, around.defaultPosts)
  const named = fixMediaPostDataRefs(withFilmPictures(cleaned(translated), around))
  return getPostWithConvertedMobileTitle(addAuthorFieldWhenMissing({ ...before, ...named }))
}

function withPost(content: PackageData, collection: string, given: Item, around: Surroundings): PackageData {
  const before = own(own(content.items as Record<string, Record<string, Post>> | undefined, collection), given._iid)
  const post = withCategories(readyPost(given, before, around), getBlogCategoriesFromPackageData(content))
  const inLists = getPostWithoutCertainExcerptStyling(convertMediaPost(post))
  const stored = withItem(content, [collection, post._iid], post)
  return withItem(stored, getMediaPostCollection(post, collection), inLists)
}

export function transformPostsReply(
  content: PackageData,
  payload: Payload,
  { dataId, collection }: { dataId: string; collection: string },
  around: Surroundings,
): PackageData {
  const posts = itemsIn(payload)
  const stored = posts.reduce((before, post) => withPost(before, collection, post, around), content)
  return {
    ...withReferenced(stored, payload),
    [dataId]: posts.map(post => getMediaPostCollection(post, collection)),
    [extraKey(dataId)]: extrasOf(payload),
  }
}

/** Asked for posts, the service leaves these out. Asked for the one with an id, it doesn't. */
function isPublished(post: Item): boolean {
  const { deleted, draft, scheduled } = post as Item & Record<string, unknown>
  const isPlanned = isRecord(scheduled) && Date.parse(String(scheduled['iso'])) > Date.now()
  return !deleted && !draft && !isPlanned
}

/** What is stored in the place of a post that doesn't exist, or not any more. */
const NO_POST: readonly never[] = []
export function transformSinglePost(
  content: PackageData,
  payload: Payload,
  { dataId, collection }: { dataId: string; collection: string },
  around: Surroundings,
): PackageData {
  // For an unknown id, the item is null.
  const given = payload['item'] === undefined ? itemsIn(payload)[0] : payload['item']
  const rest = { [extraKey(dataId)]: extrasOf(payload) }
  if (!isItem(given) || !isPublished(given)) {
    const key = isItem(given) ? given._iid : '-1'
    return { ...withItem(content, [collection, key], NO_POST), [dataId]: [collection, key], ...rest }
  }
  const stored = withReferenced(withPost(content, collection, given, around), payload)
  return { ...stored, [dataId]: [collection, given._iid], ...rest }
}

/** A menu, a list or another single item. In the place of one that doesn't exist, there is nothing. */
export function transformItem(
  content: PackageData,
  payload: Payload,
  { dataId, collection }: { dataId: string; collection: string },
): PackageData {
  const { item } = payload
  if (item === null) return { ...content, [dataId]: [collection, '-1'] }
  if (!isItem(item)) throw new WrongAnswer('The data service answered without an item.')
  const ready = fixMediaPostDataRefs(cleaned(item as Post))
  const stored = withReferenced(withItem(content, [collection, item._iid], ready), payload)
  return { ...stored, [dataId]: [collection, item._iid], [extraKey(dataId)]: extrasOf(payload) }
}

// What each kind of part asks the data service for. The owner's choices are in the part's data item, and the page's
// address names the post, or which posts to list.
import { address, decoded, joinURL } from '../../../helpers/addresses/address'
import { blogAppPartNames as names } from '../../../helpers/blogParts'
import { own } from '../../../helpers/records'
import type { ApplicationEntry, DataItem, NavigationInfo } from '../../../page/records'
import type { PackageData } from '../packageData'
import type { AppPageParams } from '../pageParams'
import {
  type BlogCategories,
  getCategoryIds,
  inCategories,
  readCategories,
  resolveCategories,
  uncounted,
  withCounts,
} from './categories'
import { monthOptions, type TagOptions, tagCounts, tagNames, withCounted } from './counts'
import {
  itemsIn,
  type Payload,
  payloadOf,
  type Surroundings,
  transformItem,
  transformPostsReply,
  transformSinglePost,
  WrongAnswer,
} from './replies'
import { type DataRequest, listsAddress } from './request'

/** What the requests depend on, besides the part itself. */
export interface RequestContext {
  /** The address of the site, where the data service answers too. */
  base: string
  isMobileView: boolean
  isSlashFormat: boolean
  page: NavigationInfo | undefined
  /** What the page's address asks for. Null on pages that don't belong to an application. */
  appPageParams: AppPageParams | null
  around: Omit<Surroundings, 'defaultPosts'>
  /** The language of the visitor, in which related posts are shown. */
  visitorLanguage: string
  /** Undefined until they have arrived. */
  categories: BlogCategories | undefined
  /** Parts with pages of their own keep the number of the shown one. */
  pageNumberOf(dataId: string): number
}
export interface AppPart {
  item: DataItem
  application: ApplicationEntry
}

type Filter = Record<string, unknown>
/** The owner's choices, and what a kind of part asks for without them. */
interface Params extends TagOptions {
  collectionId?: string
  filter?: Filter
  sort?: unknown
  skip?: unknown
  limit?: unknown
  getTotalCount?: boolean
  fields?: readonly string[]
  itemId?: string
  field?: string
  project?: object
  type?: string
  /** A JSON text with a list of names. */
  categoryNames?: string
}
type Kind = (part: AppPart, params: Params, context: RequestContext) => DataRequest[]

// ---- Lists of posts

/** Posts that are planned for later or deleted are never shown. */
const published = { 'scheduled.iso': { $not: { $gt: '$now' } }, deleted: { $ne: true } }
const countable = { ...published, draft: false }

const wholeNumber = (value: unknown): number => Number.parseInt(String(value), 10)
function queryOf({ application }: AppPart, params: Params, defaults: Params): object {
  const { collectionId = 'Posts', getTotalCount } = params
  if (collectionId !== 'Posts') throw new Error(`A part lists "${collectionId}", but only "Posts" can be listed.`)
  return {
    autoDereferenceLevel: 3,
    collectionId,
    storeId: application.datastoreId,
    ...(getTotalCount !== undefined && { getTotalCount }),
    filter: { draft: false, ...params.filter, ...published },
    sort: params.sort ?? defaults.sort,
    skip: wholeNumber(params.skip ?? defaults.skip) || 0,
    limit: wholeNumber(params.limit ?? defaults.limit) || null,
    ...(defaults.fields && { fields: defaults.fields }),
  }
}

/** Whether a part shows categories, or the posts of some. It has to wait until the categories are known. */
export function waitsForCategories({ item }: AppPart, { appPageParams, categories }: RequestContext): boolean {
  const isNamed =
    ownersChoices(item)['categoryNames']?.value || (item['appPartName'] === names.FEED && appPageParams?.categoryNames)
  return !categories && (Boolean(isNamed) || item['appPartName'] === names.CATEGORIES)
}

/** Undefined until the categories are known. */
function filterByCategory({ categoryNames }: Params, { categories }: RequestContext): Filter | undefined {
  if (!categoryNames) return {}
  return categories && { categoryIds: inCategories(categories, JSON.parse(categoryNames)) }
}

function query(part: AppPart, params: Params, defaults: Params, context: RequestContext): DataRequest[] {
  const ofCategory = filterByCategory(params, context)
  if (!ofCategory) return []
  // The owner's own filter stands in place of the usual one, and a category narrows either.
  const filter = { ...(params.filter ?? defaults.filter), ...ofCategory }
  const place = { dataId: part.item.id, collection: 'Posts' }
  const transformFunc: DataRequest['transformFunc'] = (reply, content, defaultPosts) =>
    transformPostsReply(content, payloadOf(reply), place, { ...context.around, defaultPosts })
  const data = queryOf(part, { ...params, filter }, defaults)
  return [{ url: listsAddress(context.base, 'Query'), data, partIds: [part.item.id], transformFunc }]
}

const inShort =
  'title text coverImageData date permalink permalinkVersion video photo defaultPost description mobileTitle'
const galleryFields = inShort.split(' ')
const feedFields = [...galleryFields, 'author', 'categoryIds']
const newestFirst = { 'date.iso': -1 }

const posts =
  (limit: number, filter?: Filter): Kind =>
  (part, params, context) =>
    query(part, params, { limit, sort: newestFirst, fields: galleryFields, ...(filter && { filter }) }, context)

interface Customisation {
  fieldId?: string
  key?: string
  view?: string
  format?: string
  value?: unknown
}
/** How many posts the owner wants on each page. */
function itemsPerPage(item: DataItem, format?: string): number | undefined {
  const all = (item['appLogicCustomizations'] ?? []) as readonly Customisation[]
  const found = all.find(
    ({ fieldId, key, view, format: own = '' }) =>
      fieldId === 'vars' &&
      key === 'itemsPerPage' &&
      view === item['viewName'] &&
      (format === undefined || own === format),
  )
  return found && (wholeNumber(found.value) || 0)
}

export const customFeedLimit = (item: DataItem): number => itemsPerPage(item) || 10
const customFeed: Kind = (part, params, context) => {
  const limit = customFeedLimit(part.item)
  const skip = (context.pageNumberOf(part.item.id) - 1) * limit
  const defaults = { sort: newestFirst, fields: feedFields }
  return query(part, { ...params, getTotalCount: true, limit, skip }, defaults, context)
}

const MOST = 10
export function feedLimit(item: DataItem, isMobileView: boolean): number {
  const wanted = itemsPerPage(item, isMobileView ? 'Mobile' : '') ?? (isMobileView ? 3 : MOST)
  return wanted || Math.min(MOST, wholeNumber(paramsOf(item).limit) || MOST)
}
const feed: Kind = (part, params, context) => {
  const { appPageParams, isMobileView } = context
  if (!appPageParams) return []
  const limit = feedLimit(part.item, isMobileView)
  const { page, filter, categoryNames } = appPageParams
  const asked: Params = {
    getTotalCount: true,
    ...params,
    limit,
    ...(Number(page) && { skip: Number(page) * limit }),
    filter: { ...params.filter, ...filter },
    ...(categoryNames && { categoryNames }),
  }
  return query(part, asked, { sort: JSON.stringify(newestFirst), fields: feedFields }, context)
}

// ---- Single items

const readItem = (
  { item, application }: AppPart,
  { collectionId, itemId }: Params,
  { base }: RequestContext,
  transformFunc: DataRequest['transformFunc'],
): DataRequest => ({
  url: listsAddress(base, 'ReadItem'),
  data: { autoDereferenceLevel: 3, collectionId, itemId, storeId: application.datastoreId },
  partIds: [item.id],
  transformFunc,
})

const singlePost: Kind = (part, params, context) => {
  const { page, isSlashFormat, appPageParams, base, around } = context
  const { collectionId = 'Posts' } = params
  const place = { dataId: part.item.id, collection: collectionId }
  const transformFunc: DataRequest['transformFunc'] = (reply, content, defaultPosts) =>
    transformSinglePost(content, payloadOf(reply), place, { ...around, defaultPosts })
  const itemId = page?.pageAdditionalData
  const isNamed = isSlashFormat && (page?.format ?? 'slash') === 'slash'
  if (itemId && !isNamed) return [readItem(part, { collectionId, itemId }, context, transformFunc)]
  // Without a name in the address, the newest post is shown.
  const asked: Params = itemId ? { ...appPageParams } : { ...params, limit: 1 }
  const data = queryOf(part, { ...asked, collectionId }, { sort: newestFirst })
  return [{ url: listsAddress(base, 'Query'), data, partIds: [part.item.id], transformFunc }]
}

/** One item of a menu, a list or another application. Without the owner's choice it is a sample. */
const item =
  (collectionId: string, itemId: string): Kind =>
  (part, params, context) => {
    const wanted = { itemId, ...params, collectionId: params.collectionId ?? collectionId }
    const place = { dataId: part.item.id, collection: wanted.collectionId }
    return [readItem(part, wanted, context, (reply, content) => transformItem(content, payloadOf(reply), place))]
  }

const relatedPosts: Kind = ({ item, application }, _, { base, page, around, visitorLanguage }) => {
  const permalink = page?.pageAdditionalData
  const place = joinURL(base, 'apps/lists/1/posts')
  const storeId = application.datastoreId
  const url = permalink
    ? address(`${place}/permalink/related`, [], { permalink: decoded(permalink), storeId })
    : `${place}/related?&${new URLSearchParams({ storeId: storeId ?? '' })}`
  const transformFunc: DataRequest['transformFunc'] = (reply, content, defaultPosts) =>
    transformPostsReply(
      content,
      // This answer is the payload itself.
      payloadOf({ payload: reply }),
      { dataId: item.id, collection: 'RelatedPosts' },
      { ...around, language: visitorLanguage.toLowerCase(), defaultPosts },
    )
  return [{ url, partIds: [item.id], transformFunc }]
}

// ---- Counts

type Counted = (payload: Payload, params: Params) => unknown
const count =
  (defaults: Params, counted: Counted): Kind =>
  ({ item, application }, given, { base }) => {
    const params = { ...defaults, ...given }
    const { collectionId = 'Posts', field, project, type } = params
    if (collectionId !== 'Posts') throw new Error(`A part counts "${collectionId}", but only "Posts" can be counted.`)
    const filter = { ...params.filter, ...countable }
    const data = { collectionId, storeId: application.datastoreId, field, filter, ...(project && { project }), type }
    const key = JSON.stringify(data).replaceAll('.', '')
    const transformFunc: DataRequest['transformFunc'] = (reply, content) =>
      withCounted(content, item.id, [collectionId, key], counted(payloadOf(reply), params))
    return [{ url: listsAddress(base, 'GroupByAndCount'), data, partIds: [item.id], transformFunc }]
  }

/** The year and the month of a post's date. */
const month = { date: { iso: { $substr: ['$date.iso', 0, 7] } } }
const archive = count({ type: 'Post', field: 'date.iso', project: month, filter: { draft: false } }, monthOptions)
const tagCloud = count({ type: 'Post', field: 'tags', sort: 'byKeyAsc', normalizeTo: 5 }, tagCounts)

const kinds: Readonly<Record<string, Kind>> = {
  [names.FEED]: feed,
  [names.CUSTOM_FEED]: customFeed,
  [names.SINGLE_POST]: singlePost,
  [names.POSTS_GALLERY]: posts(30),
  [names.TICKER]: posts(10),
  [names.POSTS_LIST]: posts(10),
  [names.FEATURED_POSTS]: posts(10, { featured: true }),
  [names.RELATED_POSTS]: relatedPosts,
  [names.ARCHIVE]: archive,
  [names.TAG_CLOUD]: tagCloud,
  '81d4f2b6-3e9a-4c5d-a07f-6b2e9c14d8a3': item('Menus', 'SampleMenu1'),
  'c95e0a37-7b1f-4d28-b6c3-e4a2f8d01b96': item('FAQs', 'SampleMenu1'),
  '6e2b8d14-c0a9-4f73-9e5b-a1d37c6f20e8': item('Lists', 'SampleFeed1'),
  'a7c3f91e-2d58-4b06-8c4a-f9e1b25d73c0': item('Items', '0D9A5F71-C8E3-47C1-A2D6-5E3B1F08C97A'),
}

type Choices = Record<string, { value?: unknown } | undefined>
const ownersChoices = (item: DataItem): Choices => item['appLogicParams'] ?? {}
/** The owner's choices that are set. Some are records, stored as JSON texts. */
export function paramsOf(item: DataItem): Params {
  const set = Object.entries(ownersChoices(item)).flatMap(([name, param]) => {
    const value = param?.value
    return value ? [[name, typeof value === 'string' && value.startsWith('{') ? JSON.parse(value) : value]] : []
  })
  return Object.fromEntries(set)
}

/** The requests for one part. Parts of an unknown kind ask for nothing. */
export function getRequestsForAppPart(part: AppPart, params: Params, context: RequestContext): DataRequest[] {
  const kind = own(kinds, part.item['appPartName'])
  return kind ? kind(part, params, context) : []
}

// ---- What a blog needs besides its posts

export function getRequestsForBlogCategories(
  { application }: AppPart,
  { base }: RequestContext,
  partIds: readonly string[],
): DataRequest {
  const transformFunc = (reply: unknown, content: PackageData): PackageData => {
    const [settings] = itemsIn(payloadOf(reply))
    return resolveCategories({ ...content, categories: readCategories(settings) })
  }
  const data = { collectionId: 'Settings', filter: { _iid: 'categories' }, storeId: application.datastoreId }
  return { url: listsAddress(base, 'Query'), data, partIds, transformFunc }
}

export function queryBlogCategoryPostCounts({ item, application }: AppPart, context: RequestContext): DataRequest[] {
  const next = uncounted(context.categories ?? {})
  if (!next.length) return []
  const storeId = application.datastoreId
  const past = { $lte: '$now' }
  const operations = next.map(category => ({
    name: 'Query',
    params: {
      collectionId: 'Posts',
      fields: [''],
      filter: {
        categoryIds: { $in: getCategoryIds(category) },
        'date.iso': past,
        deleted: { $ne: true },
        draft: { $ne: true },
      },
      getTotalCount: true,
      limit: 1,
      storeId,
    },
  }))
  const transformFunc = (reply: unknown, content: PackageData): PackageData => {
    const { results } = payloadOf(reply)
    const counts = Array.isArray(results) ? results.map(result => Number(payloadOf(result)['totalCount']) || 0) : []
    if (!counts.length) throw new WrongAnswer('The data service answered without counts.')
    return withCounts(content, item.id, counts)
  }
  return [{ url: listsAddress(context.base, 'Batch'), data: { operations }, partIds: [item.id], transformFunc }]
}

/** The names of all tags. The parts of a blog read them. */
export const tagNamesRequest = ({ application }: AppPart, { base }: RequestContext): DataRequest => ({
  url: listsAddress(base, 'GroupByAndCount'),
  data: { collectionId: 'Posts', field: 'tags', filter: countable, type: 'Post', storeId: application.datastoreId },
  partIds: ['tagNames'],
  transformFunc: (reply, content) => ({ ...content, tagNames: tagNames(reply) }),
})

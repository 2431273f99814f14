// Posts as the parts of a blog show them. The editor stores most as "media posts", whose text holds photos, galleries
// and films. Lists show those as one of three simpler kinds: with a photo, with a film, or with text only.
import { isRecord, own } from '../../../helpers/records'
import {
  type Embedded,
  embeddedIn,
  type Film,
  hasWords,
  type MediaText,
  type Picture,
  plainExcerpt,
  plainText,
  type RichText,
  textIn,
} from '../markup'
import type { DefaultPosts } from './defaultPosts'

type PostKind = 'VideoPost' | 'PhotoPost' | 'TextPost'
interface Cover {
  coverImageType?: string
  photo?: Picture
  video?: Film
  [type: string]: unknown
}
export interface Category {
  id: string
  name: string
  subcategories?: readonly Category[]
  postCount?: number
}
export interface Post {
  _iid: string
  _type?: string
  _createdAt?: string
  _updatedAt?: string
  /** One of the three posts that every new blog begins with. */
  defaultPost?: boolean
  title?: string
  mobileTitle?: string
  author?: string
  tags?: readonly string[]
  date?: { iso?: string }
  permalink?: string
  text?: RichText
  description?: RichText
  mediaText?: MediaText
  coverImageData?: Cover
  photo?: Picture
  video?: Film
  isHD?: boolean
  httpsOnPublish?: boolean
  categoryIds?: readonly string[]
  categories?: readonly Category[]
}

const richText = { text: '', links: [{}] }
/** What kind of value each field of a post has. Lists show what kind of entries they have. */
const likeness = {
  title: '',
  mobileTitle: '',
  author: '',
  permalink: '',
  tags: [''],
  date: { iso: '' },
  text: richText,
  description: richText,
  mediaText: { ...richText, imageList: [{}], videoList: [{}] },
  coverImageData: { coverImageType: '', photo: {}, video: {} },
  photo: {},
  video: {},
  categoryIds: [''],
}
/** The value without whatever is of another kind. The service writes null for what isn't there. */
function fitting(value: unknown, like: unknown): unknown {
  if (Array.isArray(like)) return Array.isArray(value) ? value.filter(entry => fitting(entry, like[0])) : undefined
  if (!isRecord(like)) return typeof value === typeof like ? value : undefined
  if (!isRecord(value)) return undefined
  const named = Object.entries(value).map(([name, field]) => [
    name,
    Object.hasOwn(like, name) ? fitting(field, like[name]) : field,
  ])
  return Object.fromEntries(named.filter(([, field]) => field !== undefined))
}
export function readPost(item: { _iid: string }): Post {
  const post = fitting(item, likeness) as Post
  const { title, mobileTitle } = post
  return {
    ...post,
    ...(title && { title: plainText(title) }),
    ...(mobileTitle && { mobileTitle: plainText(mobileTitle) }),
  }
}

const widget = 'wysiwyg.viewer.components.'
const kinds: Readonly<Record<string, PostKind>> = {
  [`${widget}WPhoto`]: 'PhotoPost',
  [`${widget}MatrixGallery`]: 'PhotoPost',
  [`${widget}SlideShowGallery`]: 'PhotoPost',
  [`${widget}Video`]: 'VideoPost',
}
const kindsOfCovers: Readonly<Record<string, PostKind>> = { video: 'VideoPost', photo: 'PhotoPost', text: 'TextPost' }

/** The component that stands for the whole post: the one that the owner chose, or the first. */
function coverComponent(post: Post): Embedded | undefined {
  const shown = embeddedIn(post.mediaText?.text).filter(({ componentType }) => own(kinds, componentType))
  return shown.find(one => one['post-cover-photo'] !== undefined) ?? shown[0]
}

function getMediaPostPseudoType(post: Post): PostKind {
  const { coverImageData } = post
  if (coverImageData) return own(kindsOfCovers, coverImageData.coverImageType?.toLowerCase()) ?? 'TextPost'
  return own(kinds, coverComponent(post)?.componentType) ?? 'TextPost'
}

/** The photo or film that the simpler post shows. Its address gets the protocol of the page. */
function getCoverImageObjFromPost(post: Post, kind: PostKind): Partial<Post> {
  const { coverImageData, mediaText: { videoList = [], imageList = [] } = {} } = post
  const type = coverImageData?.coverImageType
  const component = type ? undefined : coverComponent(post)
  if (kind === 'VideoPost') {
    const named = videoList.find(({ videoId }) => videoId !== undefined && videoId === component?.videoId)
    const video = type ? coverImageData.video : (named ?? videoList[0])
    return video ? { _type: kind, isHD: false, video } : {}
  }
  if (kind !== 'PhotoPost') return { _type: kind }
  const address = component?.['post-cover-photo']
  const marked = address ? imageList.find(({ src }) => src && address.includes(src)) : undefined
  const photo = type ? coverImageData.photo : (marked ?? imageList[0])
  return photo ? { _type: kind, photo: { ...photo, src: (photo.src ?? '').replace(/^https?:/i, '') } } : {}
}

/** A media post as one of the simpler kinds. Without its photo or film it is a text. */
export function convertMediaPost(post: Post): Post {
  if (post._type !== 'MediaPost') return post
  const cover = getCoverImageObjFromPost(post, getMediaPostPseudoType(post))
  return getPostWithConvertedMobileTitle({ httpsOnPublish: false, ...post, _type: 'TextPost', ...cover })
}

/** Names the pictures and films of a media post by what its text calls them. Both lists are in the text's order. */
export function fixMediaPostDataRefs(post: Post): Post {
  const { _type, mediaText } = post
  if (_type !== 'MediaPost' || !mediaText) return post
  const [pictures, films] = [[...(mediaText.imageList ?? [])], [...(mediaText.videoList ?? [])]]
  const refMap: Record<string, Picture | Film> = {}
  const name = (query: string | undefined, item: Picture | Film | undefined): void => {
    if (query && item) refMap[query] = item
  }
  for (const { componentType, dataQuery, imageList = [] } of embeddedIn(mediaText.text)) {
    const kind = own(kinds, componentType)
    if (kind === 'VideoPost') name(dataQuery, films.shift())
    else if (kind && componentType.endsWith('WPhoto')) name(dataQuery, pictures.shift())
    else if (kind) for (const entry of imageList) name(entry.dataQuery, pictures.shift())
  }
  return { ...post, mediaText: { ...mediaText, refMap } }
}

/** In other languages, the first posts of a new blog are translated until their owner changes them. */
export function translateDefaultPosts(post: Post, language: string, posts: DefaultPosts): Post {
  const isUntouched = post.defaultPost && post._createdAt === post._updatedAt
  const translated =
    isUntouched && language !== 'en' ? own<DefaultPosts[string][string]>(own(posts, language), post._iid) : undefined
  if (!translated) return post
  const { title, tags, mediaText, text } = translated
  return { ...post, title, tags, mediaText: { ...post.mediaText, ...mediaText }, text: { ...post.text, ...text } }
}

export function getPostWithoutCertainExcerptStyling(post: Post): Post {
  const source = [post.description, post.text].find(hasWords)
  return source ? { ...post, text: { ...source, text: plainExcerpt(source.text) } } : post
}
export const getPostWithConvertedMobileTitle = (post: Post): Post =>
  post.mobileTitle ? post : { ...post, ...(post.title !== undefined && { mobileTitle: post.title }) }

/** The first words of a post, up to so many letters. */
export function beginningOf({ description, text, mediaText }: Post, longest: number): string {
  const whole = textIn([description, text, mediaText].find(hasWords)?.text)
  if (whole.length <= longest) return whole
  const end = whole.lastIndexOf(' ', longest)
  return `${whole.slice(0, end > 0 ? end : longest)} …`
}
/** Posts without a title go by their first words. */
export const nameOf = (post: Post): string => post.title || beginningOf(post, 60)

export const addAuthorFieldWhenMissing = (post: Post): Post => ({ author: '', ...post })

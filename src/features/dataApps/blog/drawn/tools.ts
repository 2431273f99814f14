// What the parts of a blog draw with: elements with the classes of their skin, links to posts, texts and dates.
import type { VNode } from 'preact'
import { element } from '../../../../componentsCore/element'
import type { AppPageParams } from '../../pageParams'
import type { Category, Picture, Post } from '../posts'

/** The theme's fonts. So a blog looks like the rest of its site. */
export const font = { title: 'font_3', heading: 'font_5', body: 'font_8', small: 'font_9' } as const

const english = {
  readMore: 'Read more',
  newer: 'Newer posts',
  older: 'Older posts',
  noPosts: 'There are no posts here.',
  noPost: 'This post doesn’t exist any more.',
  allPosts: 'All posts',
  play: 'Play the film',
  failed: 'This part could not be loaded.',
  retry: 'Try again',
  loading: 'Loading',
  share: 'Share',
  like: 'Like',
}
export type Texts = typeof english
export const textsIn = (translated: Partial<Texts> | null | undefined): Texts => ({ ...english, ...translated })

/** The facts about the site that the parts need. */
export interface BlogSite {
  language: string
  texts: Partial<Texts> | null
  /** The page for lists of posts, and the one for a single post. */
  postsPageId: string | undefined
  postPageId: string | undefined
  /** The address of all video players, if they don't come from their services. */
  playersUrl: string | undefined
  /** The folder of the icons for sharing. */
  iconsUrl: string
  isMobileView: boolean
  /** The rest of the page's address, which names a post or a tag. */
  rest: string | undefined
}

export interface Tools {
  site: BlogSite
  texts: Texts
  /** The class of one of the skin's rules. */
  classOf(...names: string[]): string
  addressOf(pageId: string | undefined, rest?: string): string | undefined
  mediaAddress(path: string): string
  appPageParams: AppPageParams | null
}

export type Child = VNode | string | null | undefined | false
type Props = Record<string, unknown>
export const h = (type: string, props: Props, ...children: (Child | readonly Child[])[]): VNode =>
  element(type, props, ...children)

/** Without an address it is plain text. */
export const link = (href: string | undefined, props: Props, ...children: (Child | readonly Child[])[]): VNode =>
  href ? h('a', { href, target: '_self', ...props }, ...children) : h('span', props, ...children)

const encodedRest = (...steps: string[]): string => steps.map(encodeURIComponent).join('/')
export const postAddress = (tools: Tools, { permalink = '' }: Post): string | undefined =>
  permalink ? tools.addressOf(tools.site.postPageId, permalink) : undefined
/** The address of the posts with a tag, in a category or of a month, and of their further pages. */
export const listAddress = (tools: Tools, ...steps: string[]): string | undefined =>
  tools.addressOf(tools.site.postsPageId, encodedRest(...steps))
export const categoryAddress = (tools: Tools, { name }: Category): string | undefined =>
  listAddress(tools, 'Category', name)

/** Everybody sees the day on which the post was written, wherever he is. */
export function day(iso: string | undefined, language: string, options: Intl.DateTimeFormatOptions): string {
  const date = new Date(iso ?? '')
  return Number.isNaN(date.getTime())
    ? ''
    : new Intl.DateTimeFormat(language, { timeZone: 'UTC', ...options }).format(date)
}
export const fullDay = { day: 'numeric', month: 'long', year: 'numeric' } as const
export const fullMonth = { month: 'long', year: 'numeric' } as const

/** The picture that stands for a post. */
export const coverOf = ({ photo, video, coverImageData }: Post): Picture | undefined =>
  photo ?? coverImageData?.photo ?? (video?.imageSrc ? { src: video.imageSrc, width: 16, height: 9 } : undefined)

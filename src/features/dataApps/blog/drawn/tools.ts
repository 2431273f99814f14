// What the parts of a blog draw with: elements with the classes of their skin, links to posts, texts and dates.
import type { VNode } from 'preact'
import { decoded } from '../../../../helpers/addresses/address'
import type { PartSite } from '../../core/site'
import { type Child, font, h, type Props } from '../../drawn/elements'
import { fileOf } from '../../drawn/pictures'
import type { RichTextTools } from '../../drawn/richText'
import type { Picture } from '../../markup'
import type { AppPageParams } from '../../pageParams'
import { convertMediaPost, nameOf, type Post } from '../posts'

export interface Tools extends RichTextTools {
  site: PartSite
  addressOf(pageId: string | undefined, rest?: string): string | undefined
  appPageParams: AppPageParams | null
}

/** Without an address it is plain text. */
export const link = (href: string | undefined, props: Props, ...children: (Child | readonly Child[])[]): VNode =>
  href ? h('a', { href, target: '_self', ...props }, ...children) : h('span', props, ...children)

/** Addresses behind "#!" name a post by its id. */
export function postAddress({ site, addressOf }: Tools, { permalink, _iid }: Post): string | undefined {
  const name = site.hasPlainPaths ? permalink : _iid
  return name ? addressOf(site.postPageId, name) : undefined
}

/** What a link to the post says. */
export const linkText = ({ site }: Tools, post: Post): string => nameOf(post) || site.texts.readMore

type Kind = 'Tag' | 'Category' | 'Date'
/** Leads to the posts with a tag, in a category or of a month. The list that the page shows is marked. */
export function listLink(tools: Tools, kind: Kind, name: string, text = name): VNode {
  const { addressOf, site } = tools
  const isShown = `${decoded(site.rest ?? '')}/`.startsWith(`${kind}/${name}/`)
  const href = addressOf(site.postsPageId, `${kind}/${encodeURIComponent(name)}`)
  return link(href, isShown ? { 'aria-current': 'page' } : {}, text)
}
export const allPostsLink = ({ addressOf, site }: Tools, sign = ''): VNode =>
  link(addressOf(site.postsPageId), {}, sign + site.texts.allPosts)
/** Says that there is no such post or list, and where the others are. */
export const nothingHere = (tools: Tools, message: string): VNode =>
  h(
    'p',
    { class: `${font.body} ${tools.classOf('text')}` },
    message,
    ' ',
    Boolean(tools.site.rest) && allPostsLink(tools),
  )

/** The whole address of that picture, for other services. `page` is the address of a page that would show it. */
export function pictureAddress(post: Post, mediaAddress: (path: string) => string, page: string): string {
  const { src } = coverOf(post) ?? {}
  return src ? new URL(mediaAddress(fileOf(src)), page).href : ''
}

/** The picture that stands for a post, on its own page and in lists. */
export function coverOf(post: Post): Picture | undefined {
  const { _type, photo, video } = convertMediaPost(post)
  if (_type === 'PhotoPost') return photo
  return _type === 'VideoPost' && video?.imageSrc
    ? { src: video.imageSrc, width: 16, height: 9, isOfFilm: true }
    : undefined
}

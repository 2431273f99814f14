// What the parts of a blog draw with: elements with the classes of their skin, links to posts, texts and dates.
import type { VNode } from 'preact'
import { decoded } from '../../../../helpers/addresses/address'
import type { PartSite } from '../../core/site'
import { type Child, font, h, type Props } from '../../drawn/elements'
import type { Picture } from '../../markup'
import type { AppPageParams } from '../../pageParams'
import type { Post } from '../posts'

export interface Tools {
  site: PartSite
  /** The class of one of the skin's rules. */
  classOf(...names: string[]): string
  addressOf(pageId: string | undefined, rest?: string): string | undefined
  mediaAddress(path: string): string
  mayLoadOutside: boolean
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

/** The picture that stands for a post. */
export const coverOf = ({ photo, video, coverImageData }: Post): Picture | undefined =>
  photo ??
  coverImageData?.photo ??
  (video?.imageSrc ? { src: video.imageSrc, width: 16, height: 9, isOfFilm: true } : undefined)

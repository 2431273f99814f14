// Lists of posts: the feed in pages, galleries, tickers and short lists, and what leads to other lists.
import type { VNode } from 'preact'
import { type Child, day, font, fullDay, fullMonth, h } from '../../drawn/elements'
import { pictureElement } from '../../drawn/pictures'
import { elementsOf } from '../../drawn/richText'
import { hasWords } from '../../markup'
import type { MonthOption, TagCount } from '../counts'
import { type Category, nameOf, type Post } from '../posts'
import { coverOf, link, linkText, listLink, nothingHere, postAddress, type Tools } from './tools'

/**
 * Only the presence of `_iid` is checked, as it serves as the key in the lists below. The other
 * fields may be missing.
 */
const isPost = (value: unknown): value is Post => typeof value === 'object' && value !== null && '_iid' in value
/**
 * Data that is no array gives an empty list, and entries without an `_iid` are dropped without an
 * error.
 */
export const postsIn = (data: unknown): Post[] => (Array.isArray(data) ? data.filter(isPost) : [])

/**
 * The date and links to the categories on one line, in feeds as well as above the text of a single
 * post. Without either it gives false, which draws nothing, so no empty paragraph is left.
 */
export function aboutPost(tools: Tools, { date, categories = [] }: Post): Child {
  const { classOf, site } = tools
  const written = day(date?.iso, site.language, fullDay)
  const facts = [
    ...(written ? [h('time', { datetime: date?.iso }, written)] : []),
    ...categories.map(category => listLink(tools, 'Category', category.name)),
  ]
  const look = { class: `${font.small} ${classOf('quiet')}`, dir: 'auto' }
  // The dot goes before every fact but the first: a date and two categories become date, dot,
  // category, dot, category.
  return facts.length > 0 && h('p', look, ...facts.flatMap((fact, at) => (at ? [' · ', fact] : [fact])))
}

/** The beginning of the post. */
const excerpt = (tools: Tools, { text }: Post): Child =>
  hasWords(text) &&
  h('div', { class: `${font.body} ${tools.classOf('excerpt')}`, dir: 'auto' }, elementsOf(text, tools))

/** Films have a sign on their picture. */
const markOf = ({ _type }: Post): string[] => (_type === 'VideoPost' ? ['videoIndicator'] : [])

/**
 * One post of the feed. `postAddress` may give no address. Then `link` draws spans, so the picture
 * and the title stay visible but lead nowhere, and the line with "read more" is left out.
 */
function inFull(tools: Tools, post: Post): VNode {
  const { classOf, site } = tools
  const href = postAddress(tools, post)
  const [cover, name] = [coverOf(post), nameOf(post)]
  // Only a mobile title that is null or undefined gives way to the usual one. An empty one is
  // kept, and the post then has no heading.
  const title = site.isMobileView ? (post.mobileTitle ?? post.title) : post.title
  const picture = cover && pictureElement(cover, { width: 320, ratio: 4 / 3, alt: '' }, tools)
  return h(
    'article',
    { key: post._iid, class: classOf('post') },
    // The title is the same link, so keyboards and screen readers skip this one.
    picture && link(href, { class: classOf('picture', ...markOf(post)), tabindex: -1, 'aria-hidden': true }, picture),
    h(
      'div',
      { class: classOf('words') },
      title ? h('h2', { class: font.heading, dir: 'auto' }, link(href, {}, title)) : null,
      aboutPost(tools, post),
      excerpt(tools, post),
      href &&
        h(
          'p',
          { class: font.small, dir: 'auto' },
          // Search engines read the text of a link, not its label.
          link(href, {}, site.texts.readMore, name ? h('span', { class: classOf('unseen') }, `: ${name}`) : null),
        ),
    ),
  )
}

export interface Pages {
  /** From 0. */
  page: number
  /**
   * Must be the number that the request used, because the request skipped `page * limit` posts.
   * Otherwise the links would repeat posts or pass some over.
   */
  limit: number
  /**
   * Of the posts in the whole list, not of those on this page.
   */
  total: number
  /** What leads to another page. */
  linkTo(page: number, text: string): VNode
}
/**
 * With 25 posts, 10 to a page, page 1 links to pages 0 and 2. Page 5 lies beyond the end: the
 * three existing pages limit it to 3, so the newer link goes to page 2, the last one. A total of 0
 * limits nothing, and that link goes one page back.
 */
export function feed(tools: Tools, posts: readonly Post[], { page, limit, total, linkTo }: Pages): VNode {
  const { classOf, site } = tools
  const hasOlder = (page + 1) * limit < total
  // An address from a phone, where pages are shorter, can lead beyond the last one.
  const newer = Math.min(page, Math.ceil(total / limit) || page) - 1
  // False when there is neither a newer nor an older page, so no navigation is drawn. On the first
  // page an empty span stands in for the newer link, which keeps the older one in second place.
  const turning = (page > 0 || hasOlder) && [
    newer >= 0 ? linkTo(newer, `← ${site.texts.newer}`) : h('span', {}),
    hasOlder && linkTo(page + 1, `${site.texts.older} →`),
  ]
  return h(
    'div',
    {},
    posts.length ? posts.map(post => inFull(tools, post)) : nothingHere(tools, site.texts.noPosts),
    turning && h('nav', { class: `${classOf('pages')} ${font.small}` }, ...turning),
  )
}

export const gallery = (tools: Tools, posts: readonly Post[]): VNode =>
  h(
    'ul',
    { class: tools.classOf('tiles') },
    posts.map(post => {
      const cover = coverOf(post)
      // The text in the same link already names the post, hence the empty `alt`. Posts without a
      // cover show that text alone.
      const picture = cover && pictureElement(cover, { width: 240, ratio: 1, alt: '' }, tools)
      return h(
        'li',
        { key: post._iid },
        link(
          postAddress(tools, post),
          { class: `${tools.classOf('tile')} ${font.small}` },
          picture,
          h('span', { dir: 'auto' }, linkText(tools, post)),
        ),
      )
    }),
  )

const titled = (tools: Tools, post: Post): readonly Child[] => [
  link(postAddress(tools, post), { dir: 'auto' }, linkText(tools, post)),
  h(
    'span',
    { class: tools.classOf('quiet') },
    day(post.date?.iso, tools.site.language, { month: 'short', year: 'numeric' }),
  ),
]
/**
 * The list itself can take the focus, so the keyboard reaches it as well as its links.
 */
export const ticker = (tools: Tools, posts: readonly Post[]): VNode =>
  h(
    'ul',
    { class: `${tools.classOf('ticker')} ${font.small}`, tabindex: 0 },
    posts.map(post =>
      h('li', { key: post._iid }, link(postAddress(tools, post), { dir: 'auto' }, linkText(tools, post))),
    ),
  )
export const shortList = (tools: Tools, posts: readonly Post[]): VNode =>
  h(
    'ul',
    { class: `${tools.classOf('rows')} ${font.small}` },
    posts.map(post => h('li', { key: post._iid }, ...titled(tools, post))),
  )

// ---- What leads to other lists

interface Counted {
  key: string
  to: VNode
  /**
   * Undefined leaves the number out, while a count of 0 is shown.
   */
  count?: number | undefined
}
const counted = ({ classOf }: Tools, entries: readonly Counted[]): VNode =>
  h(
    'ul',
    { class: `${classOf('rows')} ${font.small}` },
    entries.map(({ key, to, count }) =>
      h('li', { key }, to, count !== undefined && h('span', { class: classOf('quiet') }, String(count))),
    ),
  )

/**
 * Subcategories follow their parent in one flat list: A with A1 and A2, then B, gives A, A1, A2,
 * B. Links go by the name, keys by the id.
 */
export const categories = (tools: Tools, all: readonly Category[]): VNode =>
  counted(
    tools,
    all
      .flatMap(category => [category, ...(category.subcategories ?? [])])
      .map(({ id, name, postCount: count }) => ({ key: id, to: listLink(tools, 'Category', name), count })),
  )

export const months = (tools: Tools, options: readonly MonthOption[]): VNode =>
  counted(
    tools,
    options.flatMap(({ value, count }) => {
      // An option with the value 0 has no month to name or link to, so it gets no entry.
      if (value === 0) return []
      // Noon in the middle of the month falls in the same month in every time zone. Midnight UTC
      // on 1 March would still be February in America.
      const month = day(`${value}-15T12:00:00Z`, tools.site.language, fullMonth)
      return { key: value, to: listLink(tools, 'Date', value, month), count }
    }),
  )

/**
 * The size grows with `normalized`: 1, also used when it is missing, gives 1.04em, and 5 gives
 * 1.6em.
 */
export const tagCloud = (tools: Tools, tags: readonly TagCount[]): VNode =>
  h(
    'ul',
    { class: `${tools.classOf('tags')} ${font.small}` },
    tags.map(({ key, normalized = 1 }) =>
      h('li', { key, style: `font-size:${0.9 + normalized * 0.14}em` }, listLink(tools, 'Tag', key)),
    ),
  )

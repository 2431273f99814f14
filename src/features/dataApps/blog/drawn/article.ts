// A single post on its own page.
import type { VNode } from 'preact'
import { type Child, font, h } from '../../drawn/elements'
import { elementsOf } from '../../drawn/richText'
import type { Post } from '../posts'
import { aboutPost } from './lists'
import { allPostsLink, listLink, type Tools } from './tools'

/** The whole text. Posts of older kinds have only the one that lists show, and their photo or film apart. */
function textOf({ mediaText, text, photo, video }: Post) {
  if (mediaText?.text) return mediaText
  const placeholder = (type: string): string => `<img quv-comp='{"componentType":".${type}","dataQuery":"#cover"}'>`
  const cover = photo ? placeholder('WPhoto') : video ? placeholder('Video') : ''
  return { ...text, text: cover + (text?.text ?? ''), refMap: { '#cover': photo ?? video ?? {} } }
}

export function article(tools: Tools, post: Post, shares: Child): VNode {
  const { classOf } = tools
  const tags = (post.tags ?? []).map(tag => h('li', { key: tag }, listLink(tools, 'Tag', tag, `#${tag}`)))
  return h(
    'article',
    // Otherwise the next post's film would play where this one's did.
    { key: post._iid, class: classOf('article') },
    h('p', { class: font.small }, allPostsLink(tools, '← ')),
    post.title ? h('h1', { class: font.title, dir: 'auto' }, post.title) : null,
    aboutPost(tools, post),
    h('div', { class: `${font.body} ${classOf('text')}`, dir: 'auto' }, elementsOf(textOf(post), tools)),
    tags.length > 0 && h('ul', { class: `${font.small} ${classOf('tags')}` }, tags),
    shares,
  )
}

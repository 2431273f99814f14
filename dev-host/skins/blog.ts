// Parts of a blog with a few posts, as the viewer draws them.
import { createElement, type VNode } from 'preact'
import { componentClass } from '../../src/componentsCore'
import { AppPart } from '../../src/features/dataApps/blog/drawn/AppPart'
import { textsIn } from '../../src/features/dataApps/core/site'
import type { PartState } from '../../src/features/dataApps/drawn/part'
import { blogAppPartNames } from '../../src/helpers/blogParts'
import { type Draw, placed } from './components'

/**
 * The index becomes both `_iid` and `permalink`, as text, so the first post is "0" and the second
 * "1". Both share one date and one picture size.
 */
const posts = [
  ['The fire', 'kiln.jpg', 'Up to nine hundred degrees it hums. Then it breathes.'],
  ['At the wheel', 'wheel.jpg', 'You need short nails, and clothes that may turn grey.'],
].map(([title, src, text], index) => ({
  _iid: String(index),
  title,
  permalink: String(index),
  date: { iso: '2019-05-03T09:00:00Z' },
  photo: { src, width: 1500, height: 1000 },
  text: { text },
}))
const site = {
  language: 'en',
  texts: textsIn(null),
  postsPageId: 'journal',
  postPageId: 'post',
  iconsUrl: '/',
  mayLoadOutside: true,
  isMobileView: false,
}

/**
 * A `state` other than "content" goes to the part unchanged, with null instead of posts. `box` is
 * spread after `placed`, so a position in it would win.
 */
export const blog: Draw = (props, box, state = 'content') =>
  createElement(
    componentClass(AppPart) as any,
    {
      ...props,
      structure: {},
      style: { ...placed, ...box },
      site,
      state: state as PartState,
      data: state === 'content' ? posts : null,
      extra: { totalCount: 20 },
      compData: { appPartName: blogAppPartNames.FEED },
      // A fragment keeps the visitor on the samples: page "post" with rest "0" gives "#post/0",
      // and without a rest "#post/".
      getAppPageUrl: (page: string, rest = '') => `#${page}/${rest}`,
      // "kiln.jpg" becomes "/media/kiln.jpg".
      mediaAddress: (path: string) => `/media/${path}`,
      reportStart() {},
      reportFinish() {},
    } as object,
  ) as VNode

// @vitest-environment jsdom
// Checks what visitors read, given what the data service has stored or answers.
import { createElement, render } from 'preact'
import { beforeAll, expect, test, vi } from 'vitest'
import { answered } from '../../../../dev-host/answers'
import { dateOf, paragraph, placed, post } from '../../../../dev-host/lists/posts'
import { componentClass, compRegistrar, defineComponent, skinsMap } from '../../../componentsCore'
import { blogSkins } from '../../../skins/applications/blogs'
import { appControlSkins } from '../../../skins/applications/controls'
import { addProps, compProps } from '../../../view-model/props'
import { APP_PART } from '../../../view-model/structure/componentTypes'
import { ImageButtonWithText } from '../core/controls'
import * as core from '../core/props'
import { AppPart } from './drawn/AppPart'
import * as blog from './props'
import { type Answers, answersFrom, isAt, type PartName, testBlog } from './testBlog'

beforeAll(() => {
  skinsMap.addBatch({ ...blogSkins, ...appControlSkins })
  compRegistrar.register('wysiwyg.viewer.components.ImageButtonWithText', ImageButtonWithText)
  addProps(core)
  addProps(blog)
})

const compClasses = { [APP_PART]: componentClass(AppPart), Box: componentClass(defineComponent({})) }
const rendererModel = {
  siteInfo: {},
  runningExperiments: {},
  urlFormatModel: { format: 'slash' },
  clientSpecMap: { 10: { type: 'quvapps', applicationId: 10, packageName: 'blog', datastoreId: 'store' } },
}
/** A part as it is drawn once all answers are there. */
async function drawn(name: PartName, answers: Answers, address?: string): Promise<Element> {
  const { site } = testBlog({ [name]: {} }, { compClasses, rendererModel, navigationInfos: isAt(address) }, answers)
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  const place = document.createElement('div')
  render(createElement(componentClass(AppPart) as never, site.$read(compProps, name) as never), place)
  return place.querySelector(`#${name}inlineContent`)!
}
/** Its words, with a bar between elements. */
function textOf(part: Element): string {
  const texts = document.createNodeIterator(part, NodeFilter.SHOW_TEXT)
  const found: string[] = []
  for (let text = texts.nextNode(); text; text = texts.nextNode()) found.push(text.nodeValue!.trim())
  return found.filter(Boolean).join(' | ')
}

const entry = (id: string, title = `Post ${id}`, words = `Text of ${id}`) =>
  `${title} | May 5, 2014 | ${words} | Read more | : ${title}`
const at = (month: string) => ({ date: dateOf(`${month}-05T08:00:00.000Z`) })
const settings = (...categories: object[]) => [{ _iid: 'categories', _type: 'Settings', categories }]
const pie = { id: 'c1', name: 'Pies', subcategories: [{ id: 'c2', name: 'Meat &amp; ale' }] }
const hidden = [
  post('b', { draft: true, tags: ['y'] }),
  post('c', { deleted: true, tags: ['z'] }),
  post('d', { scheduled: dateOf('2999-01-01T00:00:00.000Z'), ...at('2999-01'), tags: ['z'] }),
]

test.each<[claim: string, part: PartName, stored: Record<string, any[]>, address: string | undefined, words: string]>([
  [
    'signs in a title are written as in markup',
    'FEED',
    { Posts: [post('a', { title: 'Fish &amp; chips &lt;3' })] },
    undefined,
    entry('a', 'Fish & chips <3'),
  ],
  [
    'an old post may have no title and no date',
    'FEED',
    {
      Posts: [post('b'), { _iid: 'a', _type: 'TextPost', permalink: 'a', text: { text: '<p>Rye</p>' }, draft: false }],
    },
    undefined,
    `${entry('b')} | Rye | Read more | : Rye`,
  ],
  [
    'a link to a post without a title says its first words',
    'POSTS_LIST',
    { Posts: [post('a', { title: undefined }), post('b', { title: undefined, text: undefined })] },
    undefined,
    'Text of a | May 2014 | Read more | May 2014',
  ],
  [
    'an emptied excerpt is an empty text, and an emptied text an empty div',
    'FEED',
    { Posts: [post('a', { description: { text: '' } }), post('b', { text: { text: '<div></div>' } })] },
    undefined,
    `${entry('a')} | Post b | May 5, 2014 | Read more | : Post b`,
  ],
  [
    'drafts, deleted posts and those of tomorrow are stored beside the others',
    'FEED',
    { Posts: [post('a'), ...hidden] },
    undefined,
    entry('a'),
  ],
  [
    'tags are those of published posts',
    'TAG_CLOUD',
    { Posts: [post('a', { tags: ['x'] }), ...hidden] },
    undefined,
    'x',
  ],
  [
    'posts without a date belong to no month',
    'ARCHIVE',
    { Posts: [post('a', at('2014-12')), post('b', at('2015-03')), post('c', { date: undefined }), ...hidden] },
    undefined,
    'March 2015 | 1 | December 2014 | 1',
  ],
  [
    'a tag in an address has hyphens for its blanks',
    'FEED',
    { Posts: [post('a', { tags: ['fish and chips'] }), post('b', { tags: ['fish'] })] },
    'Tag/fish-and-chips',
    `← All posts | · fish-and-chips | ${entry('a')}`,
  ],
  [
    'categories stand in the order of the settings, and a post may name one that is gone',
    'FEED',
    { Posts: [post('a', { categoryIds: ['gone', 'c3', 'c2'] })], Settings: settings(pie, { id: 'c3', name: 'Fish' }) },
    undefined,
    'Post a | May 5, 2014 | · | Meat & ale | · | Fish | Text of a | Read more | : Post a',
  ],
  [
    'a category has the posts of those inside it',
    'CATEGORIES',
    { Posts: [post('a', { categoryIds: ['c1'] }), post('b', { categoryIds: ['c2'] })], Settings: settings(pie) },
    undefined,
    'Pies | 2 | Meat & ale | 1',
  ],
  [
    'an older address has the name of a category as it is stored',
    'FEED',
    { Posts: [post('a', { categoryIds: ['c2'] }), post('b')], Settings: settings(pie) },
    'Category/Meat%20%26amp%3B%20ale',
    '← All posts | · Meat & ale | Post a | May 5, 2014 | · | Meat & ale | Text of a | Read more | : Post a',
  ],
  [
    'an address escapes what a post is called, and a post isn’t related to itself',
    'RELATED_POSTS',
    { Posts: [post('a', { permalink: 'crème' }), post('b', { title: 'Mushy &amp; peas' })] },
    'cr%C3%A8me',
    'Mushy & peas',
  ],
  ['an unknown post says so', 'SINGLE_POST', {}, 'oats', 'This post doesn’t exist any more. | All posts'],
])('%s', async (_, part, stored, address, words) => {
  expect(textOf(await drawn(part, answersFrom(stored), address))).toBe(words)
})

/** What the service says in the place of a post list, or of a single item. The rest of a batch finds nothing. */
const saying =
  (reply: unknown): Answers =>
  (_, body) =>
    body.operations ? answered({ results: [reply, ...body.operations.slice(1).map(() => answered({}))] }) : reply
test.each<[claim: string, part: PartName, reply: unknown, words: string]>([
  ['an empty list may be left out', 'FEED', answered({ totalCount: 0 }), 'There are no posts here.'],
  ['an unknown id is a null item', 'SINGLE_POST', answered({ item: null }), 'This post doesn’t exist any more.'],
  [
    'a deleted post is still answered',
    'SINGLE_POST',
    answered({ item: post('a', { deleted: true }) }),
    'This post doesn’t exist any more.',
  ],
])('%s', async (_, part, reply, words) => {
  expect(textOf(await drawn(part, saying(reply)))).toBe(words)
})

test('the pages of a list keep the tag in their address, whatever it is', async () => {
  const posts = Array.from({ length: 11 }, (_, at) => post(`${at}`, { tags: ['homepage'] }))
  const list = await drawn('FEED', answersFrom({ Posts: posts }), 'Tag/homepage/Page/1')
  expect(list.querySelector('nav a')!.getAttribute('href')).toMatch(/\/Tag\/homepage$/)
})

const links = [
  { id: 'l1', type: 'PageLink', pageId: '#menu' },
  { id: 'l2', type: 'AnchorLink', pageId: '#menu', anchorDataId: '#prices', anchorName: 'Prices' },
  // Master pages had this id once.
  { id: 'l3', type: 'AnchorLink', pageId: '#SITE_STRUCTURE', anchorDataId: 'SCROLL_TO_TOP' },
  { id: 'l4', type: 'ExternalLink', url: 'http://market.example/?a=1&b=2', target: '_blank' },
  { id: 'l5', type: 'PageLink', pageId: '#removed' },
]
const linked = { text: paragraph(links.map(({ id }) => `<a dataquery="#${id}">${id}</a>`).join(' ')), links }
const menu = 'https://bakery.example/menu'
test.each<[place: string, part: PartName, stored: object, address: string | undefined]>([
  ['a post', 'SINGLE_POST', { mediaText: linked }, 'post-a'],
  ['the beginning of a post', 'FEED', { text: linked }, undefined],
  ['an excerpt of its own', 'FEED', { description: linked }, undefined],
])('links in %s lead to their pages', async (_, part, stored, address) => {
  const drawing = await drawn(part, answersFrom({ Posts: [post('a', stored)] }), address)
  const found = [...drawing.querySelectorAll('a')].filter(({ textContent }) => /^l\d$/.test(textContent!))
  expect(found.map(link => [link.getAttribute('href'), link.dataset['anchor']])).toEqual([
    [menu, undefined],
    [menu, 'prices'],
    [`https://bakery.example/${address ? `untitled/${address}` : 'untitled'}`, 'SCROLL_TO_TOP'],
    ['http://market.example/?a=1&b=2', undefined],
    [null, undefined],
  ])
})

const image = (name: string) => ({ src: `http://media.example/${name}.jpg` })
/** Pictures and films lie in two lists, in the order in which the text places them. */
const illustrated = {
  text: [
    placed('WPhoto', '#p1', {}, ' src="http://media.example/one.jpg"'),
    placed('MatrixGallery', '#g1', { imageList: [{ dataQuery: '#g1a' }, { dataQuery: '#g1b' }] }),
    placed('Video', '#v1'),
    placed('WPhoto', '#p2', {}, ' src="http://media.example/four.jpg" post-cover-photo="true"'),
    placed('WPhoto', '#p3'),
  ].join(''),
  imageList: ['one', 'two', 'three', 'four'].map(image),
  videoList: [{ videoType: 'YOUTUBE', videoId: 'film' }],
}
const cover = (coverImageType: string, more: object) => ({ coverImageData: { coverImageType, [coverImageType]: more } })
test.each<[claim: string, part: PartName, stored: object, pictures: string[]]>([
  [
    'pictures and films of a text take their records in order, and nothing stands for a missing one',
    'SINGLE_POST',
    {},
    ['one.jpg', 'two.jpg', 'three.jpg', '0.jpg', 'four.jpg'],
  ],
  ['the marked picture stands for the post, even behind a gallery', 'RELATED_POSTS', {}, ['four.jpg']],
  ['a cover that was taken away leaves a record without a type', 'RELATED_POSTS', { coverImageData: {} }, []],
  ['a cover photo comes first', 'RELATED_POSTS', cover('photo', image('five')), ['five.jpg']],
  [
    'a cover film has no picture of its own',
    'RELATED_POSTS',
    cover('video', { videoType: 'YOUTUBE', videoId: 'x' }),
    ['0.jpg'],
  ],
  ['a cover may lack its film', 'RELATED_POSTS', cover('video', {}), ['not-found.png']],
])('%s', async (_, part, stored, pictures) => {
  const posts = { Posts: [post('a', { mediaText: illustrated, ...stored })] }
  const drawing = await drawn(part, answersFrom(posts), part === 'SINGLE_POST' ? 'post-a' : 'post-b')
  const shown = [...drawing.querySelectorAll('img[alt]:not([id])')].map(({ src }: any) => src.split('/').pop())
  expect(shown).toEqual(pictures)
})

// @vitest-environment jsdom
// Checks how the posts of the data service become those that parts show.
import { createElement } from 'preact'
import { renderToString } from 'preact-render-to-string'
import { expect, test, vi } from 'vitest'
import { componentClass, skinsMap } from '../../../componentsCore'
import { richTextSkins } from '../../../skins/texts/everyday'
import defaultPosts from './defaultPosts'
import { MediaRichText } from './drawn/MediaRichText'
import { type Surroundings, transformPostsReply, transformSinglePost } from './replies'

/**
 * These are the surroundings for all transformations below. Tests that need another language
 * spread them and override that field.
 */
const around: Surroundings = {
  language: 'en',
  defaultPosts,
  notFoundUrl: 'none.png',
  youTubePicture: id => `//films.example/${id}.jpg`,
}
const place = { dataId: 'part', collection: 'Posts' }
type Items = Record<string, Record<string, any>>
/**
 * Sends one post through the transformation and returns both of its forms: the full one from its
 * collection, and the one for lists from the same collection under "converted". Fields in "post"
 * override the defaults, but another _iid would make both lookups miss, because they read "one".
 */
function stored(post: object, more: object = {}) {
  const payload = { items: [{ _iid: 'one', _type: 'MediaPost', ...post }] }
  const items = transformPostsReply({}, payload, place, { ...around, ...more }).items as { converted: Items } & Items
  return { post: items['Posts']!['one'], inLists: items.converted?.['Posts']?.['one'] }
}

/**
 * The attribute stands in single quotes because JSON is full of double ones. An apostrophe in a
 * value would end the attribute early.
 */
const widget = (name: string, more: object = {}) =>
  `<img quv-comp='${JSON.stringify({ componentType: `wysiwyg.viewer.components.${name}`, ...more })}'>`
const [photo, film] = [{ src: 'http://m.example/a.jpg' }, { videoType: 'YOUTUBE', videoId: 'f' }]
// In the second row the film wins because its widget comes before the photo's. In the third the
// text still names a photo but there is no imageList, so no cover is found and the kind stays
// TextPost. The photo's address loses "http:" and keeps the two slashes.
test.each([
  [
    'the first photo in its text',
    { text: widget('WPhoto'), imageList: [photo] },
    'PhotoPost',
    { photo: { src: '//m.example/a.jpg' } },
  ],
  [
    'the first film',
    { text: widget('Video') + widget('WPhoto'), imageList: [photo], videoList: [film] },
    'VideoPost',
    { video: film },
  ],
  ['only words, where the photo is gone', { text: widget('WPhoto') }, 'TextPost', {}],
])('in lists, a post shows %s', (_, mediaText, _type, expected) => {
  expect(stored({ mediaText }).inLists).toMatchObject({ _type, ...expected })
})
// The text alone would make this a PhotoPost. With coverImageData present its type decides, and
// the widgets in the text aren't consulted.
test('the cover that the owner chose comes first, and films of a known service have a picture', () => {
  const coverImageData = { coverImageType: 'video', video: film }
  const { inLists } = stored({ coverImageData, mediaText: { text: widget('WPhoto'), imageList: [photo] } })
  // The picture's address is built by youTubePicture from the videoId "f".
  expect(inLists).toMatchObject({ _type: 'VideoPost', video: { imageSrc: '//films.example/f.jpg' } })
})

// Only a MediaPost is converted, so this one keeps its kind. For lists, the description is
// preferred to the text if it has words.
test('a post of an older kind is shown as it was written, and lists show its description', () => {
  const [text, description] = [{ text: '<h2>Rye</h2><p>At dawn.</p>' }, { text: '<p>In short</p>' }]
  const { post, inLists } = stored({ _type: 'TextPost', text, description })
  expect(post!['text']).toEqual(text)
  expect(inLists!['text'].text).toBe('<plain-text>In short</plain-text>')
})

// Each wrong value tests another branch of the check: a string where a list belongs, null for a
// record, a number for a rich text, and a record for a list. With the null cover dropped and no
// widgets in the text, the kind becomes TextPost.
test('fields that are null or make no sense count as missing, and the post is shown without them', () => {
  const mediaText = { text: '<p>Rye</p>', imageList: null, videoList: {}, links: 'none' }
  const { inLists } = stored({ title: 'Rye', tags: 'bread', date: null, text: 7, mediaText, coverImageData: null })
  expect(inLists).toMatchObject({ _type: 'TextPost', title: 'Rye', mediaText: { text: '<p>Rye</p>' } })
  // toMatchObject ignores extra fields, so the absence of the tags needs a check of its own.
  expect(Object.keys(inLists!)).not.toContain('tags')
})

// Photos and films are two separate queues, each used up in the order of the text. The gallery
// takes a and b, the film comes from its own list, and the single photo takes d. With one shared
// queue, "#d" would get the wrong entry.
test('the text names its photos and films, in their order', () => {
  const names = [{ dataQuery: '#a' }, { dataQuery: '#b' }]
  const text =
    widget('MatrixGallery', { imageList: names }) +
    widget('Video', { dataQuery: '#c' }) +
    widget('WPhoto', { dataQuery: '#d' })
  const [a, b, d] = ['a', 'b', 'd'].map(src => ({ src }))
  const { post } = stored({ mediaText: { text, imageList: [a, b, d], videoList: [film] } })
  expect(post!['mediaText'].refMap).toMatchObject({ '#a': a, '#b': b, '#c': film, '#d': d })
})

// The words "color: red; done" look like a style, and the widget's title holds a semicolon. Both
// must survive, which shows that styles are removed from attributes and not by searching the whole
// text.
test('nothing in a post can run, and its words stay as they are', () => {
  const text = `<p onclick="x()" style="color:red">color: red; done<img srcset="x" onerror="x()"><script>x()</script></p>`
  const { post, inLists } = stored({ text: { text }, mediaText: { text: text + widget('WPhoto', { title: 'a; b' }) } })
  // Both forms are joined so that one check covers the full post and its excerpt.
  const markup = post!['mediaText'].text + inLists!['text'].text
  expect(markup).not.toMatch(/onclick|onerror|script/)
  expect(markup).toContain('a; b')
  expect(inLists!['text'].text).toContain('>color: red; done')
  expect(inLists!['text'].text).not.toContain('style="color')
})

// The key "Items/i1" names the collection and the id under which the menu is then stored. The
// expected value differs from the input only in its markup.
test('what a post refers to is cleaned like the post, and stands under its own collection', () => {
  const menu = { _iid: 'i1', title: 'Soup', text: { text: '<p onclick="x()">Hot</p>' } }
  const payload = { item: { _iid: 'one' }, referencedItems: { 'Items/i1': menu } }
  const { items } = transformSinglePost({}, payload, place, around)
  expect((items as Items)['Items']!['i1']).toEqual({ ...menu, text: { text: '<p>Hot</p>' } })
})

/**
 * The id comes from the German table, because translations are looked up by language and id. With
 * an invented id, no translation would be found.
 */
const first = {
  _iid: Object.keys(defaultPosts['de']!)[0]!,
  defaultPost: true,
  title: 'Your first post',
  _createdAt: '1',
}
// Equal times of creation and update mean that the owner hasn't touched the post. In the second
// row they are "1" and "2", so its own title stays.
test.each([
  ['in the language of the site', { ...first, _updatedAt: '1' }, 'Ihr erster Beitrag'],
  ['as the owner has changed it', { ...first, _updatedAt: '2' }, 'Your first post'],
])('the first post of a new blog is shown %s', (_, post, title) => {
  const payload = { item: { _type: 'TextPost', ...post } }
  const { items } = transformSinglePost({}, payload, place, { ...around, language: 'de' })
  // The post has neither a mobile title nor an author, so the first is expected to repeat the
  // title and the second to be empty.
  expect((items as Items)['Posts']![first._iid]).toMatchObject({ title, mobileTitle: title, author: '' })
})

// The planned time is one minute from now. A fixed time would pass one day, and the post would no
// longer be planned.
test.each([
  ['deleted', { deleted: true }],
  // Older addresses name posts by their ids, and for an id the service also answers with these.
  ['a draft', { draft: true }],
  ['planned for later', { scheduled: { iso: new Date(Date.now() + 60_000).toISOString() } }],
])('of a post that is %s, nothing is shown', (_, more) => {
  const { items } = transformSinglePost({}, { item: { _iid: 'one', title: 'Soon', ...more } }, place, around)
  // The empty list marks a post that doesn't exist. shownPost turns it into null, which differs
  // from undefined for data that hasn't arrived.
  expect(items).toEqual({ Posts: { one: [] } })
})

// Without an item there is no id, so "-1" takes its place. The part still gets a location that
// leads to the empty list, and so counts as answered.
test('an unknown post leaves nothing', () => {
  const unknown = transformSinglePost({}, { items: [] }, place, around)
  expect(unknown.items).toEqual({ Posts: { '-1': [] } })
  expect(unknown['part']).toEqual(['Posts', '-1'])
})

test('a text outside a post shows its pictures, and nothing in it can run', () => {
  // The stub says no to every question about support, so the result doesn't depend on what the
  // test environment offers.
  vi.stubGlobal('CSS', { supports: () => false })
  skinsMap.addBatch(richTextSkins)
  const MediaText = componentClass(MediaRichText) as never
  const site = { texts: { play: 'Play' }, mayLoadOutside: true }
  const text = `<p onclick="x()">Fire</p>${widget('WPhoto', { dataQuery: '#a' })}`
  // The text refers to "#a", and the entry has the id without the "#". Its uri becomes
  // "/media/a.jpg" through mediaAddress.
  const compData = { text, componentDataList: [{ id: 'a', uri: 'a.jpg', width: 3, height: 2 }] }
  const props = {
    id: 'text',
    styleId: 's',
    isDebugMode: true,
    structure: {},
    site,
    compData,
    mediaAddress: (path: string) => `/media/${path}`,
  }
  const drawn = renderToString(createElement(MediaText, props))
  // The expected markup stops after the file's name, which leaves open what follows in the address
  // and the tag.
  expect(drawn).toContain('<p>Fire</p><img src="/media/a.jpg')
})

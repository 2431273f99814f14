/*
 * Checks the tag rules on plain payloads, without a site or a browser. Small builders write the
 * tags, and each table row pairs an input or a result with the tags or text expected of it. In the
 * tables for setters, converters and addresses the functions run while the table is built, so an
 * exception there stops the whole file from loading instead of failing one case. The merging,
 * markup and picture tables pass their input on and call the function inside the test. Lists are
 * compared by position, so the order of tags counts as much as their content.
 */
import { expect, test } from 'vitest'
import {
  addMetaTag,
  addSchema,
  convertDynamicPageModel,
  convertPlatformLinksModel,
  convertPlatformMetaTagsModel,
  convertSeoModel,
  convertTpaModel,
  convertUrlMultilingual,
  filterPageLevelTags,
  getSchemas,
  getStaticMarkup,
  getTitle,
  getValueByIdentifier,
  renderToStaticMarkup,
  resolvePayload,
  type SeoTag,
  sanitizeUrl,
  setCanonical,
  setDescription,
  setExternalRouter,
  setIndexable,
  setLinks,
  setTitle,
  type Tags,
  transformQuvImageToPublicURL,
} from '.'

const title = (children: string): SeoTag => ({ type: 'title', children })
/**
 * `more` sets fields beside the attributes, such as `custom` or `disabled`, which matter for
 * merging and for the markup.
 */
const named = (name: string, content: string, more = {}): SeoTag => ({
  type: 'meta',
  props: { name, content },
  ...more,
})
const property = (property: string, content: string): SeoTag => ({ type: 'meta', props: { property, content } })
const link = (rel: string, href: string): SeoTag => ({ type: 'link', props: { rel, href } })
/**
 * A text is taken as it is, so that a case can hold broken JSON such as '{', which JSON.stringify
 * would turn into a valid text in quotes.
 */
const facts = (record: object | string, more = {}): SeoTag => ({
  type: 'script',
  props: { type: 'application/ld+json' },
  children: typeof record === 'string' ? record : JSON.stringify(record),
  ...more,
})
const tags = (...tags: SeoTag[]): Tags => ({ tags })
/**
 * Doubles as the expected result where setCanonical must refuse a value: the old address then
 * stays.
 */
const home = link('canonical', 'https://pots.example/')

test.each([
  [
    'a new value takes the place of the last one',
    setDescription(tags(named('description', 'a'), title('t'), named('description', 'b')), 'c'),
    [title('t'), named('description', 'c')],
  ],
  ['an empty title is none', setTitle(tags(title('t'), home), ''), [home]],
  ['a canonical address is whole', setCanonical(tags(home), '/cups'), [home]],
  ['with a host that has a dot', setCanonical(tags(home), 'https://localhost/cups'), [home]],
  [
    'and may be in any script',
    setCanonical(tags(), 'https://горшки.рф/чашки?lang=ru'),
    [link('canonical', 'https://горшки.рф/чашки?lang=ru')],
  ],
  ['robots read words', setIndexable(undefined, false), [named('robots', 'noindex')]],
  [
    'a known meta tag is replaced, another one added',
    addMetaTag(addMetaTag(tags(named('robots', 'index')), { name: 'robots', content: 'none' }), {
      name: 'color',
      content: 'red',
    }),
    [named('robots', 'none'), named('color', 'red')],
  ],
  [
    'of links with one meaning the last stays, and half ones go',
    setLinks(tags(home, title('t')), [
      { rel: 'canonical', href: 'a' },
      { rel: 'canonical', href: 'b' },
      { rel: 'next' },
    ]),
    [title('t'), link('canonical', 'b')],
  ],
  [
    'a router may say just some things',
    setExternalRouter(tags(title('t'), home), { title: 5, links: [{ rel: 'next', href: '/2' }], metaTags: {} }),
    [title('t'), link('next', '/2')],
  ],
  [
    'a site describes no page',
    filterPageLevelTags(
      '{"tags":[{"type":"meta","props":{"name":"description","content":"x"}},{"type":"title","children":"t"}]}',
    ),
    [title('t')],
  ],
])('%s', (_, payload, expected) => expect(payload.tags).toMatchObject(expected))

// Layers go from the weakest to the strongest, and mergeKeyOf gives the key by which they replace
// each other. Facts of type Product get the key 'STRUCTURED_DATA - Product', so n: 2 replaces n: 1
// and Person stays. A robots tag without a content fails isOfKind, but its name still leads to the
// key ROBOTS, so the later tag replaces it.
test.each([
  [
    'the later title stands at its own place',
    [tags(title('A'), named('description', 'x')), tags(title('B'))],
    [named('description', 'x'), title('B')],
  ],
  [
    'a layer with free tags replaces all earlier ones, and added facts',
    [
      tags(named('a', '1', { custom: true }), facts({ a: 1 }, { allowMultiple: true })),
      tags(named('b', '2', { custom: true })),
    ],
    [named('b', '2', { custom: true })],
  ],
  [
    'facts of one type replace each other',
    [
      tags(facts({ '@type': 'Product', n: 1 }), facts({ '@type': 'Person' })),
      tags(facts({ '@type': 'Product', n: 2 })),
    ],
    [facts({ '@type': 'Person' }), facts({ '@type': 'Product', n: 2 })],
  ],
  [
    'a robots tag without a content counts as one',
    [tags({ type: 'meta', props: { name: 'robots' } }), tags(named('robots', 'index'))],
    [named('robots', 'index')],
  ],
  ['a layer that is none is empty', [null, { tags: 'no' } as never, tags(null as never, title('t'))], [title('t')]],
])('%s', (_, layers, expected) => expect(resolvePayload(layers)).toEqual({ tags: expected }))

// Entities are not decoded inside a script element, so the facts need JSON escapes for the angle
// brackets, which a JSON parser reads back as the same characters. The text 'false' does not
// switch a tag off, although it is truthy.
test.each([
  [
    'texts and values are escaped',
    tags(title('Cups & <b>'), named('a', `"it's"`)),
    `<title>Cups &amp; &lt;b&gt;</title>\n<meta name="a" content="&quot;it's&quot;"/>`,
  ],
  [
    'facts cannot end their script',
    tags(facts({ a: '</script><script>' })),
    '<script type="application/ld+json">{"a":"\\u003C/script\\u003E\\u003Cscript\\u003E"}</script>',
  ],
  [
    'what is no fact is not written',
    tags(facts('null'), facts('0'), facts('{'), { type: 'script', props: {}, children: 'alert()' }),
    '',
  ],
  [
    'attributes are words for values, and run nothing',
    tags({ type: 'link', props: { rel: 'a', 'x"y': '1', 'a b': '2', onload: 'alert()', size: 3 } }),
    '<link rel="a"/>',
  ],
  [
    'a tag that is switched off stays away',
    tags(named('a', '1', { disabled: true }), named('b', '2', { disabled: 'false' })),
    '<meta name="b" content="2"/>',
  ],
])('%s', (_, payload, expected) => expect(getStaticMarkup(payload)).toBe(expected))

test('whoever edits a page sees switched-off tags too', () => {
  // The length counts tags, as the result is a list here and not the joined text of
  // getStaticMarkup.
  expect(renderToStaticMarkup(tags(named('a', '1', { disabled: true })), { allowDisabled: true })).toHaveLength(1)
})

test('facts are added one by one, and read back', () => {
  // reduce also hands addSchema an index and the whole list, so further parameters of that
  // function would receive them here.
  const payload = [{ a: 1 }, [2], { b: 3 }].reduce(addSchema, tags(facts('{')) as never)
  // The broken '{' is read back as an empty record and keeps its place, whereas the list [2]
  // leaves nothing.
  expect(getSchemas(payload)).toEqual([{}, { a: 1 }, { b: 3 }])
  // Plain objects inherit 'constructor'. Were it found in `kinds`, valueOf would pass isOfKind a
  // function without a label, and Object.entries would throw.
  expect([getTitle(payload), getValueByIdentifier(payload, 'constructor')]).toEqual([undefined, undefined])
})

// Of two applications the later title wins, yet the site name that just the first one gives is
// kept, and OgSITEname shows that case does not matter. Site code's 'og:type' remains a property,
// while 'fb:app' is written as a name. Half pairs, null and the type iframe are dropped without an
// error.
test.each([
  [
    'a router page',
    convertDynamicPageModel({ title: 'T', description: 'd', metaTags: { robots: 'none', 'og:image': 'i' } }),
    [named('description', 'd'), named('robots', 'none'), property('og:image', 'i'), title('T')],
  ],
  ['one that hides from robots', convertDynamicPageModel({ noIndex: 'true' }), [named('robots', 'noindex')]],
  ['one without anything', convertDynamicPageModel({}), []],
  [
    'applications',
    convertTpaModel({
      a: { compData: { meta: { title: 'A', OgSITEname: 's' } } },
      b: { compData: { meta: { title: 'B', ogImageWidth: '5', prevLink: '/1', color: 'red' } } },
      c: null,
    }),
    [
      title('B'),
      property('og:site_name', 's'),
      property('og:image:width', '5'),
      link('prev', '/1'),
      named('color', 'red'),
    ],
  ],
  [
    'site code',
    convertPlatformMetaTagsModel([
      { property: 'og:type', content: 'x' },
      { property: 'fb:app', content: 'y' },
      { name: 'a' },
      { content: 'z' },
      null,
    ]),
    [property('og:type', 'x'), named('fb:app', 'y')],
  ],
  [
    'links of site code',
    convertPlatformLinksModel([{ rel: 'next', href: '/2' }, { rel: 'prev' }]),
    [link('next', '/2')],
  ],
  ['the editor', convertSeoModel('{"tags":[{"type":"title","children":"t"},{"type":"iframe"}]}'), [title('t')]],
  ['an editor that said nothing', convertSeoModel('{}'), []],
])('tags come from %s', (_, payload, expected) => expect(payload).toEqual({ tags: expected }))

// A second question mark ends the value: 'lightbox=x?y' becomes 'lightbox=x'. A changed language
// keeps its position between c and d.
test.each([
  [
    'of the query only language and picture count',
    sanitizeUrl('https://a.example/b?utm=1&lang=fr&lightbox=x?y'),
    'https://a.example/b?lang=fr&lightbox=x',
  ],
  [
    'the name of the page stays in older addresses',
    sanitizeUrl('https://a.example/?utm=1#!pots/c1'),
    'https://a.example/#!pots/c1',
  ],
  ['a query without them goes', sanitizeUrl('https://a.example/b?utm=1'), 'https://a.example/b'],
  ['a language is added', convertUrlMultilingual('/b', 'fr'), '/b?lang=fr'],
  ['or changed', convertUrlMultilingual('/b?c=1&lang=en&d=2', 'fr'), '/b?c=1&lang=fr&d=2'],
  ['behind an empty query too', convertUrlMultilingual('/b?', 'fr'), '/b?lang=fr'],
])('%s', (_, address, expected) => expect(address).toBe(expected))

/**
 * The fragment holds the size, 40 by 30. The path holds the stored file first and the visible name
 * after it.
 */
const image = 'quv:image://v1/a1b2.jpg/Red%20cup.jpg#originWidth=40&originHeight=30'
// The older form has its size in the path as 40_30, and without a visible name the stored file's
// name ends the address. Without a size there is nothing to put after w_ and h_, so the result is
// null.
test.each([
  ['by its name', image, 'https://static.example/media/a1b2.jpg/v1/fill/w_40,h_30,al_c,q_80/Red%20cup.jpg'],
  [
    'in the older form',
    'image://v1/a1b2.png/40_30/',
    'https://static.example/media/a1b2.png/v1/fill/w_40,h_30,al_c/a1b2.png',
  ],
  ['not without its size', 'quv:image://v1/a1b2.jpg/cup.jpg', null],
])('a picture of the media store is found %s', (_, item, address) =>
  expect(transformQuvImageToPublicURL(item, 'https://static.example/media')).toBe(address),
)

/*
 * Sends small lists of tags through resolveWithPatterns and compares what comes out, so merging,
 * filling in, robots, picture sizes and filtering are tested together. The helpers build tags, and
 * fill puts them into a single layer and resolves them without the strict mode. factsFrom goes one
 * step further and parses the structured data that results. The cases share no changing state, so
 * their order doesn't matter.
 */
import { expect, test } from 'vitest'
import { getValueByIdentifier, resolveWithPatterns, type SeoTag, type Tags } from '.'

/**
 * Pictures under this address count as the site's own, as does a bare name like "a.jpg".
 */
const mediaUrl = 'https://static.example/media'
const title = (children: string): SeoTag => ({ type: 'title', children })
const named = (name: string, content: string): SeoTag => ({ type: 'meta', props: { name, content } })
const property = (property: string, content: string): SeoTag => ({ type: 'meta', props: { property, content } })
/**
 * The indent of 1 makes JSON.stringify put a space behind each colon, by which structured data is
 * recognized. Without it the text would be filled in like any other.
 */
const facts = (record: object): SeoTag => ({
  type: 'script',
  props: { type: 'application/ld+json' },
  children: JSON.stringify(record, null, 1),
})
const tags = (...tags: SeoTag[]): Tags => ({ tags })
const valuesOf = (payload: Tags, ...names: string[]) => names.map(name => getValueByIdentifier(payload, name))

const fill = (values: Record<string, unknown>, ...given: SeoTag[]) =>
  resolveWithPatterns([tags(...given)], values, { mediaUrl })
const schema = { '@context': 'https://schema.org' }
const factsFrom = (values: Record<string, unknown>, record: object) =>
  JSON.parse(fill(values, facts({ ...schema, ...record })).tags![0]!.children!)

// In the circle, the title "t" takes in og:title's "o", which takes in the title's "t" again.
// There the repeated name is empty, which gives "tot". "{{constructor}}" shows that inherited
// properties are not fields.
test.each([
  [
    'fields and other tags fill a template',
    { a: 'Cup', b: 'Pots' },
    [title('{{a}} | {{b}}'), property('og:title', '{{@TITLE}}')],
    [title('Cup | Pots'), property('og:title', 'Cup | Pots')],
  ],
  [
    'two tags that refer to each other end',
    {},
    [title('t{{@OG_TITLE}}'), property('og:title', 'o{{@TITLE}}')],
    [title('tot'), property('og:title', 'oto')],
  ],
  ['a tag that nobody filled in goes, a title stays', {}, [title('{{constructor}}'), named('a', '{{a}}')], [title('')]],
  ['a field is no template', { a: '{{b}} $&', b: 'x' }, [title('{{a}}')], [title('{{b}} $&')]],
  [
    'the site decides whether robots may come',
    { 'site.index': false },
    [named('robots', 'index')],
    [named('robots', 'noindex')],
  ],
  [
    'pages of a list lead to each other',
    { 'site.nextLink': '/2' },
    [],
    [{ type: 'link', props: { rel: 'next', href: '/2' } }],
  ],
])('%s', (_, values, given, expected) => expect(fill(values, ...given).tags).toEqual(expected))

// Entries of a list become null so that the others keep their places, while an empty property is
// removed. The offer loses its price too, because its url is empty.
test.each([
  ['texts cannot leave their place', { a: '"},\\\r\n' }, { name: '{{a}}' }, { name: '&quot;},\\\r&#010;' }],
  ['nothing stays empty', {}, { name: '{{a}}', list: ['', 1], brand: { name: '' } }, { list: [null, 1], brand: {} }],
  ['what leads nowhere goes whole', { a: 'x' }, { name: '{{a}}', offers: { price: '1', url: '{{b}}' } }, { name: 'x' }],
])('in facts %s', (_, values, record, expected) =>
  expect(factsFrom(values, record)).toEqual({ ...schema, ...expected }),
)

test('facts without an address of their own are none', () => expect(factsFrom({}, { url: '{{a}}' })).toEqual({}))

test('tags from anyone can neither run nor restyle the page', () => {
  const given: SeoTag[] = [
    { type: 'link', props: { rel: ' StyleSheet', href: 'a' } },
    { type: 'meta', props: { onclick: 'a', name: 'b' } },
    { type: 'script', children: 'a' },
  ]
  // The space and capitals in " StyleSheet" must not hide it from the check.
  const strict = resolveWithPatterns([tags(...given)], {}, { mediaUrl, isStrict: true })
  expect(strict.tags).toEqual([
    { type: 'link', props: { rel: '', href: 'a' } },
    { type: 'meta', props: { name: 'b' } },
  ])
  // Without the strict mode all three tags remain; only their number is checked here.
  expect(fill({}, ...given).tags).toHaveLength(3)
})

const crop = (size: string, mode = 'fill') => `${mediaUrl}/a.jpg/v1/${mode}/${size},al_c/a.jpg`
// The large picture keeps its proportions: 4500 × 2500 / 6000 = 1875.
test.each([
  ['a large one is made smaller', 'a.jpg', ['6000', '4500'], [crop('w_2500,h_1875'), '2500', '1875']],
  ['a small one keeps its size', 'a.jpg', ['1200', '630'], [crop('w_1200,h_630'), '1200', '630']],
  ['one of unknown size is fitted', `${mediaUrl}/a.jpg`, [], [crop('w_2500,h_1330', 'fit'), undefined, undefined]],
  [
    'one from elsewhere stays',
    'https://other.example/a.jpg',
    ['10', '10'],
    ['https://other.example/a.jpg', '10', '10'],
  ],
  ['a crop stays too', crop('w_1,h_1'), [], [crop('w_1,h_1'), undefined, undefined]],
])('of shared pictures %s', (_, image, sides, expected) => {
  // The first side is the width and the second the height. An empty list adds no size tags, hence
  // the undefined values.
  const sizes = sides.map((side, index) => property(['og:image:width', 'og:image:height'][index]!, side))
  const payload = fill({}, property('og:image', image), named('twitter:image', '{{@OG_IMAGE}}'), ...sizes)
  expect(valuesOf(payload, 'OG_IMAGE', 'OG_IMAGE_WIDTH', 'OG_IMAGE_HEIGHT')).toEqual(expected)
  // Placeholders are filled in before pictures are fitted, so twitter:image holds the old address
  // at first and has to be changed along with og:image.
  expect(payload.tags).toContainEqual(named('twitter:image', expected[0]!))
})

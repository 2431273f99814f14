/*
 * Checks the item types from the outside, mostly through small invented items. Cases about tags go
 * through tagsOf, which joins the templates with the item's values, and then look at the payload
 * or its markup. Cases about single values go through fieldsOf, which asks the adapter alone. The
 * two differ in one way that matters for new cases: tagsOf adds the shared context to the item,
 * while fieldsOf takes the item as it is. The fixtures are shared between tests and varied by
 * spreading, so no test may change them.
 */
import { expect, test } from 'vitest'
import {
  fieldsOfItem,
  getAdapter,
  getPatternBlob,
  getValueByIdentifier,
  type ItemRecord,
  ORDINARY,
  renderToStaticMarkup,
  resolveWithPatterns,
} from '..'

const mediaUrl = 'https://static.example/media'
/**
 * These values show up in the expectations: "Pots" in titles, "Pots Ltd" as brand and seller, "7"
 * in fb:admins.
 */
const context = {
  siteName: 'Pots',
  defaultUrl: 'https://pots.example/x',
  facebookAdminId: '7',
  businessName: 'Pots Ltd',
}
/**
 * The payloads go from the general to the particular: ordinary page, item type, then the item's
 * older tags. A type's title takes the place of the ordinary one, so a product gives "Cup | Pots"
 * and not "Pots". For an unknown type the last two add no tags. The context is spread last and
 * would replace one in the item.
 */
const tagsOf = (itemType: string, itemData: ItemRecord) =>
  resolveWithPatterns(
    [getPatternBlob(ORDINARY), getPatternBlob(itemType), getAdapter(itemType).getLegacySeoBlob(itemData)],
    fieldsOfItem(itemType, { ...itemData, context }, mediaUrl),
    { mediaUrl },
  )
const markupOf = (itemType: string, itemData: ItemRecord) => renderToStaticMarkup(tagsOf(itemType, itemData))
/**
 * The values come back in the order of the keys asked for, with undefined for a key that has no
 * value. An unknown type gets no ordinary fields here, since that fallback is in fieldsOfItem.
 */
const fieldsOf = (itemType: string, item: ItemRecord, ...keys: string[]) => {
  const values = getAdapter(itemType).getData(item, mediaUrl)
  return keys.map(key => values[key])
}
/**
 * Strips the tags around the first script and parses what is left. Without a script the result is
 * undefined, which the cases on events use to tell that there are no facts. Test data must not
 * contain text in angle brackets, as that would be stripped too.
 */
const factsIn = (markup: string[]) => {
  const script = markup.find(tag => tag.startsWith('<script'))
  return script && JSON.parse(script.replace(/<.*?>/g, ''))
}

test('a product has its price, its shelf and its facts beside what every page of the site has', () => {
  const product = {
    name: 'Cup',
    description: 'Red',
    price: { price: 25, discountedPrice: 0, currency: 'EUR' },
    stock: { inStock: false },
    productPageUrl: { base: 'https://pots.example/p', path: 'https://pots.example/p/cup' },
  }
  const markup = markupOf('STORES_PRODUCT', { product })
  // Other tags may be present and the order is free. The discounted price of 0 counts as no
  // discount, so the amount is 25.
  expect(markup).toEqual(
    expect.arrayContaining([
      '<title>Cup | Pots</title>',
      '<link rel="canonical" href="https://pots.example/p/cup"/>',
      '<meta property="product:price:amount" content="25"/>',
      '<meta property="og:availability" content="out of stock"/>',
      '<meta property="fb:admins" content="7"/>',
      '<meta property="og:type" content="product"/>',
    ]),
  )
  // This comparison is complete: a leftover fact, such as an empty image for this product without
  // pictures, would fail it.
  expect(factsIn(markup)).toEqual({
    '@context': 'https://schema.org/',
    '@type': 'Product',
    name: 'Cup',
    description: 'Red',
    brand: { '@type': 'Thing', name: 'Pots Ltd' },
    offers: {
      '@type': 'Offer',
      url: 'https://pots.example/p/cup',
      priceCurrency: 'EUR',
      price: '25',
      availability: 'https://schema.org/OutOfStock',
      seller: { '@type': 'Organization', name: 'Pots Ltd' },
    },
  })
  // A new slug replaces the last part of the product's address, so /p/cup becomes /p/mug, while
  // the product.slug field stays empty.
  const moved = getAdapter('STORES_PRODUCT').updateItemDataWithSlug({ product }, 'mug')
  expect(fieldsOf('STORES_PRODUCT', moved, 'product.url', 'product.slug')).toEqual(['https://pots.example/p/mug', ''])
})

/**
 * Has both an address and a light version, so the first case below shows that these alone bring
 * neither facts nor the link: the settings of the blog must allow them.
 */
const post = { title: 'Clay', postPageUrl: 'https://pots.example/clay', amphtml: 'https://pots.example/clay?amp' }
/**
 * Serves two tabs. It has no title for the discussion tab, which the feed doesn't need.
 */
const members = { group: { details: { title: 'Potters' } }, tabs: { members: 'Who' } }
// Each case expects the title, the robots value, whether there are facts and whether there is a
// link to a light version. The type "constructor" is a name that plain objects inherit, so it
// checks that types are looked up among own properties only.
test.each([
  [
    'a blog post keeps its facts to itself unless the blog tells them',
    'BLOG_POST',
    { post },
    ['Clay', undefined, false, false],
  ],
  [
    'and leads to its light version where there is one',
    'BLOG_POST',
    { post: { ...post, noIndex: true }, postsSettings: { isSchemaEnabled: true, isAmpEnabled: true } },
    ['Clay', 'noindex', true, true],
  ],
  [
    'a post without an address has no facts',
    'BLOG_POST',
    { post: { title: 'Clay' }, postsSettings: { isSchemaEnabled: true } },
    ['Clay', undefined, true, false],
  ],
  ['members of a group are not for robots', 'GROUPS_MEMBERS', members, ['Who | Potters', 'noindex', false, false]],
  ['its feed is', 'GROUPS_FEED', members, ['Potters | Pots', 'index', false, false]],
  [
    'a forum’s post',
    'FORUM_POST',
    { post: { title: 'Why?', refersTo: 'https://pots.example/f' } },
    ['Why? | Pots', 'index', true, false],
  ],
  ['a gallery’s picture', 'PRO_GALLERY_ITEM', { item: { title: 'Bay' } }, ['Bay', 'index', false, false]],
  ['what nobody knows is an ordinary page', 'constructor', {}, ['Pots', undefined, false, false]],
])('%s', (_, itemType, itemData, expected) => {
  const payload = tagsOf(itemType, itemData)
  const markup = renderToStaticMarkup(payload).join()
  const robots = getValueByIdentifier(payload, 'ROBOTS')
  expect([
    getValueByIdentifier(payload, 'TITLE'),
    robots,
    markup.includes('ld+json'),
    markup.includes('amphtml'),
  ]).toEqual(expected)
})

// The keys of the expected record choose the fields to read. Types matter: the video's width stays
// the number 4, while the price and the page's image width come back as text. An empty text and
// undefined differ too, as the site's business name and home page title show.
test.each([
  [
    'a discount is the price',
    'STORES_PRODUCT',
    { product: { price: { price: 25, discountedPrice: 19.5 } } },
    { 'product.price': '19.5', 'product.currency': '' },
  ],
  [
    'a forum’s post without a picture shows its video',
    'FORUM_POST',
    { post: { title: 'a'.repeat(200), videos: [{ src: 'v', width: 4 }] } },
    { 'post.cover.image': 'v', 'post.cover.image.width': 4, 'post.headline': 'a'.repeat(110) },
  ],
  [
    'a group’s post shows the group’s sign',
    'GROUPS_POST',
    { group: { details: { logoUrl: 'l' } }, post: { entity: { body: 'b'.repeat(99) } } },
    { 'post.coverImage.url': 'l', 'group.post.content.60': 'b'.repeat(60) },
  ],
  [
    'of a page’s address only what names the page counts',
    'STATIC_PAGE_V2',
    { context: { defaultUrl: '/a?lang=fr&utm=1' } },
    { 'page.url': '/a?lang=fr', 'site.business.name': '', 'site.homePageTitle': undefined },
  ],
  [
    'older pages fall back to the site’s picture',
    'STATIC_PAGE',
    { context: { siteOgImage: 's', pageName: 'About', siteName: 'Acme', ogImageWidth: 800 } },
    { 'page.image': 's', 'page.title': 'About | Acme', 'page.imageWidth': '800' },
  ],
])('%s', (_, itemType, item, expected) =>
  expect(fieldsOf(itemType, item, ...Object.keys(expected))).toEqual(Object.values(expected)),
)

test('editors are offered some of the fields', () => {
  // The site's keys come first, then those of the type. Nothing removes duplicates, so site.name
  // is found at the start and again after position 19.
  const keys = getAdapter('STATIC_PAGE_V2').getKeys({ exposeBusinessKeys: true })
  expect(keys.slice(0, 2)).toEqual([
    { key: 'site.name', userVisibility: true },
    { key: 'site.url', userVisibility: false },
  ])
  expect(
    keys
      .slice(19)
      .filter(({ userVisibility }) => userVisibility)
      .map(({ key }) => key),
  ).toEqual(['page.name', 'page.url', 'site.name', 'site.image'])
  // The total changes with each field added to the site or to this page type. DEFAULT is a valid
  // name but has no entry among the types, so it gets the shared empty template.
  expect([keys.length, getPatternBlob('DEFAULT')]).toEqual([32, {}])
})

/**
 * The tax rate is a percentage that shows in the single offers but not in the lowest and highest
 * price.
 */
const atVenue = {
  title: 'Firing',
  description: 'Hot',
  created: '2024-05-01',
  eventPageUrl: { base: 'https://pots.example', path: '/firing' },
  mainImage: { id: 'a.jpg', width: 9, height: 8 },
  location: { type: 'VENUE', name: 'Kiln', address: '4 Kiln Lane' },
  scheduling: { config: { startDate: '2024-06-15T10:00:00Z' } },
  registration: {
    ticketing: {
      lowestTicketPrice: { amount: '9.99' },
      highestTicketPrice: { amount: '20' },
      config: { taxConfig: { rate: '10' } },
    },
  },
}
/**
 * A limit of 0 per checkout means sold out.
 */
const tickets = [
  { price: { amount: '9.99', currency: 'EUR' }, limitPerCheckout: 0 },
  { price: { amount: '20', currency: 'EUR' }, limitPerCheckout: 10 },
]

test('an event tells when, where and for how much', () => {
  const facts = factsIn(markupOf('EVENTS_PAGE', { event: atVenue, tickets }))
  expect(facts).toMatchObject({
    '@type': 'Event',
    name: 'Firing',
    eventStatus: 'https://schema.org/EventScheduled',
    eventAttendanceMode: 'https://schema.org/OfflineEventAttendanceMode',
    location: { '@type': 'Place', name: 'Kiln', address: '4 Kiln Lane' },
    image: { url: `${mediaUrl}/a.jpg/v1/fill/w_9,h_8,al_c/a.jpg`, width: 9 },
    offers: { lowPrice: '9.99', highPrice: '20', offerCount: 2 },
  })
  // Tax of 10 percent is added and rounded to cents: 9.99 becomes 10.989 and then 10.99, and 20
  // becomes 22.
  expect(
    facts.offers.offers.map((offer: { price: number; availability: string }) => [offer.price, offer.availability]),
  ).toEqual([
    [10.99, 'https://schema.org/SoldOut'],
    [22, 'https://schema.org/InStock'],
  ])
})

/**
 * The location is replaced as a whole, so no name or address of the venue is left and the facts
 * must rest on the guest link.
 */
const online = {
  ...atVenue,
  location: { type: 'ONLINE' },
  onlineConferencing: { config: { enabled: true }, session: { config: { guestLink: 'https://meet.example' } } },
}
// Events count as taken if their markup has facts. The case without a date keeps its startDate, so
// it is scheduleTbd alone that holds the facts back; likewise the closed online event still has
// its link.
test.each([
  ['an event online needs a link', online, true],
  [
    'and one that is open',
    { ...online, onlineConferencing: { ...online.onlineConferencing, config: { enabled: false } } },
    false,
  ],
  [
    'one without a date',
    { ...atVenue, scheduling: { config: { ...atVenue.scheduling.config, scheduleTbd: true } } },
    false,
  ],
  ['one without a place', { ...atVenue, location: { type: 'VENUE' } }, false],
  ['no event', undefined, false],
])('whether search engines take it: %s', (_, event, isTaken) =>
  expect(factsIn(markupOf('EVENTS_PAGE', { event })) !== undefined).toBe(isTaken),
)

test('an event’s month is that of the visitor’s clock', () => {
  // Half past ten in the evening UTC on 31 May is June only where clocks are at least an hour and
  // a half ahead, so the expectation depends on the time zone the tests run in. At two hours ahead
  // it is 00:30 on 1 June.
  const event = { scheduling: { config: { startDate: '2024-05-31T22:30:00Z' } } }
  expect(fieldsOf('EVENTS_PAGE', { event }, 'event.month', 'event.status', 'event.tickets.count')).toEqual([
    'June',
    'EventScheduled',
    0,
  ])
  // A date that can't be read gives no month, rather than an error or a text such as "Invalid
  // Date".
  expect(fieldsOf('EVENTS_PAGE', { event: { scheduling: { config: { startDate: 'soon' } } } }, 'event.month')).toEqual([
    undefined,
  ])
})

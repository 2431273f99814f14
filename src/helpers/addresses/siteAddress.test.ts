// Checks how addresses of pages are read and written.
import { expect, test } from 'vitest'
import type { NavigationInfo, UrlFormat } from '../../page/records'
import { parseUrl } from './address'
import type { PageItem, ResolvedSiteData } from './site'
import { getPageUrl, getSiteUrl, normalizeProtocolForSameSite, parseSiteUrl } from './siteAddress'

const BASE = 'https://me.quvsite.example/bakery'
const pages: Record<string, Partial<PageItem>> = {
  home: { pageUriSEO: 'home' },
  about: { pageUriSEO: 'about' },
  app: { pageUriSEO: 'shop', tpaApplicationId: 5 },
  item: { pageUriSEO: 'item-page' },
}
const site = (more: Partial<ResolvedSiteData> = {}, address = BASE): ResolvedSiteData => ({
  urlFormat: 'slash',
  mainPageId: 'home',
  primaryPageId: 'home',
  currentUrlPageId: 'about',
  externalBaseUrl: BASE,
  currentUrl: parseUrl(address),
  isViewerMode: true,
  allPageIds: Object.keys(pages),
  routersConfigMap: { r1: { prefix: 'blog', appDefinitionId: 'x', pages: { post: 'item' } } },
  rendererModel: {},
  serviceTopology: {},
  pagesDataItemsMap: Object.fromEntries(Object.entries(pages).map(([id, page]) => [id, { id, type: 'Page', ...page }])),
  mapFromPageUriSeoToPageId: Object.fromEntries(Object.entries(pages).map(([id, page]) => [page.pageUriSEO!, id])),
  isPermalink: id => id === 'perma',
  ...more,
})

test.each<[string, string, NavigationInfo | null]>([
  ["the site's address is the home page", '', { format: 'slash', pageId: 'home', title: 'home' }],
  ['the first part of the path is the page', '/about', { format: 'slash', pageId: 'about', title: 'about' }],
  [
    'the rest of the path is passed on',
    '/about/2024/may',
    { format: 'slash', pageId: 'about', title: 'about', pageAdditionalData: '2024/may' },
  ],
  [
    'a slash at the end changes nothing in it',
    '/about/2024/may/',
    { format: 'slash', pageId: 'about', title: 'about', pageAdditionalData: '2024/may' },
  ],
  [
    'the page of an app has an inner route, without a slash at its end',
    '/shop/a%20b/%E0/',
    { format: 'slash', pageId: 'app', title: 'shop', tpaInnerRoute: 'a b/%E0' },
  ],
  [
    'a router gets the path after its prefix, without a slash at its end',
    '/blog/2024/may/',
    {
      format: 'slash',
      routerDefinition: { prefix: 'blog', appDefinitionId: 'x', pages: { post: 'item' }, routerId: 'r1' },
      pageAdditionalData: 'blog/2024/may',
      innerRoute: '2024/may',
    },
  ],
  [
    'a page that belongs to a router is not found without it',
    '/item-page',
    { format: 'slash', pageId: '__404__dp', title: 'item-page' },
  ],
  [
    'the name of a built-in property is not a page',
    '/constructor',
    { format: 'slash', pageId: '__404__dp', title: 'constructor' },
  ],
  ['an invalid escape is not decoded', '/%E0', { format: 'slash', pageId: '__404__dp', title: '%E0' }],
  [
    'an item without a page is shown on the current page',
    '/_p/i1/more/parts',
    { format: 'slash', pageItemId: 'i1', pageId: 'about', pageAdditionalData: 'more/parts' },
  ],
  [
    'a zoomed picture is part of the query',
    '/?lightbox=i1&x=1',
    { format: 'slash', pageId: 'home', title: 'home', pageItemId: 'i1', imageZoom: true, queryParams: { x: '1' } },
  ],
  [
    'old addresses with a hash still work',
    '#!About/about/x/y',
    { title: 'About', pageId: 'about', tpaInnerRoute: 'x/y', pageAdditionalData: 'x/y' },
  ],
  ['the reserved address "/app" is not a page', '/app', null],
])('slash: %s', (_, path, expected) => expect(parseSiteUrl(site(), BASE + path)).toEqual(expected))

test('addresses of other sites are not pages', () => {
  const others = ['https://me.quvsite.example/other', 'https://evil.example/bakery', '']
  expect(others.map(address => parseSiteUrl(site(), address))).toEqual([null, null, null])
})

test.each<[string, NavigationInfo, object | undefined, string]>([
  ["the home page has the site's address", { pageId: 'home' }, undefined, '?debug=1&mine=2'],
  ['the home page can have its own address', { pageId: 'home' }, { forceAddPageInfo: true, cleanQuery: true }, '/home'],
  ['the page is the first part of the path', { pageId: 'about' }, { excludedQueryKeys: ['debug', 'mine'] }, '/about'],
  [
    'the parts of an inner route are encoded separately',
    { pageId: 'app', tpaInnerRoute: 'a b/c' },
    { cleanQuery: true },
    '/shop/a%20b/c',
  ],
  [
    "a router's path starts with its prefix",
    { routerId: 'r1', innerRoute: '2024/may' },
    { cleanQuery: true },
    '/blog/2024/may',
  ],
  ["a router's main page has only the prefix", { routerId: 'r1', innerRoute: '/' }, { cleanQuery: true }, '/blog'],
  [
    'a permalink does not contain the page',
    { pageId: 'about', pageItemId: 'perma', pageAdditionalData: 'x' },
    { cleanQuery: true },
    '/_p/perma/x',
  ],
  [
    'a zoomed picture is added to the query',
    { pageId: 'about', pageItemId: 'i1', imageZoom: true },
    undefined,
    '/about?debug=1&mine=2&lightbox=i1',
  ],
])('slash address: %s', (_, info, options, expected) => {
  const current = site({}, `${BASE}/x?debug=1&mine=2&lightbox=old`)
  expect(getSiteUrl(current, info, options)).toBe(BASE + expected)
})

test("in a search engine's copy the page is recognised, and links have no query", () => {
  const copy = 'https://webcache.search.example/search?q=cache:ID:me.quvsite.example/bakery/about+'
  expect(parseSiteUrl(site({}, copy), copy)).toEqual({ format: 'slash', pageId: 'about', title: 'about' })
  expect(getSiteUrl(site({}, copy), { pageId: 'about' })).toBe(`${BASE}/about`)
})

test('a link can keep the current inner route', () => {
  const shown = site({ rootNavigationInfo: { pageAdditionalData: 'blog/2024/may' } })
  expect(getSiteUrl(shown, { routerId: 'r1', innerRoute: 'CURRENT_INNER_ROUTE' })).toBe(`${BASE}/blog/2024/may`)
})

test('with the experiment, links keep only known parameters of the query', () => {
  const rendererModel = { runningExperiments: { bv_removeQueryParams: 'new' } }
  const filtered = site({ rendererModel }, `${BASE}?debug=1&mine=2&a-override=3&-override=4`)
  expect(getSiteUrl(filtered, { pageId: 'about' })).toBe(`${BASE}/about?debug=1&a-override=3`)
})

const hashBang = (address = BASE) => site({ urlFormat: 'hashBang' as UrlFormat }, address)
test('addresses with a hash are written and read', () => {
  const zoomed = { title: 'About', pageId: 'about', pageItemId: 'i1', imageZoom: true }
  const text = getSiteUrl(hashBang(), zoomed)
  expect(text).toBe('https://me.quv.example/bakery#!About/zoom/about/i1')
  expect(parseSiteUrl(hashBang(), `${BASE}#!About/zoom/about/i1`)).toEqual(zoomed)
  expect(parseSiteUrl(hashBang(), '#!About/i1')).toEqual({ title: 'About', pageId: 'home', pageItemId: 'i1' })
  expect(getSiteUrl(hashBang(`${BASE}?debug=1`), { pageId: 'home', query: { lang: 'fr' } })).toBe(
    'https://me.quv.example/bakery?debug=1&lang=fr',
  )
  expect(parseSiteUrl(hashBang(), BASE)).toEqual({ pageId: 'home' })
  expect(parseSiteUrl(hashBang(), 'https://evil.example/x')).toBeNull()
})

test.each<[string, UrlFormat, string, NavigationInfo, string]>([
  ['stays', 'slash', '/about', { pageId: 'about', title: 'about' }, '/about?token=x&a=1'],
  ['goes on', 'slash', '/about', { pageId: 'home' }, '?a=1'],
  ['goes on to the next product', 'slash', '/shop/jug', { pageId: 'app', tpaInnerRoute: 'cup' }, '/shop/cup?a=1'],
  ['stays on a page of a router', 'slash', '/blog/may', { routerId: 'r1', innerRoute: 'may' }, '/blog/may?token=x&a=1'],
  [
    'enlarges a picture',
    'slash',
    '/about',
    { pageId: 'about', pageItemId: 'i1', imageZoom: true },
    '/about?token=x&a=1&lightbox=i1',
  ],
  ['stays', 'hashBang', '#!About/about', { pageId: 'about', title: 'About' }, '?token=x&a=1#!About/about'],
  ['comes', 'hashBang', '', { pageId: 'home' }, '?token=x&a=1'],
  ['goes on', 'hashBang', '#!About/about', { pageId: 'home' }, '?a=1'],
])('who %s (%s, %s) keeps his whole address, or leaves his secrets behind', (_, urlFormat, place, page, expected) => {
  const [path = '', fragment] = place.split('#')
  const current = `${BASE}${path}?token=x&a=1${fragment ? `#${fragment}` : ''}`
  const address = getSiteUrl(site({ urlFormat }, current), page)
  expect(address.replace('quv.example', 'quvsite.example')).toBe(BASE + expected)
})

test('where links leave out the query, services for shares and comments tell the page by its address alone, too', () => {
  const rendererModel = { runningExperiments: { removeQueryParams: 'new' } }
  const came = site({ urlFormat: 'hashBang', rendererModel }, `${BASE}?utm_source=news`)
  const page = { pageId: 'home', queryParams: { utm_source: 'news' } }
  expect(getPageUrl(came, page, { cleanQuery: true })).toBe('https://me.quv.example/bakery')
})

test("addresses of the site get the current page's protocol", () => {
  expect(normalizeProtocolForSameSite(site(), 'http://me.quvsite.example/bakery/about')).toBe(`${BASE}/about`)
  expect(normalizeProtocolForSameSite(site(), 'http://other.example/')).toBe('http://other.example/')
})

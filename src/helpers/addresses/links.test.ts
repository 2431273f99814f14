// Checks the attributes of links of all types.
import { expect, test } from 'vitest'
import { parseUrl } from './address'
import type { LinkData } from './linkData'
import { type RenderedLink, renderImageZoomLink, renderLink } from './links'
import { getLinkUrlFromLinkProps, isExternalLink } from './renderedLinks'
import type { PageItem, ResolvedSiteData } from './site'

/**
 * Expected addresses are built from this, so it must stay free of a trailing slash.
 */
const BASE = 'https://site.example'
/**
 * The spread comes last, so `more` can override the defaults. Without it, the name in the address
 * equals the id, as in "/about" for `about`.
 */
const page = (id: string, more: Partial<PageItem> = {}): PageItem => ({ id, type: 'Page', pageUriSEO: id, ...more })
/**
 * `masterPage` stands for anchors that belong to no particular page. It is missing from
 * `allPageIds` below, and links to its anchors must never lead to "/masterPage".
 */
const items = {
  home: page('home'),
  about: page('about'),
  popup: page('popup', { isPopup: true }),
  shop: page('shop', { tpaApplicationId: 3 }),
  masterPage: page('masterPage'),
}
/**
 * The visitor is on `about`, which is also the primary page, while `home` is the main page and so
 * has the bare base address. With `isPremiumDomain` set, no `rel` below contains "nofollow". There
 * is no cookie, so login links lead to the sign-in page unless a test adds one.
 */
const site: ResolvedSiteData = {
  urlFormat: 'slash',
  mainPageId: 'home',
  primaryPageId: 'about',
  currentUrlPageId: 'about',
  externalBaseUrl: BASE,
  publicBaseUrl: BASE,
  currentUrl: parseUrl(`${BASE}/about`),
  isViewerMode: true,
  isPremiumDomain: true,
  allPageIds: ['home', 'about', 'popup', 'shop'],
  routersConfigMap: { r1: { prefix: 'blog', appDefinitionId: 'x', pages: {} } },
  rendererModel: {},
  serviceTopology: { userFileDomainUrl: 'files.example' },
  pagesDataItemsMap: items,
  mapFromPageUriSeoToPageId: { home: 'home', about: 'about', popup: 'popup', shop: 'shop' },
  // This becomes the first part of a document's host, "meta.files.example".
  getMetaSiteId: () => 'meta',
}
/**
 * Takes any object, because some cases pass types or targets that `LinkData` forbids. The default
 * root has no `routerDefinition`, so an anchor on `about` is addressed through its page item and
 * not through the root.
 */
const render = (link: object, root = { pageId: 'about' }): RenderedLink => renderLink(link as LinkData, site, root)

// `toEqual` ignores keys whose value is undefined but fails on any other extra key, so each row
// lists the complete attributes. In the mail row, "100%25" keeps its escape, while "&" in the
// subject becomes "%26".
test.each<[string, object, RenderedLink]>([
  ['a page', { type: 'PageLink', pageId: items.home }, { href: BASE, target: '_self' }],
  [
    'a link to a popup has its address in a separate attribute',
    { type: 'PageLink', pageId: items.popup },
    { href: 'javascript:void()', target: '_self', 'data-no-physical-url': `${BASE}/popup` },
  ],
  [
    'another site',
    { type: 'ExternalLink', url: 'https://a.example/b' },
    {
      href: 'https://a.example/b',
      target: '_blank',
      rel: 'noopener',
      'data-content': 'https://a.example/b',
      'data-type': 'external',
    },
  ],
  [
    'the site itself',
    { type: 'ExternalLink', url: '/', target: '_self' },
    { href: BASE, target: '_self', rel: '', 'data-content': BASE, 'data-type': 'external' },
  ],
  ['a script address is not a link', { type: 'ExternalLink', url: 'javascript:alert(1)' }, {}],
  [
    'an anchor on this page',
    { type: 'AnchorLink', pageId: items.about, anchorDataId: { id: 'a1', compId: 'c1' } },
    {
      href: `${BASE}/about`,
      target: '_self',
      'data-keep-roots': true,
      'data-anchor-comp-id': 'c1',
      'data-anchor': 'a1',
    },
  ],
  [
    'the texts of a mail are encoded completely',
    { type: 'EmailLink', recipient: ' a&b@c.example ', subject: 'Bread & butter', body: '100%25' },
    {
      href: 'mailto:a%26b@c.example?subject=Bread%20%26%20butter&body=100%25',
      target: '_self',
      'data-content': ' a&b@c.example ',
      'data-type': 'mail',
    },
  ],
  [
    'a phone',
    { type: 'PhoneLink', phoneNumber: '+1 23#4' },
    { href: 'tel:+1%2023%234', 'data-content': '+1 23#4', 'data-type': 'phone' },
  ],
  [
    'a phone with the zero for calls within the country, which others must not dial',
    { type: 'PhoneLink', phoneNumber: '+49 (0)30 123' },
    { href: 'tel:+49%2030%20123', 'data-content': '+49 (0)30 123', 'data-type': 'phone' },
  ],
  [
    'a number sign in a street address is kept',
    { type: 'AddressLink', address: 'Flat #4 & 5' },
    {
      href: 'https://www.google.com/maps?daddr=Flat%20%234%20%26%205',
      target: '_blank',
      rel: 'noopener',
      'data-content': 'Flat #4 & 5',
      'data-type': 'address',
    },
  ],
  [
    'a document',
    { type: 'DocumentLink', docId: 'menu.PDF', indexable: true },
    {
      href: 'https://meta.files.example/documents/menu.PDF?index=true',
      target: '_blank',
      rel: 'noopener',
      'data-type': 'document',
    },
  ],
  [
    'half an emoji is replaced by a valid character',
    { type: 'PhoneLink', phoneNumber: '1\ud83d' },
    { href: 'tel:1%EF%BF%BD', 'data-content': '1\ud83d', 'data-type': 'phone' },
  ],
  [
    'a link to a named window gets "noopener"',
    { type: 'ExternalLink', url: 'https://a.example/b', target: 'shop' },
    {
      href: 'https://a.example/b',
      target: 'shop',
      rel: 'noopener',
      'data-content': 'https://a.example/b',
      'data-type': 'external',
    },
  ],
  ['an unknown type is not a link', { type: 'constructor' }, {}],
  ['a page link without a page is not a link', { type: 'PageLink' }, {}],
])('%s', (_, link, expected) => expect(render(link)).toEqual(expected))

test('a link to a page leaves out what an application was given on this one', () => {
  // One parameter belongs to the application on this page and the other is general. Only the
  // general one may travel on to the next link.
  const here = { ...site, currentUrl: parseUrl(`${BASE}/shop?appSectionParams=red&from=mail`) }
  const hrefOf = (more: object) =>
    renderLink({ type: 'PageLink', pageId: items.shop, ...more } as LinkData, here, { pageId: 'shop' }).href
  expect(hrefOf({})).toBe(`${BASE}/shop?from=mail`)
  // The link's own value must win over "red" from the current address. `pageAddress` sets
  // `hasAppSectionParams` when the link's `queryParams` contain that name.
  expect(hrefOf({ queryParams: { appSectionParams: 'blue' } })).toBe(`${BASE}/shop?appSectionParams=blue&from=mail`)
})

test('a link in a popup to an anchor leads to the page below the popup', () => {
  // The root is a popup and the anchor belongs to `masterPage`, so `anchorPage` takes the page
  // named by `primaryPageId`, here `about`.
  const link = render(
    { type: 'AnchorLink', pageId: items.masterPage, anchorDataId: 'SCROLL_TO_TOP' },
    { pageId: 'popup' },
  )
  // `data-keep-roots` must be absent, because the root is a popup. The component id is empty since
  // the anchor was given as a plain id.
  expect(link).toEqual({
    href: `${BASE}/about`,
    target: '_self',
    'data-anchor-comp-id': '',
    'data-anchor': 'SCROLL_TO_TOP',
  })
})

test('a login link leads to the sign-in page, or directly on if the visitor is signed in', () => {
  const postSignupUrl = 'https://a.example/?y={ifcontext}'
  const link: LinkData = { type: 'LoginToQuvLink', postLoginUrl: '/account', postSignupUrl, dialog: 'createUser' }
  // `originUrl` has to come first in the query for this pattern to match. The dialog "createUser"
  // is sent as the view "sign-up".
  expect(render(link).href).toMatch(/signin\?originUrl=.*view=sign-up/)
  // The name is written with a capital here, while the placeholder is in lower case, so this also
  // checks that case doesn't matter.
  const here = (query: string) => ({ ...site, currentUrl: parseUrl(`${BASE}/about?ifContext=${query}`) })
  // Reads the address for after the sign-up back out of the sign-in address. The empty root is
  // enough, but undefined would make `renderLink` return no attributes.
  const signUp = (query: string) => parseUrl(renderLink(link, here(query), {}).href!).query['postSignUp']
  // "%23abc" is read as "#abc", loses its number sign and is inserted as "abc". "a%26b" is read as
  // "a&b", which isn't purely letters and digits, so the fixed word takes its place.
  expect([signUp('%23abc'), signUp('a%26b')]).toEqual([
    'https://a.example/?y=abc',
    'https://a.example/?y=illegalContextValue',
  ])
  // With this cookie the session counts as valid, and `getLoginLink` returns before it builds the
  // sign-in query.
  const signedIn = { ...site, cookie: 'quvClient=me|||||true|1' }
  expect(renderLink(link, signedIn, {}).href).toBe('/account')
  // An empty address is not the same as none: the link keeps its target, because only undefined
  // makes the renderer return nothing.
  expect(renderLink({ ...link, postLoginUrl: '' }, signedIn, {})).toEqual({ href: '', target: '_self' })
  // A script address is refused even for signed-in visitors, and then the target is left out too.
  expect(renderLink({ ...link, postLoginUrl: 'javascript:alert(1)' }, signedIn, {})).toEqual({})
})

test('links to zoomed pictures have an address, and links to other sites are recognised', () => {
  // The title is passed along but doesn't show up in the address. Only context fields that have a
  // value become words, so one word is expected.
  const link = renderImageZoomLink(site, { pageId: 'about' }, { id: 'i1', title: 'Bread' }, { galleryId: 'g1' })
  expect(link).toEqual({ href: `${BASE}/about?lightbox=i1`, target: '_self', 'data-page-item-context': 'galleryId:g1' })
  const addresses = ['https://a.example', `${BASE}/about`, 'mailto:x', 'javascript:void()', undefined]
  // Mails, the popup placeholder and a missing address count as not external, just like the site's
  // own pages.
  expect(addresses.map(text => isExternalLink(site, text))).toEqual([true, false, false, false, false])
  // The `href` of a popup link is only a placeholder, so the real address has to come from
  // `data-no-physical-url`.
  expect(getLinkUrlFromLinkProps(render({ type: 'PageLink', pageId: items.popup }))).toBe(`${BASE}/popup`)
})

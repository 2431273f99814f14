// Checks what happens when external code follows a link, and what it can read about a link.
import { expect, test } from 'vitest'
import { parseUrl } from '../helpers/addresses/address'
import type { PageItem, ResolvedSiteData } from '../helpers/addresses/site'
import { getRelevantLinkDataFromMenuItem, navigateToLink } from './linkNavigation'

/**
 * The page of an app. Both its id and its address part are 'shop', and the test of an app's route
 * relies on finding it by that id.
 */
const shop: PageItem = { id: 'shop', type: 'Page', pageUriSEO: 'shop', tpaApplicationId: 3 }
/**
 * Holds just the fields that these tests need, hence the cast. The primary page is 'about' while
 * the main page is 'home', so a link to an anchor on 'home' has to navigate and not scroll. The id
 * 'gone' is absent from `allPageIds`, which makes it the unknown page.
 */
const site = {
  isResolvedSiteData: true,
  urlFormat: 'slash',
  mainPageId: 'home',
  primaryPageId: 'about',
  externalBaseUrl: 'https://site.example',
  publicBaseUrl: 'https://site.example',
  currentUrl: parseUrl('https://site.example/about'),
  isViewerMode: true,
  isPremiumDomain: true,
  allPageIds: ['home', 'about', 'shop'],
  routersConfigMap: { r1: { prefix: 'blog', appDefinitionId: 'x', pages: {} } },
  rendererModel: {},
  serviceTopology: { userFileDomainUrl: 'files.example' },
  pagesDataItemsMap: { shop },
  mapFromPageUriSeoToPageId: { shop: 'shop' },
  // This id and `userFileDomainUrl` together form the host in the expected document address,
  // meta.files.example.
  getMetaSiteId: () => 'meta',
} as unknown as ResolvedSiteData

/** Follows a link, and lists everything that happened. */
function follow(link: Record<string, unknown>): unknown[] {
  // One flat list takes page requests, scrolls, addresses and error messages in the order in which
  // they happen, so a test also notices an action too many.
  const done: unknown[] = []
  const running = {
    getSiteData: () => site,
    // The arguments are spread, so flags after the request become entries of their own. A plain
    // page link gives one entry, a link to a route gives three.
    navigateToPage: (...request: unknown[]) => void done.push(...request),
    scrollToAnchor: (id: string) => void done.push(`scroll to ${id}`),
    registerNavigationComplete: () => {},
  }
  const location = {
    // A setter, because followers leave the page by assigning `href`. The assignment is recorded
    // and nothing is loaded.
    set href(address: string) {
      done.push(address)
    },
  }
  // Records the target next to the address, since the document link must open in '_self'.
  const open = (address?: string | URL, name?: string) => (done.push(address, name), null)
  navigateToLink(running, link, { window: { location, open }, onError: ({ error }) => done.push(error.message) })
  return done
}

// Each row has a title, a link and the complete list of what must happen. An empty list means that
// nothing happened, not even an error. The row with 'constructor' guards the lookup of followers:
// a plain property access would find the inherited function of that name and call it.
test.each<[string, Record<string, unknown>, unknown[]]>([
  ['a page', { type: 'PageLink', pageId: '#home' }, [{ pageId: 'home' }]],
  ['an unknown page', { type: 'PageLink', pageId: '#gone' }, ['Page id "gone" was not found.']],
  ['a page link without its page', { type: 'PageLink' }, ['missing pageId property for PageLink']],
  ['an anchor here', { type: 'AnchorLink', pageId: '#masterPage', anchorDataId: 'a1' }, ['scroll to a1']],
  [
    'an anchor elsewhere',
    { type: 'AnchorLink', pageId: 'home', anchorDataId: '#a1' },
    [{ pageId: 'home', anchorData: '#a1' }],
  ],
  ['a phone', { type: 'PhoneLink', phoneNumber: '123' }, ['tel:123']],
  [
    'a file opens in this window',
    { type: 'DocumentLink', docId: 'a.pdf' },
    ['https://meta.files.example/documents/a.pdf', '_self'],
  ],
  ['a link to another site', { type: 'ExternalLink', url: 'https://a.example' }, []],
  ['a link whose type is the name of a built-in property', { type: 'constructor' }, []],
])('following %s', (_, link, expected) => expect(follow(link)).toEqual(expected))

// With `isTpaRoute`, `routerId` holds the id of a page and not of a router. The link is first
// rendered to an address and then parsed back, so this covers both directions.
test("following a link to a route of an app's page", () => {
  const [request] = follow({ type: 'DynamicPageLink', routerId: 'shop', isTpaRoute: true, innerRoute: 'cups/1' })
  expect(request).toMatchObject({ pageId: 'shop', tpaInnerRoute: 'cups/1' })
})

test('following a link to a route of a router', () => {
  // `r1` is the key in `routersConfigMap`, while its prefix there is 'blog'. The definition that
  // comes back must carry the key again.
  const [request, ...flags] = follow({ type: 'DynamicPageLink', routerId: 'r1', innerRoute: 'may', anchorDataId: 'a1' })
  expect(request).toMatchObject({ innerRoute: 'may', anchorData: 'a1', routerDefinition: { routerId: 'r1' } })
  // Following a route passes two explicit flags after the request, unlike following a page link.
  expect(flags).toEqual([false, false])
})

test('external code gets only the public fields of a link', () => {
  // Neither `id` nor `body` may reach external code.
  const mail = { id: 'l1', type: 'EmailLink', recipient: 'a@b.example', body: 'secret' }
  // Here the page is a whole record instead of an id. It must come out as a reference, '#about'.
  const page = { id: 'l2', type: 'PageLink', pageId: { id: 'about', type: 'Page' } }
  const login = { id: 'l3', type: 'LoginToQuvLink', postLoginUrl: '/' }
  expect([mail, page, login].map(link => getRelevantLinkDataFromMenuItem({ link }))).toEqual([
    { type: 'EmailLink', recipient: 'a@b.example' },
    { type: 'PageLink', pageId: '#about' },
    {},
  ])
})

/*
 * Runs the whole path from a site's models to its head tags. siteAt builds a site for one page,
 * $read takes computed values such as seoTags from it, and calls on seoChanges or a new navigation
 * alter the site before the next read. Effects that work on their own are awaited with vi.waitFor,
 * whereas renderOnServer starts the request for applications' tags itself and answers it at once.
 * The last table checks a plain function on addresses.
 */
import { expect, test, vi } from 'vitest'
import { parseUrl } from '../../helpers/addresses/address'
import type { FunctionLibrary } from '../../model-runtime'
import { testSite } from '../../view-model/testSite'
import { appTagsRequest, awaited, withoutInnerRoute } from './appTags'
import { seoChanges } from './changes'
import { getValueByIdentifier } from './rules'
import { canonicalUrl, pageTitle, seo, seoDescription, seoHeadData, seoTags } from './tags'

type Site = ReturnType<typeof testSite>
/**
 * 'home' has a title of its own that is used as it stands, while 'cups' has just a name, from
 * which 'Cups | Pots' is made. The picture of 10 by 5 lies below the limit of 2500 by 1330, so its
 * size reaches the tags unscaled.
 */
const pages = {
  masterPage: { mainPageId: 'home' },
  home: { type: 'Page', pageUriSEO: 'home', title: 'Home', pageTitleSEO: 'Pots by hand', indexable: true },
  cups: {
    type: 'Page',
    pageUriSEO: 'cups',
    title: 'Cups',
    descriptionSEO: 'Light in the hand',
    indexable: true,
    ogImageRef: { uri: 'a.jpg', width: 10, height: 5 },
  },
}
/**
 * The query stays empty even if the path contains one. A test that depends on parsed parameters
 * uses parseUrl or fills `query` itself.
 */
const at = (path: string) => ({ full: `https://pots.example${path}`, host: 'pots.example', query: {} })
const urlFormatModel = { format: 'slash' }
/**
 * `more` replaces whole top-level entries. A test that passes its own viewerModel loses the
 * default externalBaseUrl and `indexable` with it.
 */
const siteAt = (pageId: string, more: object = {}): Site =>
  testSite({
    rendererModel: { siteInfo: {}, urlFormatModel },
    data: { document_data: pages },
    navigationInfos: { primaryPage: { pageId } },
    currentUrl: at(`/${pageId}?utm=1`),
    viewerModel: { siteDisplayName: 'Pots', externalBaseUrl: 'https://pots.example', indexable: true },
    serviceTopology: { staticMediaUrl: 'https://static.example/media' },
    ...more,
  })
const values = (site: Site, ...names: string[]) => names.map(name => getValueByIdentifier(site.$read(seoTags), name))

test('a page is told by its settings, or by its name', () => {
  expect(values(siteAt('home'), 'TITLE', 'DESCRIPTION', 'ROBOTS')).toEqual(['Pots by hand', undefined, undefined])
  const cups = siteAt('cups', { SeoAspect: { seoReturnedStatusCode: 200 } })
  expect(cups.$read(seo).status).toBe(200)
  // The list is exact, order included, so a further default tag has to be added here. The site was
  // opened with ?utm=1, which the canonical link and og:url must not repeat.
  expect(cups.$read(seo).tagsMarkup).toEqual([
    '<title>Cups | Pots</title>',
    '<meta name="description" content="Light in the hand"/>',
    '<link rel="canonical" href="https://pots.example/cups"/>',
    '<meta property="og:title" content="Cups | Pots"/>',
    '<meta property="og:description" content="Light in the hand"/>',
    '<meta property="og:image" content="https://static.example/media/a.jpg/v1/fill/w_10,h_5,al_c/a.jpg"/>',
    '<meta property="og:image:width" content="10"/>',
    '<meta property="og:image:height" content="5"/>',
    '<meta property="og:url" content="https://pots.example/cups"/>',
    '<meta property="og:site_name" content="Pots"/>',
    '<meta property="og:type" content="website"/>',
  ])
})

test('the owner’s template comes before the page’s own words', () => {
  const seoPatterns = [
    { patternType: 'STATIC_PAGE_V2', content: '{"tags":[{"type":"title","children":"{{site.name}}!"}]}' },
  ]
  const viewerModel = { siteDisplayName: 'Pots', seoPatterns }
  // The template fills in the site's name and gives 'Pots!' for 'cups', while 'home' keeps its
  // pageTitleSEO.
  expect(['home', 'cups'].map(page => siteAt(page, { viewerModel }).$read(pageTitle))).toEqual([
    'Pots by hand',
    'Pots!',
  ])
})

test('an old blog post leads to its light version', () => {
  const currentUrl = at('/single-post/a?lang=fr')
  const { tagsMarkup } = siteAt('cups', { currentUrl, viewerModel: { hasBlogAmp: true } }).$read(seo)
  // The address already has a query, so _amp_ follows an ampersand, which the markup escapes.
  expect(tagsMarkup.at(-1)).toBe('<link rel="amphtml" href="https://pots.example/single-post/a?lang=fr&amp;_amp_"/>')
})

// The main page's path is dropped, as the root leads to the same page. A closing slash, utm and
// lang=xx go too, but the lightbox stays because it names an item on the page.
test.each([
  ['/home', 'home', ''],
  ['/cups/?utm=1', 'cups', '/cups'],
  ['/cups?lang=xx', 'cups', '/cups'],
  ['/cups?lightbox=jug', 'cups', '/cups?lightbox=jug'],
])('the original of %s is the address that the site itself writes', (path, pageId, original) => {
  const info = path.includes('lightbox') ? { pageId, pageItemId: 'jug', imageZoom: true } : { pageId }
  const site = siteAt(pageId, {
    currentUrl: parseUrl(`https://pots.example${path}`),
    navigationInfos: { primaryPage: info },
  })
  expect(site.$read(canonicalUrl)).toBe(`https://pots.example${original}`)
})

test('the first page keeps what the server made of it, until site code names it', () => {
  // A function, because the second half needs a site that has not seen the first half's changes.
  const open = () =>
    siteAt('home', { SeoAspect: { ssrData: { tags: [{ type: 'title', children: 'From the server' }] } } })
  const site = open()
  expect(site.$read(pageTitle)).toBe('From the server')
  // A description from code leaves the server's title alone. Further down, a title from code does
  // take its place.
  seoChanges.setRunTimePageDescription(site, 'home', { value: 'From code', source: 'LANTRY' })
  expect([site.$read(pageTitle), site.$read(seoDescription)]).toEqual(['From the server', 'From code'])
  // After the move to 'cups', and with the server's page marked as left, the server's tags no
  // longer count and the title comes from the new page's data.
  site.setRootNavigationInfos({ primaryPage: { pageId: 'cups' } })
  site.setServersPageLeft(true)
  expect(site.$read(pageTitle)).toBe('Cups | Pots')

  const named = open()
  seoChanges.setRunTimePageTitle(named, 'home', { value: 'From the code', source: 'LANTRY' })
  expect(named.$read(pageTitle)).toBe('From the code')
})

/**
 * The item has a name and no description. The cases expect undefined for the latter, so the page's
 * own text must not fill the gap.
 */
const product = { itemType: 'STORES_PRODUCT', itemData: { product: { name: 'Mug', stock: {} } }, seoData: {} }
// Each row gives a change, the tags to read after it and their values. The change runs on a fresh
// site at 'cups', so rows do not influence each other.
test.each<[string, (site: Site) => void, string[], unknown[]]>([
  [
    'site code wins over applications, and they over nobody known',
    site => {
      // Code speaks before the application does, so the result 'Code' comes from the rank of the
      // source and not from the order of calls.
      seoChanges.setRunTimePageTitle(site, 'cups', { value: 'Code', source: 'LANTRY' })
      seoChanges.setRunTimePageTitle(site, 'cups', { value: 'App', source: 'TPA' })
      seoChanges.setRunTimePageDescription(site, 'cups', { value: 'App', source: 'TPA' })
      // A plain lookup by source would find the inherited 'constructor'. This source must have no
      // effect, so the description stays 'App' although '?' came last.
      seoChanges.setRunTimePageDescription(site, 'cups', { value: '?', source: 'constructor' })
    },
    ['TITLE', 'DESCRIPTION'],
    ['Code', 'App'],
  ],
  [
    'its meta tags replace all others',
    site =>
      seoChanges.setRunTimeMetaTags(site, 'cups', { value: [{ name: 'robots', content: 'none' }], source: 'LANTRY' }),
    ['DESCRIPTION', 'OG_TITLE', 'ROBOTS'],
    [undefined, undefined, 'none'],
  ],
  [
    'an empty list of links leaves none',
    site => seoChanges.setRunTimeLinks(site, 'cups', { value: [], source: 'LANTRY' }),
    ['CANONICAL'],
    [undefined],
  ],
  [
    'what is said of one page is not said of another',
    site => seoChanges.setRunTimePageTitle(site, 'home', { value: 'Code', source: 'LANTRY' }),
    ['TITLE'],
    ['Cups | Pots'],
  ],
  [
    'an item stands for the page',
    site => seoChanges.setRunTimeSeoTags(site, 'cups', product),
    ['TITLE', 'DESCRIPTION'],
    ['Mug | Pots', undefined],
  ],
  [
    'or on it',
    site => seoChanges.setRunTimeSeoTags(site, 'cups', { ...product, asNewPage: false }),
    ['TITLE', 'DESCRIPTION'],
    ['Mug | Pots', undefined],
  ],
  [
    'until it is gone',
    site => {
      seoChanges.setRunTimeSeoTags(site, 'cups', product)
      // The reset has to bring back both the title and the description that the item had hidden.
      seoChanges.resetRunTimeSeoTags(site, 'cups')
    },
    ['TITLE', 'DESCRIPTION'],
    ['Cups | Pots', 'Light in the hand'],
  ],
])('%s', (_, change, names, expected) => {
  // The server's data is there but has no tags, so nothing in it can hide the change under test.
  const site = siteAt('cups', { SeoAspect: { ssrData: {} } })
  change(site)
  expect(values(site, ...names)).toEqual(expected)
})

test('facts add up', () => {
  const site = siteAt('cups')
  seoChanges.setRunTimeSchema(site, 'cups', { value: { a: 1 }, source: 'LANTRY' })
  // A second call adds to the first instead of replacing it, and a list is spread into single
  // records.
  seoChanges.setRunTimeSchema(site, 'cups', { value: [{ b: 2 }], source: 'LANTRY' })
  expect(site.$read(seoHeadData).structuredData).toEqual([{ a: 1 }, { b: 2 }])
})

test('a router speaks for its page, in every version of it', async () => {
  // The picture carries its size in its address as 40_30, from which the crop w_40,h_30 follows.
  const pageHeadData = { title: 'Red cups', noIndex: true, metaTags: { 'og:image': 'image://v1/b.png/40_30/b.png' } }
  const site = siteAt('cups', {
    navigationInfos: { primaryPage: { pageId: 'cups', pageHeadData } },
    ssrModel: { isPageLeft: true },
    SeoAspect: {},
  })
  // site.seo is set some time after the site is made, so the reads wait for it.
  await vi.waitFor(() => expect(site.seo).toBeDefined())
  expect(values(site, 'TITLE', 'ROBOTS', 'OG_IMAGE')).toEqual([
    'Red cups',
    'noindex',
    'https://static.example/media/b.png/v1/fill/w_40,h_30,al_c/b.png',
  ])
  // The new data replaces the old as a whole. Without noIndex the robots tag says 'index', rather
  // than keeping 'noindex' from 'Red cups' or disappearing.
  site.setRootNavigationInfos({ primaryPage: { pageId: 'cups', pageHeadData: { title: 'Blue cups' } } })
  expect(values(site, 'TITLE', 'ROBOTS')).toEqual(['Blue cups', 'index'])
})

test('frames hear of a new title', async () => {
  const told: object[] = []
  const frame = { sendPostMessage: (message: object) => void told.push(message) }
  const site = siteAt('home', {
    SeoAspect: { siteMetadataChangedRegisteredComps: { frame } },
    ssrModel: { isPageLeft: true },
  })
  // The first message arrives later, so it is awaited. The one after the navigation is expected at
  // once.
  await vi.waitFor(() => expect(told).toHaveLength(1))
  site.setRootNavigationInfos({ primaryPage: { pageId: 'cups' } })
  const params = { title: 'Cups | Pots', description: 'Light in the hand' }
  expect(told[1]).toEqual({ intent: 'addEventListener', eventType: 'SITE_METADATA_CHANGED', params })
})

test('with "seoDebug" in the address each step is kept', async () => {
  const site = siteAt('cups', { currentUrl: { ...at('/cups'), query: { seoDebug: 'true' } }, SeoAspect: {} })
  // Read anew on each call, as debugInfo may not exist yet and grows while the test runs.
  const steps = () => (site.$model['SeoAspect'].debugInfo?.client ?? []) as { method?: string }[]
  // Waiting for five entries makes sure that the first steps are over before the title changes.
  // One step more or less at the start would change this number.
  await vi.waitFor(() => expect(steps()).toHaveLength(5))
  seoChanges.setRunTimePageTitle(site, 'cups', { value: 'Code', source: 'LANTRY' })
  expect(steps().map(({ method }) => method)).toContain('set')
})

/**
 * The name equals ownApplications.video.name, so this stands for the platform's own player.
 */
const videoApp = {
  appDefinitionName: 'Quv Video',
  widgets: { player: { widgetId: 'player', componentFields: { useSsrSeo: true } } },
}
/**
 * The arguments of `fetch` are told by position: the fourth takes the answer, the fifth an error.
 * One of them is called before `fetch` returns, so the tests can check results without waiting.
 */
function renderOnServer(answer: string | Error) {
  const fetch = vi.fn(
    (_: string, __: unknown, ___: string, arrived: (text: string) => void, failed: (error: unknown) => void) =>
      typeof answer === 'string' ? arrived(answer) : failed(answer),
  )
  const captureError = vi.fn()
  // The chain has to be complete: the node 'video' leads by '#item' to its data, applicationId 5
  // leads to videoApp in clientSpecMap, and widgetId picks 'player' there. The node's styleId
  // leads to the style that holds the channel's id.
  const site = siteAt('cups', {
    nodes: { cups: {}, video: { componentType: 'Box', dataQuery: '#item', styleId: 'look' } },
    data: {
      document_data: { ...pages, item: { type: 'TPAWidget', applicationId: 5, widgetId: 'player' } },
      theme_data: {
        look: {
          type: 'TopLevelStyle',
          style: { properties: { param_font_channelId: '"0123456789abcdef0123456789abcdef"' } },
        },
      },
    },
    rendererModel: { siteInfo: {}, urlFormatModel, seo: true, metaSiteId: 'm', clientSpecMap: { 5: videoApp } },
    tpaSeoInfoServiceUrl: 'https://pots.example/_api/seo',
    ssrModel: { isInSSR: true },
    SeoAspect: { fetchTpaDataStatus: 'INITIAL' },
    library: { fetch, captureError } as unknown as FunctionLibrary,
  })
  // The mock answers inside this call, so the site returned below already holds the outcome.
  site.$startEffects([appTagsRequest])
  return { site, fetch, captureError }
}

test('a server asks applications once what they show', () => {
  const { site, fetch } = renderOnServer(
    '{"applicationsSeoData":{"a":{"compData":{"meta":{"title":"Film","canonical":""}}}},"status":404}',
  )
  expect(fetch).toHaveBeenCalledOnce()
  const [address, options] = fetch.mock.calls[0] as unknown as [string, { body: string }]
  // The style holds 32 hexadecimal digits in quotes. They come out without quotes, grouped by
  // hyphens as 8-4-4-4-12, in place of the default channel of ownApplications.video.
  expect([address, JSON.parse(options.body).tpaDataRequests[0].dataNode.referenceId]).toEqual([
    'https://pots.example/_api/seo?metaSiteId=m',
    '01234567-89ab-cdef-0123-456789abcdef',
  ])
  // The application's title stands without the site's name. Its empty canonical address counts for
  // nothing, so the page's own stays, and the 404 in the answer becomes the page's status.
  expect([site.$read(pageTitle), site.$read(canonicalUrl), site.$read(seo).status]).toEqual([
    'Film',
    'https://pots.example/cups',
    404,
  ])
})

test('a service that fails is reported, and the page goes on', () => {
  const { site, captureError } = renderOnServer(new Error('no'))
  // DONE is reached on failure too, and the title falls back to the page's own.
  expect([captureError.mock.calls.length, site.$model['SeoAspect'].fetchTpaDataStatus, site.$read(pageTitle)]).toEqual([
    1,
    'DONE',
    'Cups | Pots',
  ])
  expect(site.$read(awaited.SeoAspect)).toEqual(['tags'])
})

// The query goes together with the route: '/shop/red-cup?a=1' becomes '/shop'. 'pots' occurs in
// the host alone, which must stay whole. An empty route changes nothing, not even the closing
// slash.
test.each([
  ['an application’s own path', 'https://pots.example/shop/red-cup?a=1', 'red-cup', 'https://pots.example/shop'],
  ['a part of the host stays', 'https://pots.example/shop', 'pots', 'https://pots.example/shop'],
  ['nothing', 'https://pots.example/shop/?a=1', '', 'https://pots.example/shop/?a=1'],
])('taken from an address: %s', (_, address, route, expected) =>
  expect(withoutInnerRoute(address, route)).toBe(expected),
)

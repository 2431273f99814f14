// Checks the site record that external packages use.
import { afterEach, expect, test, vi } from 'vitest'
import { coreUtils, warmupUtils } from '../coreUtils'

// The counters test freezes the clock and the links test replaces window. Both are undone after a
// test, because a leftover window would change how later records are built: detectDevice decides
// between server and browser by whether window exists.
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const { SiteData, siteDataUtils, structuresDescription, quvUrlParser } = warmupUtils
/**
 * Builds one entry of the flat structure, where parent and children are named by id instead of
 * being nested. With the defaults the entry is a leaf that has an empty layout.
 */
const node = (id: string, parent?: string, components: string[] = [], layout = {}) => ({
  id,
  parent,
  components,
  layout,
})
/**
 * Title and address segment both equal the id, so an expected address such as /landing can be read
 * straight from the page id. `more` is spread last and can override them.
 */
const pageItem = (id: string, more: object = {}) => ({ id, type: 'Page', title: id, pageUriSEO: id, ...more })

/**
 * The container starts at y 100 with height 300, so the landing page test can see that y becomes 0
 * while the height stays.
 */
const master = {
  masterPage: node('masterPage', undefined, ['SITE_HEADER', 'PAGES_CONTAINER']),
  SITE_HEADER: node('SITE_HEADER', 'masterPage', [], { fixedPosition: true }),
  PAGES_CONTAINER: node('PAGES_CONTAINER', 'masterPage', [], { y: 100, height: 300 }),
}
/**
 * The page items differ in one flag: landing has isLandingPage, popup has isPopup, and home and
 * item have neither. The tests use them to reach the different branches of navigation and
 * structure.
 */
const document_data = {
  masterPage: { id: 'masterPage', type: 'Document', mainPage: '#home', renderModifiers: { siteWidth: 1000 } },
  home: pageItem('home'),
  landing: pageItem('landing', { isLandingPage: true }),
  popup: pageItem('popup', { isPopup: true }),
  item: pageItem('item'),
}
/**
 * The style `shared` is also defined by the home page below, with another skin. That makes visible
 * which of the two definitions wins when styles are merged.
 */
const theme_data = { THEME_DATA: { color: ['#fff', '#000'], font: ['a'] }, shared: { skin: 'master' } }

/**
 * `more` replaces whole top-level entries, it does not merge into them. With `currentUrl: { query
 * }` the record has no host or path, and with its own `pagesData` it has no home page. The
 * module-level objects go in by reference, so a write through the record also changes them for
 * later tests.
 */
function create(more: object = {}) {
  const site = new SiteData({
    rendererModel: {
      siteInfo: { siteId: 's', documentType: 'UGC' },
      siteMetaData: { adaptiveMobileOn: true },
      premiumFeatures: ['HasDomain'],
      clientSpecMap: {},
      pageList: {
        mainPageId: 'home',
        pages: ['home', 'landing', 'popup', 'item'].map(pageId => ({ pageId, pageUriSEO: pageId })),
      },
    },
    publicModel: { externalBaseUrl: 'https://bakery.example', deviceInfo: {} },
    urlFormatModel: { format: 'slash', forbiddenPageUriSEOs: ['app'] },
    serviceTopology: {},
    requestModel: {},
    currentUrl: {
      full: 'https://bakery.example/',
      protocol: 'https:',
      host: 'bakery.example',
      path: '/',
      hash: '',
      query: {},
    },
    routers: { configMap: { r: { prefix: 'items', pages: { a: 'item' } } } },
    pagesData: {
      masterPage: { structure: { DESKTOP: master, MOBILE: master }, data: { document_data, theme_data } },
      home: {
        structure: { DESKTOP: { home: node('home') } },
        data: { document_data: {}, theme_data: { shared: { skin: 'page' }, own: {} } },
      },
    },
    ...more,
  }) as Record<string, any>
  return site
}

test('a popup stays open when the page changes, except after a reset', () => {
  const site = create()
  // The two functions are taken off the record and called on their own. This works because they
  // reach the record they were created for and do not depend on `this`.
  const { getAllPossiblyRenderedRoots, setRootNavigationInfo } = site
  setRootNavigationInfo({ pageId: 'home' })
  // Opening the popup fills the popup slot and leaves home as the primary page. The roots
  // therefore list both, while the navigation info is still that of home.
  setRootNavigationInfo({ pageId: 'popup' })
  expect([getAllPossiblyRenderedRoots(), site['getRootNavigationInfo']()]).toEqual([
    ['masterPage', 'home', 'popup'],
    { pageId: 'home' },
  ])
  // The second argument is the reset. It empties the popup slot, so the popup disappears from the
  // roots.
  setRootNavigationInfo({ pageId: 'landing' }, true)
  expect(getAllPossiblyRenderedRoots()).toEqual(['masterPage', 'landing'])
  // The page `item` belongs to a router, so its info gets an index that counts up from 0.
  // Navigating twice with the same additional data 'a' still gives two different values, 'a0' and
  // 'a1'.
  const shown = ['a', 'a'].map(pageAdditionalData => {
    setRootNavigationInfo({ pageId: 'item', pageAdditionalData })
    return site['getRootNavigationInfo']().routersRendererIndex
  })
  expect(shown).toEqual(['a0', 'a1'])
})

test('when a function is replaced, the other functions use the new one', () => {
  const site = create({ screenSize: { width: 1200, height: 800 } })
  const answers = () => ['getSiteWidth', 'getSiteX', 'getViewMode', 'getQuvTopAdHeight'].map(name => site[name]())
  // The site is 1000 wide on a screen of 1200, so its left edge is at (1000 - 1200) / 2 = -100.
  expect(answers()).toEqual([1000, -100, 'DESKTOP', 50])
  // Only this one function is replaced. The four answers change with it, because the functions
  // look up isMobileView on the record at the time of the call.
  site['isMobileView'] = () => true
  expect(answers()).toEqual([320, 0, 'MOBILE', 38])
  // The extra x must not show up in what getScreenSize returns, since toEqual would fail on an
  // additional property.
  site['updateScreenSize']({ width: 1000, height: 700, x: 5 })
  expect(site['getScreenSize']()).toEqual({ width: 1000, height: 700 })
})

// The rows set device and address against each other, and the address wins. The two spellings of
// the parameter show that its case does not matter.
test.each([
  ['phones get the mobile view', {}, 'smartphone', true],
  ['the address can turn the mobile view off', { showMobileView: 'false' }, 'smartphone', false],
  ['the address can turn the mobile view on', { SHOWMOBILEVIEW: 'true' }, 'desktop', true],
])('%s', (_, query, deviceType, expected) => {
  const site = create({ currentUrl: { query }, publicModel: { deviceInfo: { deviceType } } })
  expect(site['isMobileView']()).toBe(expected)
  // A view set by code wins over both the device and the address.
  site['setMobileView'](!expected)
  expect(site['isMobileView']()).toBe(!expected)
})

test('given flags are kept, and missing ones are added', () => {
  const flags: Record<string, unknown> = { isZoomAllowed: false }
  // The test keeps its own reference to the flags and looks at that object afterwards, so it also
  // proves that the constructor completes it in place. Without a publicModel, initQuvCode becomes
  // false.
  create({ renderFlags: flags, publicModel: undefined })
  expect(flags).toMatchObject({
    isZoomAllowed: false,
    isPlayingAllowed: true,
    initQuvCode: false,
    siteTransformScale: 1,
  })
})

test('theme, styles, addresses and the site structure', () => {
  const site = create()
  site['setRootNavigationInfo']({ pageId: 'home' })
  // The number in the name is the index in the list: color_1 gives the second of two colors. Index
  // 40 is past the end, where a color falls back to its own name and a font to undefined.
  expect([site['getColor']('color_1'), site['getColor']('color_40'), site['getFont']('font_40')]).toEqual([
    '#000',
    'color_40',
    undefined,
  ])
  // Both the master page and home define `shared`, and the master page wins. `own` exists in home
  // alone and is still included.
  expect(site['getAllStylesFromPossiblyRenderedRoots']()).toMatchObject({ shared: { skin: 'master' }, own: {} })
  expect(site['getPageUrl']({ pageId: 'landing' })).toBe('https://bakery.example/landing')
  expect(quvUrlParser.parseUrl(site as never, 'https://bakery.example/landing')).toMatchObject({ pageId: 'landing' })
  const { pages, lightboxes, prefixes } = site['getSiteStructureForRmi']()
  // Three of the four page items count as pages, and the popup is listed as a lightbox instead.
  // The router prefix 'items' is reported with a leading slash.
  expect([pages.length, lightboxes, prefixes]).toMatchObject([3, [{ id: 'popup' }], [{ prefix: '/items' }]])
})

test('menus can be created from the site record', () => {
  const item = (refId: string) => ({ type: 'MenuItem', refId, isVisible: true, items: [] })
  // The menu items have no label of their own, so the expected labels must come from the pages
  // their refId points to. The main page gets the bare site address, without a segment.
  const withMenu = { ...document_data, MAIN_MENU: { type: 'Menu', items: [item('#home'), item('#landing')] } }
  const site = create({
    pagesData: { masterPage: { structure: { DESKTOP: master }, data: { document_data: withMenu } } },
  })
  site['setRootNavigationInfo']({ pageId: 'home' })
  const menu = warmupUtils.warmupMenuUtils.getSiteMenu(site as never)
  expect(menu.map(({ label, link }) => [label, link?.render?.href])).toEqual([
    ['home', 'https://bakery.example'],
    ['landing', 'https://bakery.example/landing'],
  ])
})

test('links can be rendered and followed with the site record', () => {
  const site = create()
  site['setRootNavigationInfo']({ pageId: 'home' })
  // Here pageId is the resolved page item, not a string. The navigation below passes the reference
  // '#landing' instead, so both forms are covered.
  const link = { id: 'l', type: 'PageLink', pageId: site['getDataByQuery']('landing') }
  const { linkRenderer, linkUtils } = coreUtils
  expect(linkRenderer.renderLink(link, site as never, site['getRootNavigationInfo']())).toMatchObject({
    href: 'https://bakery.example/landing',
  })
  expect(linkRenderer.isExternalLink(site as never, 'https://bakery.example/landing')).toBe(false)
  const navigateToPage = vi.fn()
  const running = { getSiteData: () => site, navigateToPage } as never
  // The empty window is set after the record was created, so it has no influence on the device
  // detection of this record.
  vi.stubGlobal('window', {})
  linkUtils.navigateToLink(running, { ...link, pageId: '#landing' })
  linkUtils.navigateToPage(running, 'landing', ['home'], false)
  // The two requests together must lead to a single call that carries the page id. Comparing the
  // whole call list would also reveal a second call.
  expect(navigateToPage.mock.calls).toEqual([[{ pageId: 'landing' }]])
})

test('a landing page shows nothing of the master page except the pages', () => {
  const site = create()
  site['setRootNavigationInfo']({ pageId: 'landing' })
  // Filling pagesDataRaw makes the structure functions build the nested components from the flat
  // maps, instead of asking getPageData.
  site['pagesDataRaw'] = { pagesData: site['pagesData'] }
  const find = () => null
  const { structure } = structuresDescription.getOuter(site as never, find)
  // The header is dropped and the container moves from y 100 to 0. No anchors appear, because the
  // container had none before.
  expect(structure!['children']).toEqual([{ id: 'PAGES_CONTAINER', layout: { y: 0, height: 300 } }])
  site['setRootNavigationInfo']({ pageId: 'home' })
  expect(structuresDescription.getOuter(site as never, find).structure!['children']).toHaveLength(2)
})

test('counters, timing and widgets', () => {
  // The clock stands still at 5000 and the session began at 2000, so the loading time is exactly
  // 3000. For the same reason the total is 0 right after switching the page.
  vi.useFakeTimers({ now: 5000 })
  const site = create({ quvBiSession: { initialTimestamp: 2000 } })
  for (const _ of [1, 2]) siteDataUtils.incrementQuvappsRenderCounter(site as never, 'blog')
  expect(site['quvappsRenderCounters']).toEqual({ blog: { general: 2 } })
  expect(site['biData'].getTime().loadingTime).toBe(3000)
  site['biData'].switchPage('next')
  expect([site['quvBiSession'].pn, site['biData'].getPageId(), site['biData'].getTime().totalLoadingTime]).toEqual([
    2,
    'next',
    0,
  ])
  const widgets = site['nativeComponentRegistrar']
  // A widget that failed to load counts as registered but has no component. The name 'constructor'
  // must not count, although plain objects inherit a property of that name.
  widgets.register({ widgetId: 'w', error: true })
  expect([widgets.isRegistered('w'), widgets.getComponent('w'), widgets.isRegistered('constructor')]).toEqual([
    true,
    undefined,
    false,
  ])
})

test('in the preview, the site keeps the address with which it began', () => {
  const site = create({ publicModel: undefined })
  // The path changes before the first call, yet that path decides the result, so the base is fixed
  // by the first call and not at construction. Seven segments are kept and the last one, g, is cut
  // off. The second path has no effect.
  const bases = ['/editor/a/b/c/d/e/f/g', '/elsewhere'].map(path => {
    site['currentUrl'] = { ...site['currentUrl'], path }
    return site['getExternalBaseUrl']()
  })
  expect(bases).toEqual(Array(2).fill('https://bakery.example/editor/a/b/c/d/e/f'))
})

test('packages tell site code about the page, the visitor and the applications', () => {
  const payload = btoa(JSON.stringify({ uid: 'ann', permissions: 'owner' }))
  // The definition id equals the type, so the test can look up an application in the result by its
  // type, as with `public`.
  const app = (type: string, applicationId: number, more = {}) => ({
    type,
    applicationId,
    appDefinitionId: type,
    ...more,
  })
  const clientSpecMap = {
    5: app('sitemembers', 5, { smtoken: 'token' }),
    6: app('siteextension', 6, { instance: `signature.${payload}` }),
    7: app('public', 7, { instance: 'old' }),
  }
  // The defaults are strings, and the type may stand beside the default or in another entry of
  // allOf. The expected values 3 and false show that both are converted to their type.
  const widget = {
    type: 'WidgetDescriptor',
    rootCompId: '#shelf',
    widgetApi: {
      propertiesSchemas: [
        { structure: { rows: { allOf: [{ $ref: '#number' }, { default: '3' }] } } },
        { structure: { isOpen: { allOf: [{ type: 'boolean', default: 'false' }] } } },
      ],
    },
  }
  const site = create()
  // The map is set on the finished record, because passing a rendererModel to `create` would
  // replace the whole default model.
  site['rendererModel'].clientSpecMap = clientSpecMap
  site['pagesData'].masterPage.data.document_data.widget = { id: 'widget', ...widget }
  // The dynamic map has a newer instance for application 7, which must win over the 'old' one in
  // the clientSpecMap.
  site['siteAspectsData'].dynamicClientSpecMap = { globalData: { appInstanceMap: { 7: 'new' } } }
  site['setRootNavigationInfo']({ pageId: 'landing', tpaInnerRoute: 'cups/2' })
  expect(site['getSMToken']()).toBe('token')
  expect(site['getSMbySiteExtensionInstanceForRgi']()).toEqual({ uid: 'ann', permissions: 'owner' })
  expect(site['getAppsDataForRgi']().public).toMatchObject({ applicationId: 7, instance: 'new' })
  expect(site['getAppStudioWidgetProperties']('shelf')).toEqual({ rows: 3, isOpen: false })
  expect(site['getAppStudioWidgetProperties']('none')).toEqual({})
  expect(site['getPageDataForRmi']()).toMatchObject({ currentUrlPageTitle: 'landing', currentPageSEOKeywords: '' })
  expect(site['getNavigationDataForRgi'](false)).toMatchObject({
    currentPageId: 'landing',
    tpaInnerRoute: 'cups/2',
    baseUrl: 'https://bakery.example',
    currentPageFullUrl: expect.stringContaining('https://bakery.example/landing'),
  })
  expect([site['getHubSecurityToken'](), site['getMainPagePath'](), site['isApplicationStudio']()]).toEqual([
    'NO_HS',
    '',
    false,
  ])
})

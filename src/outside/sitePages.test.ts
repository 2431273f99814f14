/*
 * Checks how the owner's menu becomes lists of pages, and how these are grouped by application.
 * One small site serves all tests: its menu has a main page, a page that its application hides
 * from menus, a header with two inner entries and an external link. The first two tests read this
 * menu in the short and the long form. The last one goes through the short form to the pages of
 * application 7, and relies on the site object being the same in both calls.
 */
import { expect, test } from 'vitest'
import type { ResolvedSiteData } from '../helpers/addresses/site'
import { pageService, sitePages } from './sitePages'

const page = (id: string, more: object = {}) => ({ id, type: 'Page', pageUriSEO: id, ...more })
const pages: Record<string, any> = {
  home: page('home'),
  shop: page('shop', { tpaApplicationId: 7, tpaPageId: 'cart$TPA$1' }),
  cups: page('cups', { tpaApplicationId: 7, tpaPageId: 'cups' }),
}
const entry = (label: string, link?: object, items: object[] = []) => ({ label, isVisible: true, link, items })
const to = (id: string) => ({ type: 'PageLink', pageId: pages[id] })
const items = [
  entry('Home', to('home')),
  entry('Shop', to('shop')),
  entry('More', undefined, [entry('Cups', to('cups')), entry('Cart', to('shop'))]),
  entry('Elsewhere', { type: 'ExternalLink', url: 'https://a.example' }),
]
/**
 * Each call makes a new object, which matters where answers are kept by site. 'MAIN_MENU' is not
 * among the pages, so the owner's menu is used.
 */
const site = () => ({
  getDataByQuery: (id: string) => (id === 'CUSTOM_MAIN_MENU' ? { items } : pages[id]),
  getMainPageId: () => 'home',
  getClientSpecMapEntry: (id: number) =>
    id === 7 ? ({ widgets: { w: { appPage: { id: 'cart', hideFromMenu: true } } } } as never) : undefined,
  // The current address has a query, and the expected addresses show that it is not carried over.
  getResolvedSiteData: () =>
    ({
      urlFormat: 'slash',
      externalBaseUrl: 'https://site.example',
      mainPageId: 'home',
      rendererModel: {},
      pagesDataItemsMap: pages,
      currentUrl: { query: { x: '1' } },
    }) as unknown as ResolvedSiteData,
})

// 'Shop' and 'Cart' link to the same page. The filter sees the top level alone, so 'Shop' goes and
// 'Cart' stays below 'More', which has no link and therefore neither title nor id.
test('the pages come in the order of the menu, and those that applications keep out of menus only below others', () => {
  const options = { filterHideFromMenuPages: true, includeIsHomePage: true, includePagesUrl: true }
  expect(sitePages.getSitePagesInfoData(site(), options)).toEqual([
    { title: 'Home', id: 'home', hide: false, isHomepage: true, url: 'https://site.example' },
    {
      isHomepage: false,
      subPages: [
        { title: 'Cups', id: 'cups', hide: false, isHomepage: false, url: 'https://site.example/cups' },
        { title: 'Cart', id: 'shop', hide: false, isHomepage: false, url: 'https://site.example/shop' },
      ],
    },
    { title: 'Elsewhere', hide: false, isHomepage: false },
  ])
  // The call writes the main page's id into the caller's own record.
  expect(options).toMatchObject({ homePageId: 'home' })
})

// Without the filter 'Shop' stays, so there are four entries.
test('longer entries tell of their links', () => {
  expect(sitePages.getSitePagesInfoData(site(), { enhancedInfo: true })).toMatchObject([
    { type: 'PageLink', pageId: '#home', title: 'Home', hidden: false, isHomePage: true, url: 'https://site.example' },
    { type: 'PageLink', isHomePage: false },
    { type: 'MenuHeader', subPages: [{ title: 'Cups' }, { title: 'Cart' }] },
    { type: 'ExternalLink', url: 'https://a.example' },
  ])
})

test('each application has its pages, those below others first', () => {
  const here = site()
  const found = pageService.mapPageToWidgets({ getSiteData: () => here })
  // The inner pages come before their header, not before the whole list: 'Shop' is first, then
  // 'Cups' and 'Cart'. A page that is linked twice is listed twice.
  expect(found['7']!.map(({ pageId }) => pageId)).toEqual(['shop', 'cups', 'shop'])
  expect(pageService.mapPageToWidgets({ getSiteData: () => here })).toBe(found)
})

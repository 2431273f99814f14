// Checks the menus that external packages get.
import { expect, test } from 'vitest'
import type { ResolvedSiteData } from '../helpers/addresses/site'
import { getActiveAnchorInPage, getMenuById, getSiteMenu, type MenuSite } from './siteMenu'

const page = (id: string, more: object = {}) => ({ id, type: 'Page', title: id, pageUriSEO: id, ...more })
/**
 * MAIN_MENU is empty, so getSiteMenu takes the owner's menu. Its entries cover an external
 * address, a link that is still a reference, and an entry for phones with an inner item.
 */
const data: Record<string, any> = {
  MAIN_MENU: { items: [] },
  CUSTOM_MAIN_MENU: {
    items: [
      { label: 'Pots', isVisible: true, link: { type: 'ExternalLink', url: 'https://a.example' }, items: [] },
      { label: 'Old', isVisible: true, link: '#gone', items: [] },
      {
        label: 'Phones',
        isVisibleMobile: true,
        items: [{ label: 'Here', isVisibleMobile: true, link: { type: 'PageLink', pageId: page('home') } }],
      },
    ],
  },
  pages: { items: [{ refId: '#home', isVisible: true }, { refId: '#about' }] },
  '#home': page('home', { hidePage: true }),
}
/**
 * `more` is spread last, so a test can replace a function. Without isMobileView the site counts as
 * a desktop.
 */
const site = (more: Partial<MenuSite> = {}): MenuSite => ({
  getDataByQuery: query => data[query],
  getResolvedSiteData: () => ({ isPremiumDomain: true, externalBaseUrl: 'https://site.example' }) as ResolvedSiteData,
  ...more,
})

// toMatchObject compares the lengths of arrays too, so this also proves that 'Phones', which lacks
// isVisible, is left out. The link '#gone' is a string and becomes an empty record.
test("the owner's menu is returned with its links", () => {
  expect(getSiteMenu(site(), { rendersLinks: true, root: { pageId: 'home' } })).toMatchObject([
    { label: 'Pots', link: { url: 'https://a.example', render: { href: 'https://a.example' } }, isSelected: false },
    { label: 'Old', link: {} },
  ])
})

// The root is the page 'home', so the inner link to it is selected. 'Pots' and 'Old' lack
// isVisibleMobile and drop out.
test('phones show other items, and an item is selected if one of its inner items is', () => {
  const phone = site({ isMobileView: () => true, getRootNavigationInfo: () => ({ pageId: 'home' }) })
  expect(getMenuById('CUSTOM_MAIN_MENU', phone)).toMatchObject([
    { label: 'Phones', items: [{ label: 'Here', isSelected: true }] },
  ])
})

// '#home' is listed because its entry has isVisible, while hidePage on the page itself makes the
// result say isVisible: false. '#about' has no flag and drops out.
test('without a menu by the owner, all pages are listed', () => {
  const pages = site({
    getDataByQuery: query => (query === 'CUSTOM_MAIN_MENU' ? undefined : data[query === 'MAIN_MENU' ? 'pages' : query]),
  })
  expect(getSiteMenu(pages)).toEqual([
    {
      label: 'home',
      isVisible: false,
      isVisibleMobile: false,
      items: [],
      link: { id: '', type: 'PageLink', pageId: '#home' },
    },
  ])
})

// Page and anchor must both match: with the same active anchor, 'about' gives null.
test('the active anchor is found if a menu links to it', () => {
  const items = [{ items: [], link: { type: 'AnchorLink', pageId: { id: 'home' }, anchorDataId: { id: 'a1' } } }]
  const anchor = { activeAnchorComp: { id: 'a1' } }
  expect(['home', 'about'].map(id => getActiveAnchorInPage(anchor, items, id))).toEqual(['a1', null])
})

// Checks the lists of pages and anchors that menus, apps and site code use.
import { expect, test } from 'vitest'
import { testSite } from '../testSite'
import { appPages, mainAndPrimaryPageSummaries, pageAnchorItems, popupPagesList } from './siteMap'

test('popups, pages of apps and anchors are listed', () => {
  // The title doubles as `pageUriSEO`, which is why the page `home` is found under "start" below.
  // `more` comes last and can replace any field.
  const page = (title: string, more = {}) => ({ type: 'Page', title, pageUriSEO: title, ...more })
  const anchor = (compId: string, pageId: string) => ({ type: 'Anchor', compId, metaData: { pageId } })
  const site = testSite({
    data: {
      document_data: {
        masterPage: { mainPageId: 'home' },
        home: page('start'),
        offer: page('offer', { isPopup: true }),
        shop: page('shop', { tpaApplicationId: 7 }),
        gone: page('gone', { tpaApplicationId: 8 }),
        a: anchor('a1', 'home'),
        b: anchor('b1', 'shop'),
      },
    },
    rendererModel: { siteInfo: {}, clientSpecMap: { 7: { appDefinitionId: 'shop-app' } } },
  })
  expect(site.$read(popupPagesList)).toEqual([{ name: 'offer', id: 'offer' }])
  // `gone` must not appear: its application 8 has no entry in `clientSpecMap`, while 7 leads to
  // "shop-app".
  const shop = { name: 'shop', type: 'app', prefix: '/shop', applicationId: 'shop-app' }
  expect(site.$read(appPages)).toEqual({ shop })
  // Anchors are grouped by `metaData.pageId`, so `b` falls to `shop`.
  expect(Object.keys(site.$read(pageAnchorItems, 'home')!)).toEqual(['a'])
  const home = { id: 'home', type: 'Page', pageUriSEO: 'start' }
  // The main page is also the current one, so its record comes twice. `tpaApplicationId` is
  // undefined for it and therefore left out.
  expect(site.$read(mainAndPrimaryPageSummaries)).toEqual([home, home])
})

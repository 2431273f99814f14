/*
 * Checks what the menu gets from the view model: its links, the brightness behind it, and the
 * functions that register its observers. The helper siteWith builds a site with a menu and two
 * anchors, and read takes one of the menu's props from it. Some props are functions themselves, so
 * the tests call what they have read.
 */
import { expect, test } from 'vitest'
import type { SiteProps } from '../../view-model/props/rows'
import { testSite } from '../../view-model/testSite'
import { componentProps, siteProps } from './props'

const anchor = (compId: string, name: string) => ({ type: 'Anchor', compId, name, metaData: { pageId: 'home' } })
/**
 * In the data a comes before b, but on the page it stands lower, at 900 against 400. So the tests
 * show that the list follows the page. A key in more replaces the whole default of that name,
 * nodes included.
 */
const siteWith = (hidden: string[], more: object = {}) =>
  testSite({
    nodes: { menu: { dataQuery: '#menu' }, a: { layout: { y: 900 } as never }, b: { layout: { y: 400 } as never } },
    data: {
      document_data: {
        home: { type: 'Page' },
        menu: { pageTopLabel: 'Up', hiddenAnchorIds: { home: hidden } },
        first: anchor('a', 'A'),
        second: anchor('b', 'B'),
      },
    },
    ...more,
  })
const read = (site: ReturnType<typeof testSite>, name: string) =>
  site.$read((componentProps as Record<string, unknown>)[`VerticalAnchorsMenu.${name}`] as never, 'menu') as any

test.each([
  ['the page from its top down', [], ['Up', 'B', 'A']],
  ['without what the owner hides', ['b', 'PAGE_TOP_ANCHOR'], ['A']],
  ['at least the top', ['a', 'b', 'PAGE_TOP_ANCHOR'], ['Up']],
])('the menu lists %s', (_, hidden, expected) => {
  const items = read(siteWith(hidden), 'getAnchorLinkItems')()
  expect(items.map(({ name }: { name: string }) => name)).toEqual(expected)
  // The pageId of a link holds the data item of the page, not just its id.
  expect(items[0]).toMatchObject({ type: 'AnchorLink', pageId: { id: 'home' } })
})

test('a menu on a page that the visitor leaves keeps the places of that page', () => {
  // The visitor is already at the shop, but the menu belongs to home, and that decides.
  const site = siteWith([], { navigationInfos: { primaryPage: { pageId: 'shop' } } })
  const items = read(site, 'getAnchorLinkItems')()
  expect(items.map(({ name }: { name: string }) => name)).toEqual(['Up', 'B', 'A'])
})

test('the smallest background behind the middle of the menu counts', () => {
  // Each box is top, left, width, height. The middle of the menu is at 300 + 200 / 2 = 400, which
  // lies in both strip and photo. The photo wins with an area of 60000 against 800000. The box
  // below would be smaller still, but starts one pixel too low.
  const boxes = {
    menu: [300, 0, 100, 200],
    strip: [0, 0, 1000, 800],
    photo: [400, 0, 300, 200],
    below: [401, 0, 200, 100],
  }
  // Turns the boxes into one map for each measure. For example, measured(0) gives the tops: menu
  // 300, strip 0, photo 400, below 401.
  const measured = (at: number) => Object.fromEntries(Object.entries(boxes).map(([id, box]) => [id, box[at]]))
  const site = siteWith([], {
    nodes: Object.fromEntries(Object.keys(boxes).map(id => [id, {}])),
    isMobileView: true,
    WindowScrollAspect: { position: { x: 0, y: 0 } },
    LayoutAspect: {
      measureMap: { absoluteTop: measured(0), absoluteLeft: measured(1), width: measured(2), height: measured(3) },
    },
    VerticalAnchorsMenuAspect: {
      colorInfo: {
        'home||strip': { brightness: 1 },
        'home||photo': { brightness: 0 },
        'home||below': { brightness: 0.5 },
      },
    },
  })
  expect(read(site, 'getOverlappingBackgroundBrightness')()).toBe(0)
})

test('pictures wait until a menu wants to know how bright they are', () => {
  const site = siteWith([])
  // Site props are read without a component id. Each one called here gives a function that takes
  // the arguments without the site.
  const call = (name: string, ...args: unknown[]) => {
    const source = (siteProps as SiteProps)[`VerticalAnchorsMenu.${name}`]!
    return (site.$read(source) as Function)(...args)
  }
  const state = () => site.$model.VerticalAnchorsMenuAspect
  const observer = () => {}
  call('updateImageInfo', 'strip', 'home', '/strip.jpg')
  expect(state().imagesToCheckColorOf).toEqual({
    'home-strip': { thumbnailImageUrl: '/strip.jpg', compId: 'strip', rootId: 'home' },
  })
  // The first observer takes over the noted pictures, so none of them waits any longer.
  call('registerToMeanColor', observer)
  expect(state()).toMatchObject({ imagesToCheckColorOf: {}, autoColorObservers: [observer] })
  call('unregisterToMeanColor', observer)
  expect(state().autoColorObservers).toEqual([])
})

// Checks how references between items are resolved, and how nested items are split and copied.
import { expect, test } from 'vitest'
import { dataResolver } from './dataResolver'

/**
 * The id gone exists on neither page, and a and b point at each other. The menu and its links lie
 * on the master page, but the anchor place lies on home.
 */
const pagesData = {
  masterPage: {
    data: {
      document_data: {
        home: { id: 'home', type: 'Page', title: 'Home' },
        IMAGE_QUALITY: { id: 'IMAGE_QUALITY', type: 'ImageQuality', quality: 80 },
        menu: { id: 'menu', type: 'Menu', items: ['#entry', '#gone'] },
        entry: { id: 'entry', type: 'BasicMenuItem', link: '#toAnchor' },
        toAnchor: { id: 'toAnchor', type: 'AnchorLink', anchorDataId: '#place', pageId: '#home' },
      },
    },
  },
  home: {
    data: {
      document_data: {
        place: { id: 'place', type: 'Anchor', name: 'Prices' },
        photo: { id: 'photo', type: 'Image', link: '#toHome' },
        toHome: { id: 'toHome', type: 'PageLink', pageId: '#home' },
        nowhere: { id: 'nowhere', type: 'AnchorLink', anchorDataId: '#gone', pageId: '#gone' },
        a: { id: 'a', type: 'Image', quality: { quality: 1 }, link: '#b' },
        b: { id: 'b', type: 'SvgShape', link: '#a' },
      },
      connections_data: { c: { id: 'c', type: 'ConnectionList', items: [{ role: 'x', config: '{"a":1}' }] } },
    },
  },
}
/**
 * The extra roots are searched only when the master page is asked for. The null among them matches
 * no page and must be skipped without an error.
 */
const find = (query: unknown, page = 'home', map = 'document_data') =>
  dataResolver.getDataByQuery({ pagesData }, ['home', null], page, map, query)

test('referenced items are searched on the same page, then on the master page', () => {
  // The photo has no quality of its own, so it takes 80 from IMAGE_QUALITY on the master page.
  expect(find('#photo')).toMatchObject({ link: { pageId: { title: 'Home' } }, quality: { quality: 80 } })
  // The anchor is found because the search moves to the page that the link names. The missing
  // second entry becomes null and keeps its place in the list.
  expect(find('menu', 'masterPage').items).toMatchObject([
    { link: { anchorDataId: { name: 'Prices' }, pageId: { title: 'Home' } } },
    null,
  ])
  // An AnchorLink whose targets are both missing keeps its references unchanged.
  expect(find('nowhere')).toEqual(pagesData.home.data.document_data.nowhere)
  expect(find('#c', 'home', 'connections_data').items).toEqual([{ role: 'x', config: { a: 1 } }])
  // An inherited property name such as constructor must not count as an item, and a page that
  // isn't loaded gives null.
  expect([find('constructor'), find('#photo', 'unloaded')]).toEqual([null, null])
})

// The path is a, then b, then a again, and the second a becomes null.
test('circular references end', () => expect(find('#a').link).toMatchObject({ id: 'b', link: null }))

test('nested items can be split into single items, and copied with new ids', () => {
  const menu = {
    id: 'm',
    type: 'Menu',
    items: [{ type: 'Image', link: { id: 'l', type: 'PageLink', pageId: '#home' } }],
  }
  // The image has no id, so it gets one from its parent's id, the field and the index.
  expect(dataResolver.getFlatMapOfNestedItem(menu, 'document_data')).toEqual({
    m: { id: 'm', type: 'Menu', items: ['#m_items_0'] },
    m_items_0: { id: 'm_items_0', type: 'Image', link: '#l' },
    l: { id: 'l', type: 'PageLink', pageId: '#home' },
  })
  const image = {
    id: 'i',
    type: 'Image',
    link: { id: 'l', type: 'PageLink' },
    originalImageDataRef: { id: 'l', type: 'Image' },
  }
  // Both fields hold the id l, so both copies must share one new id. The outermost item keeps its
  // own.
  const copy = dataResolver.cloneDataItemWithNewRefIdsRecursively(image, 'document_data', '-new')
  expect(copy).toMatchObject({ id: 'i', link: { id: expect.stringMatching(/^l-new\d+$/) } })
  expect(copy['originalImageDataRef'].id).toBe(copy['link'].id)
})

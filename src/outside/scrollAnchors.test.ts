// Checks where external packages find the anchors of a page.
import { expect, test } from 'vitest'
import { type AnchorSite, scrollAnchors } from './scrollAnchors'

const {
  getActiveAnchor,
  calcAnchorScrollToPosition,
  getAnchorsDataSortedByY,
  normalizeYOffset,
  getHighestAnchorByStructure,
} = scrollAnchors
const items = {
  low: { id: 'low', type: 'Anchor', compId: 'b' },
  high: { id: 'high', type: 'Anchor', compId: 'a' },
  text: { id: 'text', type: 'Text' },
}
const roles = { items: [{ role: 'prices' }] }
const site = {
  measureMap: { height: { masterPage: 900, screen: 600 }, top: {}, absoluteTop: { a: 200, b: 500 } },
  dataTypes: { DATA: 'data', CONNECTIONS: 'connections' },
  isMobileView: () => false,
  getViewMode: () => 'DESKTOP',
  getPrimaryPageId: () => 'home',
  getPageData: () => ({
    a: { layout: { y: 100 } },
    b: { layout: { y: 400 }, dataQuery: 'low', connectionQuery: 'roles' },
  }),
  getPageDataMap: () => items,
  getDataByQuery: (id: string) => (({ ...items, roles }) as Record<string, object>)[id],
} as unknown as AnchorSite
const activeAt = (y: number, excluded?: string[]) => getActiveAnchor(site, y, excluded)?.activeAnchorComp.id

test('the last anchor that the visitor has passed is active, and at the end of the page the last one', () => {
  expect([0, 199, 200, 300].map(y => activeAt(y))).toEqual(['SCROLL_TO_TOP', 'SCROLL_TO_TOP', 'high', 'low'])
  expect(activeAt(250, ['a'])).toBe('SCROLL_TO_TOP')
  expect(getAnchorsDataSortedByY(site, 199.5).map(({ isActive }) => isActive)).toEqual([true, true, false])
  const highest = getHighestAnchorByStructure(site, null, ['PAGE_TOP_ANCHOR'])
  expect(highest).toMatchObject({ activeAnchorComp: { id: 'high', y: 100 }, total: 2 })
})

test('a role leads to its anchor, and nobody scrolls beyond the end of the page', () => {
  expect(calcAnchorScrollToPosition('prices', { getSiteData: () => site })).toEqual({
    x: 0,
    y: 300,
    anchorQuery: 'low',
  })
})

test('before the first layout nothing is known', () => {
  const unmeasured = { ...site, measureMap: null }
  const answers = [
    getActiveAnchor(unmeasured, 0),
    getAnchorsDataSortedByY(unmeasured, 0),
    normalizeYOffset(5000, unmeasured),
  ]
  expect(answers).toEqual([null, [], 5000])
})

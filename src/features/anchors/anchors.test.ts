/*
 * Checks which anchor counts as reached at a given scroll position, and in which order a page
 * lists its anchors. The cases of the table read activeAnchorId from a stubbed window, where
 * element positions follow from the scroll position. The last test reads pageAnchors from layout
 * data alone, without any element.
 */
import { expect, test } from 'vitest'
import { pageAnchors } from '../../view-model/structure/anchors'
import { testSite } from '../../view-model/testSite'
import { activeAnchorId } from './late'

/** A page with anchors at these positions. Phones don't have the last one. */
function siteAt(scrollY: number, places: Record<string, number>, height = 3000) {
  // Rectangles are relative to the window, so an anchor at 500 has its top at 400 when the page is
  // scrolled by 100.
  const element = (top: number) => ({
    getClientRects: () => [0],
    getBoundingClientRect: () => ({ top: top - scrollY }),
  })
  const document = {
    documentElement: { scrollHeight: height },
    querySelectorAll: () => [],
    getElementById: (id: string) => (Object.hasOwn(places, id) ? element(places[id]!) : null),
  }
  // This extra id has data and counts as rendered but has no element, so each case also checks
  // that such an anchor is passed over.
  const ids = [...Object.keys(places), 'missing']
  return testSite({
    getWindowObject: () => ({ document, scrollY, innerHeight: 800 }),
    WindowScrollAspect: { position: { x: 0, y: scrollY } },
    ComponentsRenderAspect: { compRefs: Object.fromEntries(ids.map(id => [id, {}])) },
    data: {
      document_data: Object.fromEntries(
        ids.map(id => [`${id}-data`, { type: 'Anchor', compId: id, metaData: { pageId: 'home' } }]),
      ),
    },
  })
}

// With a page of 3000 and a window of 800, the end counts from 3000 - 1 - 800 = 2199. So 2200
// selects b, although b only starts at 2900.
test.each<[string, number, Record<string, number>, string]>([
  ['above the first anchor it is the top', 100, { a: 500, b: 1200 }, 'SCROLL_TO_TOP'],
  ['then the last one passed, whatever their order', 1300, { c: 1800, b: 1200, a: 500 }, 'b-data'],
  ['a screen that stops a little above it has reached it', 499.6, { a: 500 }, 'a-data'],
  ['at the end of the page it is the last one', 2200, { a: 500, b: 2900 }, 'b-data'],
  ['a page without anchors has its top', 900, {}, 'SCROLL_TO_TOP'],
])('the part of the page that is reached: %s', (_, scrollY, places, expected) => {
  expect(siteAt(scrollY, places).$read(activeAnchorId)).toBe(expected)
})

test('anchors follow each other as on the page, also those that stand in strips', () => {
  const anchor = (y: number, parent = 'home') => ({ parent, layout: { y } })
  // The third stands at 40 in a strip at 1000, so it comes at 1040, after the second at 900.
  const nodes = { second: anchor(900), strip: { parent: 'home', layout: { y: 1000 } }, third: anchor(40, 'strip') }
  const names = ['third', 'second', 'missing', 'first']
  const { $read } = testSite({
    nodes: { ...nodes, first: anchor(300) },
    data: {
      document_data: Object.fromEntries(
        names.map(compId => [`${compId}-data`, { type: 'Anchor', compId, metaData: { pageId: 'home' } }]),
      ),
    },
  })
  expect($read(pageAnchors).map(({ compId }) => compId)).toEqual(['first', 'second', 'third', 'missing'])
})

import { expect, test } from 'vitest'
import {
  getCounterText,
  getItemsPerPage,
  getNextPageItemIndex,
  getPageItems,
  getPageItemsByStartIndex,
  getPrevPageItemIndex,
} from './galleryPaging'
import { getSortedArrayAndStagger } from './matrixTransitions'

const items = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9]

test('few items fill one page, which keeps its height', () => {
  const grid = { columns: 3, maxRows: 2 }
  expect([
    getItemsPerPage(grid, 4),
    getNextPageItemIndex(0, grid, 4),
    getPrevPageItemIndex(0, grid, 4),
    getCounterText(0, grid, 4),
  ]).toEqual([6, 0, 0, '1/1'])
  expect(getPageItems(items.slice(0, 4), 3, grid)).toEqual([0, 1, 2, 3])
})
test('pages wrap around, and the last one may be short', () => {
  const grid = { columns: 3, maxRows: 2 }
  expect([
    getNextPageItemIndex(0, grid, 10),
    getNextPageItemIndex(6, grid, 10),
    getPrevPageItemIndex(0, grid, 10),
    getCounterText(6, grid, 10),
  ]).toEqual([6, 0, 6, '2/2'])
  expect(getPageItemsByStartIndex(items, 6, 6)).toEqual([6, 7, 8, 9])
})
test('a gallery too narrow for a column shows one', () =>
  expect(getItemsPerPage({ columns: 0, maxRows: 2 }, 10)).toBe(2))

const change = (type: string, timingIndex: number, source = items.slice(0, 6)) =>
  getSortedArrayAndStagger({ type, source, destination: items.slice(0, 6), rows: 2, columns: 3, timingIndex })
test.each([
  ['by columns', 'seq_shrink_All', 1, [[0, 3, 1, 4, 2, 5]], 0.1, 'Shrink'],
  ['along the diagonals', 'seq_crossFade_Diagonal', 4, [[0, 3, 1, 4, 2, 5]], 0.1, 'CrossFade'],
  ['all at once in the last turn', 'seq_crossFade_All', 5, [[0, 1, 2, 3, 4, 5]], 0, 'CrossFade'],
  ['then from the start', 'seq_crossFade_All', 6, [[0, 1, 2, 3, 4, 5]], 0.1, 'CrossFade'],
  [
    'rows from below',
    'swipe_horiz_All',
    1,
    [
      [3, 4, 5],
      [0, 1, 2],
    ],
    0.1,
    'SlideHorizontal',
  ],
  ['nothing known moves nothing', 'constructor', 0, [[0, 1, 2, 3, 4, 5]], 0, 'NoTransition'],
])('%s', (_, type, timingIndex, sourceNodesArrSorted, stagger, transName) => {
  expect(change(type, timingIndex)).toMatchObject({ sourceNodesArrSorted, stagger, transName })
})
test('the caller keeps its order', () => {
  const source = [0, 1, 2]
  change('seq_shrink_All', 2, source)
  expect(source).toEqual([0, 1, 2])
})

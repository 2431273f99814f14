// The calculations of galleries and slide shows for external packages, with the arguments that these expect.

import * as paging from '../features/galleries/galleryPaging'
import { getSortedArrayAndStagger } from '../features/galleries/matrixTransitions'
import * as slideShow from './slideShow'

type Paged<R> = (first: number, columns: number, maxRows: number, itemCount: number) => R
/**
 * Turns a function that takes the grid as an object into one with four plain numbers:
 * `getCounterText(4, 3, 2, 20)` calls the original with 4, `{ columns: 3, maxRows: 2 }` and 20.
 */
const paged =
  <R>(of: (first: number, grid: { columns: number; maxRows: number }, itemCount: number) => R): Paged<R> =>
  (first, columns, maxRows, itemCount) =>
    of(first, { columns, maxRows }, itemCount)

export const galleryUtils = {
  boxSlideShowCommon: { ...slideShow },
  matrixAnimationManipulation: {
    // Six positions become named fields here. `rows` comes before `columns`, and swapping them
    // would not fail the type check, as both are numbers.
    getSortedArrayAndStagger: <T>(
      type: string,
      source: readonly T[],
      destination: readonly T[],
      rows: number,
      columns: number,
      timingIndex: number,
    ) => getSortedArrayAndStagger({ type, source, destination, rows, columns, timingIndex }),
  },
  galleryPagingCalculations: {
    // Here `maxRows` comes before `columns`, unlike in the functions below, and `isForced` moves
    // from first to last. External callers rely on these positions.
    getNumberOfDisplayedRows: (isForced: boolean, maxRows: number, columns: number, itemCount: number) =>
      paging.getNumberOfDisplayedRows({ columns, maxRows }, itemCount, isForced),
    getItemsPerPage: (columns: number, maxRows: number, itemCount: number) =>
      paging.getItemsPerPage({ columns, maxRows }, itemCount),
    getTotalPageCount: (columns: number, maxRows: number, itemCount: number) =>
      paging.getTotalPageCount({ columns, maxRows }, itemCount),
    getNextPageItemIndex: paged(paging.getNextPageItemIndex),
    getPrevPageItemIndex: paged(paging.getPrevPageItemIndex),
    getCounterText: paged(paging.getCounterText),
    // Has its own wrapper because the items come first and there is no item count, which doesn't
    // fit `paged`.
    getPageItems: <T>(items: readonly T[], first: number, columns: number, maxRows: number) =>
      paging.getPageItems(items, first, { columns, maxRows }),
    getPageItemsByStartIndex: paging.getPageItemsByStartIndex,
    getLastItemIndex: paging.getLastItemIndex,
  },
}

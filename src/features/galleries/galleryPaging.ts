// Computes the rows and pages of picture grids.

interface Grid {
  columns: number
  maxRows: number
}

/** There is always at least one column. */
const columnsOf = ({ columns }: Grid): number => Math.max(1, Math.floor(columns) || 1)

export const getAvailableRowsNumber = (grid: Grid, itemCount: number): number =>
  Math.min(grid.maxRows, Math.ceil(itemCount / columnsOf(grid)))

/** The number of rows that count for the height. A single page is as high as a full one. */
export const getNumberOfDisplayedRows = (grid: Grid, itemCount: number, isForced = false): number =>
  isForced || (itemCount > 0 && itemCount < grid.maxRows * columnsOf(grid))
    ? grid.maxRows
    : getAvailableRowsNumber(grid, itemCount)

export const getItemsPerPage = (grid: Grid, itemCount: number): number =>
  Math.max(1, columnsOf(grid) * getNumberOfDisplayedRows(grid, itemCount))
export const getTotalPageCount = (grid: Grid, itemCount: number): number =>
  Math.ceil(itemCount / getItemsPerPage(grid, itemCount))

export function getNextPageItemIndex(first: number, grid: Grid, itemCount: number): number {
  const next = first + getItemsPerPage(grid, itemCount)
  return next >= itemCount ? 0 : next
}
export function getPrevPageItemIndex(first: number, grid: Grid, itemCount: number): number {
  const perPage = getItemsPerPage(grid, itemCount)
  return first - perPage < 0 ? Math.max(0, getTotalPageCount(grid, itemCount) - 1) * perPage : first - perPage
}
export const getCounterText = (first: number, grid: Grid, itemCount: number): string =>
  `${Math.floor(first / getItemsPerPage(grid, itemCount)) + 1}/${getTotalPageCount(grid, itemCount) || 1}`

export const getLastItemIndex = (items: readonly unknown[], first: number, perPage: number): number =>
  Math.min(items.length, first + perPage) - 1
export const getPageItemsByStartIndex = <T>(items: readonly T[], first: number, perPage: number): T[] =>
  perPage < items.length ? items.slice(first, getLastItemIndex(items, first, perPage) + 1) : [...items]
export const getPageItems = <T>(items: readonly T[], first: number, grid: Grid): T[] =>
  getPageItemsByStartIndex(items, first, getItemsPerPage(grid, items.length))

// Chooses the transition between two pages of a gallery, and the order in which groups of items move.

/** Items that move together. */
type Group<T> = (T | undefined)[]
type Order = <T>(items: readonly T[], rows: number, columns: number) => (Group<T> | T)[]

const isItem = <T>(item: T | undefined): item is T => item !== undefined
const range = (length: number): number[] => Array.from({ length }, (_, index) => index)

const rowGroups = <T>(items: readonly T[], rows: number, columns: number): Group<T>[] =>
  range(rows)
    .map(row => items.slice(row * columns, (row + 1) * columns))
    .filter(group => group.length)
const columnGroups = <T>(items: readonly T[], rows: number, columns: number): Group<T>[] =>
  range(columns).map(column => range(rows).map(row => items[row * columns + column]))

/** Diagonal lines from one corner to the other, each from its lowest cell up. */
const diagonal: Order = (items, rows, columns) => [
  range(rows + columns - 1)
    .flatMap(line =>
      range(rows)
        .map(row => [row, line - row] as const)
        .reverse(),
    )
    .map(([row, column]) => (column >= 0 && column < columns ? items[row * columns + column] : undefined))
    .filter(isItem),
]

const together: Order = items => [[...items]]
const byColumns: Order = (...grid) => [
  columnGroups(...grid)
    .flat()
    .filter(isItem),
]
const reversed: Order = items => [...items].reverse()
const rowsFromBelow: Order = (...grid) => rowGroups(...grid).reverse()
const columnsFromRight: Order = (...grid) => columnGroups(...grid).reverse()
const oneByOne: Order = items => [...items]

interface Kind {
  /** The orders, which alternate with each page change. */
  orders: readonly Order[]
  name: string | readonly string[]
  /** Seconds between two groups. */
  stagger?: number
  isSporadic?: 'rows' | 'columns'
}
const inTurns = [together, byColumns, reversed, diagonal, diagonal, together]

const kinds: Record<string, Kind> = {
  none: { orders: [together], name: 'NoTransition' },
  seq_shrink_All: { orders: inTurns, name: 'Shrink', stagger: 0.1 },
  seq_crossFade_All: { orders: inTurns, name: 'CrossFade', stagger: 0.1 },
  swipe_horiz_All: { orders: [rowGroups, rowsFromBelow], name: 'SlideHorizontal', stagger: 0.1, isSporadic: 'rows' },
  swipe_vert_All: {
    orders: [columnGroups, columnsFromRight],
    name: 'SlideVertical',
    stagger: 0.1,
    isSporadic: 'columns',
  },
  horizSwipeAllAtOnce: { orders: [together], name: 'SlideHorizontal' },
  vertSwipeAllAtOnce: { orders: [together], name: 'SlideVertical' },
  crossFadeAllAtOnce: { orders: [together], name: 'CrossFade' },
  crossFadeHorizWave: { orders: [together], name: 'CrossFade', stagger: 0.1 },
  crossFadeVertWave: { orders: [byColumns], name: 'CrossFade', stagger: 0.1 },
  seq_crossFade_Diagonal: { orders: [diagonal], name: 'CrossFade', stagger: 0.1 },
  seq_swipe_alternate: { orders: [oneByOne, oneByOne], name: ['SlideHorizontal', 'SlideVertical'], stagger: 0.1 },
}
const randomKinds = ['seq_shrink_All', 'seq_crossFade_All', 'swipe_horiz_All', 'swipe_vert_All']

interface PageChange<T> {
  sourceNodesArrSorted: (Group<T> | T)[]
  destNodesArrSorted: (Group<T> | T)[]
  stagger: number
  /** The index of this change. The next one gets the following index. */
  timingFunctionIndex: number
  transName: string
  /** Whether each group has a random direction. */
  sporadicallyRandom: boolean
}

interface Request<T> {
  type: string
  source: readonly T[]
  destination: readonly T[]
  rows: number
  columns: number
  timingIndex: number
  random?: () => number
}

/** An unknown type changes the page without a transition. */
export function getSortedArrayAndStagger<T>(request: Request<T>): PageChange<T> {
  const { type, source, destination, timingIndex, random = Math.random, ...grid } = request
  const wanted = type === 'seq_random' ? randomKinds[Math.floor(random() * randomKinds.length)]! : type
  const kind = Object.hasOwn(kinds, wanted) ? kinds[wanted]! : kinds['none']!
  const turn = timingIndex < kind.orders.length ? timingIndex : 0
  const order = kind.orders[turn]!
  const isAtOnce = kind.orders === inTurns && (turn === inTurns.length - 1 || source.length !== destination.length)
  return {
    sourceNodesArrSorted: order(source, grid.rows, grid.columns),
    destNodesArrSorted: order(destination, grid.rows, grid.columns),
    stagger: isAtOnce ? 0 : (kind.stagger ?? 0),
    timingFunctionIndex: kind.orders.length > 1 ? turn : timingIndex,
    transName: typeof kind.name === 'string' ? kind.name : kind.name[turn]!,
    sporadicallyRandom: kind.isSporadic !== undefined && grid[kind.isSporadic] > 1,
  }
}

// Places the children of a container in a grid of one column. Rows are as high as their content, so a component that
// grows pushes those below without any script.
//
// We go from top to bottom. A component that ends before the next one begins closes a row. A small gap becomes its
// lower margin, so it stays when things move. A large gap is held open by an invisible element, the wedge, until
// something grows into it.
import { type Rows, startRows } from './rows'

interface GridChild {
  id: string
  top: number
  height: number
}
export interface GridContainer {
  height?: number | undefined
  minHeight?: number | undefined
  /** Whether the container is only as high as its content. */
  fitToContentHeight?: boolean
}

export interface Place {
  marginTop: number
  marginBottom: number
  rowStart: number
  rowEnd: number
  /** Whether nothing in the container begins below the child's end. */
  bottomParent: boolean
}
interface Wedge {
  id: string
  height: number
  rowStart: number
  rowEnd: number
}
export interface GridData {
  verticalArea: { top: number; bottom: number }
  /** How far the content sticks out of the container. */
  overflow: { top: number; bottom: number }
  /** By how many pixels the next components overlap the end of each component. */
  negativeBottomTops: ReadonlyMap<string, number>
  places: ReadonlyMap<string, Place>
  wedges: readonly Wedge[]
  numberOfRows: number
  containerMinHeight: number | 'auto'
}

/** Gaps of more than this many pixels may shrink when something above grows. */
const MIN_LOCK_MARGIN = 70
/** The gap that remains of them. */
const SOFT_MARGIN = 10
export const gapOf = (gap: number): number => (gap > MIN_LOCK_MARGIN ? SOFT_MARGIN : gap)

const bottomOf = ({ top, height }: GridChild): number => top + height

export function computeGridData(container: GridContainer, children: readonly GridChild[]): GridData {
  const { height = 0, minHeight = 0, fitToContentHeight } = container
  const lowest = children.reduce((bottom, child) => Math.max(bottom, bottomOf(child)), -Infinity)
  const top = children.reduce((highest, child) => Math.min(highest, child.top), 0)
  const bottom = Math.max(height, minHeight, lowest)
  const overflow = { top: -top || 0, bottom: fitToContentHeight ? 0 : bottom - Math.max(height, minHeight) }

  const relations = relate(children)
  const { places, wedges } = place(pushPoints(children, relations.overlaps), top, relations.holders)
  const ends = [...places.values(), ...wedges].map(({ rowEnd }) => rowEnd)
  const keepsHeight = !fitToContentHeight && height - lowest > MIN_LOCK_MARGIN
  return {
    verticalArea: { top, bottom },
    overflow,
    negativeBottomTops: relations.overlaps,
    places,
    wedges,
    numberOfRows: ends.reduce((most, end) => Math.max(most, end), 1) - 1,
    // In other cases the lower margins of the last children keep the container's height.
    containerMinHeight: keepsHeight
      ? Math.max(height, minHeight) + overflow.top
      : container.minHeight === undefined
        ? 'auto'
        : minHeight + overflow.top,
  }
}

/**
 * For each component that is next to a larger one from top to bottom, the larger one. `since` is the order in which the
 * components were found. Of several, the first one counts.
 */
type Holders = ReadonlyMap<string, { id: string; since: number }>

function relate(children: readonly GridChild[]): { overlaps: Map<string, number>; holders: Holders } {
  const overlaps = new Map<string, number>()
  const holders = new Map<string, { id: string; since: number }>()
  const byTop = [...children].sort((a, b) => a.top - b.top)
  for (const upper of children) {
    const bottom = bottomOf(upper)
    const [from, to] = [Math.min(upper.top + 1, bottom), Math.max(upper.top + 1, bottom)]
    for (let at = firstFrom(byTop, from); at < byTop.length && byTop[at]!.top < to; at++) {
      const lower = byTop[at]!
      if (lower === upper) continue
      if (bottomOf(lower) <= bottom) {
        holders.set(lower.id, { id: upper.id, since: holders.get(lower.id)?.since ?? holders.size })
      } else if (lower.top >= upper.top + upper.height / 2) {
        overlaps.set(upper.id, Math.max(overlaps.get(upper.id) ?? 0, bottom - lower.top))
      }
    }
  }
  return { overlaps, holders }
}

function firstFrom(byTop: readonly GridChild[], y: number): number {
  let [low, high] = [0, byTop.length]
  while (low < high) {
    const middle = (low + high) >> 1
    if (byTop[middle]!.top < y) low = middle + 1
    else high = middle
  }
  return low
}

// ---- From top to bottom

interface Point {
  y: number
  /** Whether components begin here. Otherwise they have ended by here. */
  isStart: boolean
  children: GridChild[]
}

/**
 * The places where components begin or end, from top to bottom. Ends without a beginning between them become one
 * point.
 */
function pushPoints(children: readonly GridChild[], overlaps: ReadonlyMap<string, number>): Point[] {
  const events = new Map<number, { starts: GridChild[]; ends: GridChild[] }>()
  const eventAt = (y: number) => {
    if (!events.has(y)) events.set(y, { starts: [], ends: [] })
    return events.get(y)!
  }
  for (const child of children) {
    eventAt(child.top).starts.push(child)
    if (child.height > 0) eventAt(bottomOf(child) - (overlaps.get(child.id) ?? 0)).ends.push(child)
  }
  const points: Point[] = []
  for (const [y, { starts, ends }] of [...events].sort(([a], [b]) => a - b)) {
    const last = points.at(-1)
    if (ends.length && last && !last.isStart) {
      last.children.push(...ends)
      last.y = y
    } else if (ends.length) points.push({ y, isStart: false, children: ends })
    const flat = starts.filter(({ height }) => height <= 0)
    const others = starts.filter(({ height }) => height > 0)
    if (flat.length) points.push({ y, isStart: true, children: flat }, { y, isStart: false, children: [...flat] })
    if (others.length) points.push({ y, isStart: true, children: others })
  }
  return points
}

function place(
  points: readonly Point[],
  top: number,
  holders: Holders,
): { places: Map<string, Place>; wedges: Wedge[] } {
  const rows = startRows(top)
  const places = new Map<string, Place>()
  const wedges: Wedge[] = []
  points.forEach(({ y, isStart, children }, index) => {
    if (isStart) {
      const start = {
        marginTop: y - rows.last(),
        rowStart: rows.count(),
        rowEnd: 0,
        marginBottom: 0,
        bottomParent: false,
      }
      for (const { id } of children) places.set(id, { ...start })
      return rows.forbidWedge()
    }
    const next = points[index + 1]
    const end = next?.y ?? y
    const finish = (child: GridChild): void => {
      const marginBottom = gapOf(end - bottomOf(child))
      Object.assign(places.get(child.id)!, { rowEnd: rows.count() + 1, bottomParent: !next, marginBottom })
    }
    const open = rows.count()
    const fromBelow = [...children].sort((a, b) => b.top - a.top)
    const [inOpenRow, fromAbove] = [true, false].map(isOpen =>
      fromBelow.filter(({ id }) => (places.get(id)!.rowStart === open) === isOpen),
    ) as [GridChild[], GridChild[]]
    inOpenRow.forEach(finish)
    if (inOpenRow.length) rows.markOpen()
    for (const child of fromAbove) {
      rows.addExtra(places.get(child.id)!.rowStart, end)
      finish(child)
    }
    if (!next) return
    rows.close(end)
    if (end - y > MIN_LOCK_MARGIN && rows.isWedgePossible()) {
      wedges.push(addWedge(rows, end, holderOf(next, holders, places)))
    }
  })
  return { places, wedges }
}

/** The first row of the component in which the next ones lie, or of the container. */
function holderOf({ children }: Point, holders: Holders, places: ReadonlyMap<string, Place>): number {
  const [first] = children.flatMap(({ id }) => holders.get(id) ?? []).sort((a, b) => a.since - b.since)
  return (first && places.get(first.id)?.rowStart) ?? 1
}

function addWedge(rows: Rows, y: number, rowStart: number): Wedge {
  const id = `wedge-${rows.count() + 1}`
  rows.addExtra(rowStart, y)
  const wedge = { id, height: y - rows.topOf(rowStart), rowStart, rowEnd: rows.count() + 1 }
  rows.close(y)
  rows.forbidWedge()
  return wedge
}

// Works out from their places which children of one container push which others.
import type { StructureNode } from '../../page/records'
import { type Box, boundsOf } from '../place'
import { canCreateAnchorsToComp, rulesOf } from './rules'

type PushType = 'TOP_TOP' | 'BOTTOM_TOP'
export interface Sibling {
  node: StructureNode
  /** The upright box around the component, which may be rotated. */
  bounds: Box
  bottom: number
  canPush: boolean
  canBePushed: boolean
  /** The siblings that this one pushes. `undefined` means the bottom of the container. */
  pushes: Map<Sibling | undefined, PushType>
}

/** A node with its measures. If it is held, nothing pushes it. */
export function siblingOf(node: StructureNode, isHeld = false): Sibling {
  const { x = 0, y = 0, width = 0, height = 0, rotationInDegrees } = node.layout ?? {}
  const bounds = boundsOf({ x, y, width, height }, rotationInDegrees)
  const { canPush = true, canBePushed = true } = rulesOf(node.componentType)
  return {
    node,
    bounds: x ? bounds : { ...bounds, x: 0 },
    bottom: bounds.y + bounds.height,
    canPush,
    canBePushed: canBePushed && !isHeld,
    pushes: new Map(),
  }
}

type Pushers = Map<Sibling, PushType>

/** A component counts as below another if it starts in the other's lower half or further down, and ends after it. */
const typeOf = ({ bounds, bottom }: Sibling, to: Sibling): PushType =>
  to.bottom > bottom && to.bounds.y > bounds.y + bounds.height / 2 ? 'BOTTOM_TOP' : 'TOP_TOP'

/** Adds the pushers of a component. Those that push it indirectly, through another pusher, are left out. */
function addPushes(to: Sibling, pushers: Pushers): void {
  for (const [pusher, type] of pushers) {
    const isPassedOn = [...pusher.pushes].some(([next, by]) => by === 'BOTTOM_TOP' && next && pushers.has(next))
    if (!isPassedOn) pusher.pushes.set(to, type)
  }
}
function addPushesToBottom(pushers: Iterable<Sibling>): void {
  for (const pusher of new Set(pushers)) {
    if (![...pusher.pushes.values()].includes('BOTTOM_TOP')) pusher.pushes.set(undefined, 'BOTTOM_TOP')
  }
}

export function findPushes(siblings: readonly Sibling[], byRows: boolean): void {
  const sorted = siblings.filter(({ node }) => canCreateAnchorsToComp(node)).sort((a, b) => a.bounds.y - b.bounds.y)
  if (byRows) findPushesOfRows(sorted)
  else findPushesOfColumns(sorted)
}

/** Lets every component push all components below it, even those that are further left or right. */
function findPushesOfRows(sorted: readonly Sibling[]): void {
  let row: Sibling[] = []
  for (const next of sorted) {
    const pushers: Pushers = new Map(next.canBePushed ? row.map(pusher => [pusher, typeOf(pusher, next)]) : [])
    if (next.canPush) row = [next, ...row.filter(pusher => pushers.get(pusher) === 'TOP_TOP')]
    addPushes(next, pushers)
  }
  addPushesToBottom(row)
}

/** A stretch from left to right, with the components that are lowest there so far. */
interface Segment {
  left: number
  right: number
  lowest: readonly Sibling[]
}

/** Lets every component push those below it that share a part of its width. */
function findPushesOfColumns(sorted: readonly Sibling[]): void {
  let skyline: Segment[] = [{ left: -100_000, right: Infinity, lowest: [] }]
  for (const next of sorted) {
    const [left, right] = [next.bounds.x, next.bounds.x + next.bounds.width]
    const start = skyline.findIndex(segment => segment.right > left)
    let end = start + 1
    while (end < skyline.length && skyline[end]!.left <= right) end++
    const covered = skyline.slice(start, end)

    const pushers: Pushers = new Map(
      next.canBePushed
        ? covered.flatMap(({ lowest }) => lowest.map(pusher => [pusher, typeOf(pusher, next)] as const))
        : [],
    )
    addPushes(next, pushers)
    if (next.canPush) skyline.splice(start, covered.length, ...cover(covered, next, pushers))
  }
  addPushesToBottom(skyline.flatMap(({ lowest }) => lowest))
}

function cover(covered: readonly Segment[], next: Sibling, pushers: Pushers): Segment[] {
  const [left, right] = [next.bounds.x, next.bounds.x + next.bounds.width]
  const [first, last] = [covered[0]!, covered.at(-1)!]
  const found: Segment[] = []
  for (const segment of covered) {
    const lowest = [next, ...segment.lowest.filter(pusher => pushers.get(pusher) === 'TOP_TOP')]
    const [before, end] = [found.at(-1), Math.min(right, segment.right)]
    if (before && isSame(before.lowest, lowest)) before.right = end
    else found.push({ left: Math.max(left, segment.left), right: end, lowest })
  }
  return [...restOf({ ...first, right: left - 1 }, next), ...found, ...restOf({ ...last, left: right + 1 }, next)]
}
/**
 * The part of a segment that the new component doesn't cover. If it has no width, the siblings that don't push the new
 * one down are kept there, because they may push others.
 */
function restOf(segment: Segment, next: Sibling): Segment[] {
  if (segment.right > segment.left - 1) return [segment]
  const lowest = segment.lowest.filter(pusher => pusher.pushes.get(next) !== 'BOTTOM_TOP')
  return lowest.length ? [{ ...segment, lowest }] : []
}
const isSame = (one: readonly Sibling[], other: readonly Sibling[]): boolean =>
  one.length === other.length && one.every((sibling, index) => sibling === other[index])

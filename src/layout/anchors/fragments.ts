// Divides components into rows or columns. Components belong together if no straight line can pass between them.
import type { StructureNode } from '../../page/records'
import type { Box } from '../place'

type Placed = Pick<StructureNode, 'layout'>
export interface Fragment<T> {
  comps: T[]
  /** The gap to the fragment before, or -1 for the first. */
  distanceToPreviousFragment: number
}

const startOf = ({ layout }: Placed, axis: 'x' | 'y'): number => layout?.[axis] ?? 0
const sizeOf = ({ layout }: Placed, axis: 'x' | 'y'): number => layout?.[axis === 'x' ? 'width' : 'height'] ?? 0

/** Divides into rows along "y", and into columns along "x". Components that only touch are separated. */
export function splitToFragments<T extends Placed>(nodes: readonly T[], axis: 'x' | 'y'): Fragment<T>[] {
  const fragments: Fragment<T>[] = []
  let end = -Infinity
  // If several components begin at the same place, the largest comes first. Among equal ones, the last one comes first.
  const sorted = [...nodes]
    .reverse()
    .sort((a, b) => startOf(a, axis) - startOf(b, axis) || sizeOf(b, axis) - sizeOf(a, axis))
  for (const node of sorted) {
    const start = startOf(node, axis)
    if (start >= end) fragments.push({ comps: [], distanceToPreviousFragment: fragments.length ? start - end : -1 })
    fragments.at(-1)!.comps.push(node)
    end = Math.max(end, start + sizeOf(node, axis))
  }
  return fragments
}

/** The smallest box around some nodes. */
export function getSnugLayout(nodes: readonly Placed[] | undefined): Box | undefined {
  if (!nodes?.length) return undefined
  const [x, y] = (['x', 'y'] as const).map(axis => Math.min(...nodes.map(node => startOf(node, axis)))) as [
    number,
    number,
  ]
  const endOf = (axis: 'x' | 'y'): number => Math.max(...nodes.map(node => startOf(node, axis) + sizeOf(node, axis)))
  return { x, y, width: endOf('x') - x, height: endOf('y') - y }
}

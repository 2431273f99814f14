// Says what the visitor doesn't see when a page opens. The page is shown without waiting for that.
import { own } from '../records'

interface Place {
  y?: number
  fixedPosition?: boolean
  docked?: unknown
}
export const beginsBelow = ({ y = 0, fixedPosition, docked }: Place = {}, end: number): boolean =>
  y > end && !fixedPosition && !docked

type Nodes = Readonly<Record<string, { parent?: string; layout?: Place }>>
/** How far down its page the window reaches if it begins with this component. */
export function endFrom(id: string, nodes: Nodes, windowHeight: number): number {
  let end = own(nodes, id) ? windowHeight : Infinity
  for (let node = own(nodes, id); node; node = own(nodes, node.parent)) end += node.layout?.y ?? 0
  return end
}

// On phones, what stands side by side moves as one: the components of a row push and are pushed as a group.
//
//   groupRows      replaces the components of each row by a group that exists only here
//   ungroupAnchors gives the anchors of and to a group to its members
import { dictionary } from '../../model-runtime/dictionary'
import type { StructureNode } from '../../page/records'
import type { Anchor, Anchors } from './anchor'
import { canCreateAnchorsToComp, isAnchorLocked, rulesOf } from './rules'

/** Its members' places are relative to it. */
export interface Group extends StructureNode {
  members: readonly StructureNode[]
}
export const isGroup = (node: StructureNode): node is Group => 'members' in node

interface Row {
  nodes: StructureNode[]
  /** Below the row before it. Nothing for the first. */
  gap: number | undefined
}
const topOf = ({ layout }: StructureNode): number => layout?.y ?? 0
const heightOf = ({ layout }: StructureNode): number => layout?.height ?? 0

/** Between two rows runs a straight line that touches nobody. */
function splitToRows(nodes: readonly StructureNode[]): Row[] {
  const rows: Row[] = []
  let bottom = -Infinity
  // Of those that begin together the highest leads, then the one that is drawn last.
  const sorted = [...nodes].reverse().sort((a, b) => topOf(a) - topOf(b) || heightOf(b) - heightOf(a))
  for (const node of sorted) {
    if (topOf(node) >= bottom) rows.push({ nodes: [], gap: rows.length ? topOf(node) - bottom : undefined })
    rows.at(-1)!.nodes.push(node)
    bottom = Math.max(bottom, topOf(node) + heightOf(node))
  }
  return rows
}

const SMALLEST_GAP = 10
function movesAsOne({ nodes, gap = SMALLEST_GAP }: Row): boolean {
  return nodes.length > 1 && gap >= SMALLEST_GAP && nodes.every(node => {
    const { canPush = true, canBePushed = true } = rulesOf(node.componentType)
    return canPush && canBePushed && !node.layout?.rotationInDegrees && canCreateAnchorsToComp(node)
  })
}

function groupOf(nodes: readonly StructureNode[]): Group {
  const [x, y] = [Math.min(...nodes.map(({ layout }) => layout?.x ?? 0)), Math.min(...nodes.map(topOf))]
  const members = nodes.map(node => ({ ...node, layout: { ...node.layout, x: (node.layout?.x ?? 0) - x, y: topOf(node) - y } }))
  const width = Math.max(...members.map(({ layout }) => layout.x + (layout.width ?? 0)))
  const height = Math.max(...members.map(node => topOf(node) + heightOf(node)))
  return { id: `virtualGroup_${nodes[0]!.id}`, componentType: 'VirtualGroup', layout: { x, y, width, height }, members }
}

/** A group stands where its first member stood. */
export function groupRows(nodes: readonly StructureNode[]): readonly StructureNode[] {
  const rows = splitToRows(nodes)
  if (rows.length < 2) return nodes
  const groups = new Map(rows.filter(movesAsOne).flatMap(row => {
    const group = groupOf(row.nodes)
    return row.nodes.map(node => [node, group] as const)
  }))
  return groups.size ? [...new Set(nodes.map(node => groups.get(node) ?? node))] : nodes
}

/** `inner` are the anchors among the members of each group. */
export function ungroupAnchors(anchors: Anchors, nodes: readonly StructureNode[], inner: Anchors): Anchors {
  const groups = new Map(nodes.filter(isGroup).map(group => [group.id, group]))
  const everybody = nodes.flatMap(node => (isGroup(node) ? node.members : [node]))
  const types = new Map(everybody.map(node => [node.id, node.componentType]))
  const lock = (anchor: Anchor): Anchor =>
    ({ ...anchor, locked: isAnchorLocked(anchor.type, types.get(anchor.fromComp) ?? '', anchor.distance) })

  const toMembers = (anchor: Anchor): Anchor[] =>
    groups.get(anchor.targetComponent)?.members.map(member => lock({
      ...anchor, targetComponent: member.id, distance: anchor.distance + topOf(member), originalValue: anchor.originalValue + topOf(member),
    })) ?? [anchor]

  const fromMembers = ({ members, layout }: Group, list: readonly Anchor[]) => members.map((member): [string, Anchor[]] => {
    const below = layout!.height! - topOf(member) - heightOf(member)
    return [member.id, list.map(anchor => lock({ ...anchor, fromComp: member.id, distance: anchor.distance + below }))]
  })

  const ungrouped = Object.entries(anchors).flatMap(([id, list = []]) => {
    const group = groups.get(id)
    return group ? fromMembers(group, list) : [[id, list] as const]
  })
  return dictionary(ungrouped.map(([id, list]) => [id, [...(inner[id] ?? []), ...list.flatMap(toMembers)]]))
}

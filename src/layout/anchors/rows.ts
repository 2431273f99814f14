// On phones, components that are side by side move together: a row pushes and is pushed as one group.
//
//   groupRows      replaces the components of each row by a group that exists only here
//   ungroupAnchors gives the anchors of and to a group to its members
import { dictionary } from '../../model-runtime/kernel/dictionary'
import type { StructureNode } from '../../page/records'
import type { Anchor, Anchors } from './anchor'
import { type Fragment, getSnugLayout, splitToFragments } from './fragments'
import { canCreateAnchorsToComp, isAnchorLocked, rulesOf } from './rules'

/** The components of a row. Their places are relative to the group. */
export interface Group extends StructureNode {
  members: readonly StructureNode[]
}
export const isGroup = (node: StructureNode): node is Group => 'members' in node

const topOf = ({ layout }: StructureNode): number => layout?.y ?? 0
const heightOf = ({ layout }: StructureNode): number => layout?.height ?? 0

const SMALLEST_GAP = 10
function movesAsOne({ comps, distanceToPreviousFragment: gap }: Fragment<StructureNode>, index: number): boolean {
  return (
    comps.length > 1 &&
    (index === 0 || gap >= SMALLEST_GAP) &&
    comps.every(node => {
      const { canPush = true, canBePushed = true } = rulesOf(node.componentType)
      return canPush && canBePushed && !node.layout?.rotationInDegrees && canCreateAnchorsToComp(node)
    })
  )
}

function groupOf(nodes: readonly StructureNode[]): Group {
  const layout = getSnugLayout(nodes)!
  const members = nodes.map(node => ({
    ...node,
    layout: { ...node.layout, x: (node.layout?.x ?? 0) - layout.x, y: topOf(node) - layout.y },
  }))
  return { id: `virtualGroup_${nodes[0]!.id}`, componentType: 'VirtualGroup', layout: { ...layout }, members }
}

/** Replaces the components of each row by a group, at the place of the first one in the list. */
export function groupRows(nodes: readonly StructureNode[]): readonly StructureNode[] {
  const rows = splitToFragments(nodes, 'y')
  if (rows.length < 2) return nodes
  const groups = new Map(
    rows.filter(movesAsOne).flatMap(({ comps }) => {
      const group = groupOf(comps)
      return comps.map(node => [node, group] as const)
    }),
  )
  return groups.size ? [...new Set(nodes.map(node => groups.get(node) ?? node))] : nodes
}

/** Replaces anchors from and to groups by anchors of their members. `inner` holds the anchors inside each group. */
export function ungroupAnchors(anchors: Anchors, nodes: readonly StructureNode[], inner: Anchors): Anchors {
  const groups = new Map(nodes.filter(isGroup).map(group => [group.id, group]))
  const everybody = nodes.flatMap(node => (isGroup(node) ? node.members : [node]))
  const types = new Map(everybody.map(node => [node.id, node.componentType]))
  const lock = (anchor: Anchor): Anchor => ({
    ...anchor,
    locked: isAnchorLocked(anchor.type, types.get(anchor.fromComp) ?? '', anchor.distance),
  })

  const toMembers = (anchor: Anchor): Anchor[] =>
    groups
      .get(anchor.targetComponent)
      ?.members.map(member =>
        lock({
          ...anchor,
          targetComponent: member.id,
          distance: anchor.distance + topOf(member),
          originalValue: anchor.originalValue + topOf(member),
        }),
      ) ?? [anchor]

  const fromMembers = ({ members, layout }: Group, list: readonly Anchor[]) =>
    members.map((member): [string, Anchor[]] => {
      const below = layout!.height! - topOf(member) - heightOf(member)
      return [
        member.id,
        list.map(anchor => lock({ ...anchor, fromComp: member.id, distance: anchor.distance + below })),
      ]
    })

  const ungrouped = Object.entries(anchors).flatMap(([id, list = []]) => {
    const group = groups.get(id)
    return group ? fromMembers(group, list) : [[id, list] as const]
  })
  return dictionary(ungrouped.map(([id, list]) => [id, [...(inner[id] ?? []), ...list.flatMap(toMembers)]]))
}

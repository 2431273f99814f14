// Applies the anchors of a page in one pass, from top to bottom and from the inside out: each component pushes those
// below it and stretches its container. A component that is changed after its turn is visited again.
import type { StructureNode } from '../../page/records'
import type { MeasureMap } from '../measures'
import { boundsOf } from '../place'
import type { Anchor, Anchors } from './anchor'

interface Enforcement {
  rootId: string
  measures: MeasureMap
  anchors: Anchors
  nodeOf(id: string): StructureNode | undefined
  /** Whether a component pushes and can be pushed. */
  canMove(node: StructureNode): boolean
  /** The components to lay out, with all that are around them. Without it, all. */
  only?: ReadonlySet<string> | undefined
  locked?: Readonly<Record<string, unknown>> | undefined
  ignoreBottomBottomAnchors: boolean
}

/** A component during the pass. The numbers of a rotated one are those of the upright box around it. */
interface Piece {
  id: string
  node: StructureNode
  anchors: readonly Anchor[]
  /** The order of the pass: smaller numbers come first. */
  rank: number
  index: number
  top: number
  height: number
  minHeight: number
  /** For a rotated component, the difference between its own top and height and those of the box around it. */
  extraTop: number
  extraHeight: number
  canMove: boolean
  isLocked: boolean
  isCollapsed: boolean
  isTurned: boolean
  /** Whether the component's own anchors still have to be applied. */
  isWaiting: boolean
  /** Whether the component is laid out: it was asked for, or others have moved or stretched it. */
  isChanged: boolean
  tops?: Requests
  heights?: Requests
  /** The place above which no loose anchor lets the component rise. */
  designedTop: number
  /** Whether an anchor keeps a fixed distance to this component. Then loose ones only prevent overlapping. */
  hasExactDistance: boolean
  /**
   * If only some components are laid out: the children whose bottom follows that of a sibling, so their height isn't
   * decided by their content alone.
   */
  alignedChildren?: ReadonlySet<string> | undefined
}

/** The values that several pushers ask for one component. The largest wins. */
interface Requests {
  largest: number
  byPusher: Map<Piece, number>
}
const noRequests = (): Requests => ({ largest: -Infinity, byPusher: new Map() })

/** Notes what a component asks for, and returns the largest value. */
function ask(requests: Requests, pusher: Piece, value: number): number {
  const { byPusher, largest } = requests
  const before = byPusher.get(pusher)
  byPusher.set(pusher, value)
  if (value >= largest) requests.largest = value
  else if (before === largest) requests.largest = Math.max(...byPusher.values())
  return requests.largest
}

const SMALLEST = 5
/** The gap, in pixels, that remains between components without a fixed distance. */
const LOOSE_GAP = 10
/** Anchors in a circle would push each other for ever, so the pass ends after this many visits for each component. */
const MOST_VISITS = 50

/** Writes the tops and heights of all measured components. Returns those to be laid out and all others that changed. */
export function enforceAnchors(enforcement: Enforcement): string[] {
  const { rootId } = enforcement
  const byId = collect(rootId, new Map(), enforcement)
  const pieces = [...byId.values()].sort((a, b) => a.rank - b.rank)
  const hasEnded = pushAll(pieces, byId, enforcement)
  writeBack(hasEnded ? pieces : collect(rootId, new Map(), enforcement).values(), enforcement)
  const isStretched = pieces.some(
    ({ anchors, canMove }) => canMove && anchors.some(({ targetComponent }) => targetComponent === rootId),
  )
  if (!isStretched && fitContent(enforcement)) byId.get(rootId)!.isChanged = true
  return pieces.flatMap(({ id, isChanged }) => (isChanged ? id : []))
}

function pushAll(pieces: readonly Piece[], byId: ReadonlyMap<string, Piece>, enforcement: Enforcement): boolean {
  pieces.forEach((piece, index) => (piece.index = index))
  let visits = 0
  for (let index = 0; index < pieces.length; ) {
    const piece = pieces[index]!
    const earliest = piece.isWaiting && piece.canMove ? pushFrom(piece, byId, enforcement) : Infinity
    piece.isWaiting = false
    index = Math.min(index + 1, earliest)
    if (earliest < Infinity && ++visits > MOST_VISITS * pieces.length) {
      console.error(
        `The anchors around "${piece.id}" form a circle, so "${enforcement.rootId}" keeps its designed layout.`,
      )
      return false
    }
  }
  return true
}

/** Applies the anchors of one component. Returns the lowest index of those that must push in turn. */
function pushFrom(piece: Piece, byId: ReadonlyMap<string, Piece>, enforcement: Enforcement): number {
  let earliest = Infinity
  for (const anchor of piece.anchors) {
    const target = byId.get(anchor.targetComponent)
    if (!target?.canMove || target.isLocked) continue
    if (pushes[anchor.type]?.(piece, target, anchor, enforcement)) {
      target.isWaiting = target.isChanged = true
    }
    if (target.isWaiting) earliest = Math.min(earliest, target.index)
  }
  return earliest
}

/** Adds a component and its content to the pieces. */
function collect(id: string, pieces: Map<string, Piece>, enforcement: Enforcement, parent?: Piece): Map<string, Piece> {
  const { measures, nodeOf, canMove, locked, only } = enforcement
  const [node, measured] = [nodeOf(id), measures.height[id]]
  if (!node || measured === undefined) return pieces
  const { y = 0, width = 0, rotationInDegrees = 0 } = node.layout ?? {}
  const isCollapsed = Boolean(measures.collapsed[id])
  const ownTop = measures.top[id] ?? y
  const smallest = id === 'QUV_ADS' ? (measures.minHeight[id] ?? 0) : Math.max(measures.minHeight[id] ?? 0, SMALLEST)
  let [top, height, minHeight] = [ownTop, measured, smallest]
  if (rotationInDegrees) {
    const box = { x: 0, y: ownTop, width: measures.width[id] ?? width, height: measured }
    ;({ y: top, height } = boundsOf(box, rotationInDegrees))
    minHeight = boundsOf({ ...box, height: smallest }, rotationInDegrees).height
  }
  const piece: Piece = {
    id,
    node,
    top,
    minHeight,
    isCollapsed,
    anchors: id === 'masterPage' ? [] : anchorsFrom(id, enforcement),
    // Lower than that of the container, so that content comes first. A collapsed container has no height.
    rank: parent ? parent.rank + top - (parent.height || 5000) : top,
    index: 0,
    height: isCollapsed ? 0 : Math.max(height, minHeight),
    extraTop: ownTop - top,
    extraHeight: isCollapsed ? 0 : height - measured,
    canMove: canMove(node),
    isLocked: locked?.[id] !== undefined,
    isTurned: rotationInDegrees !== 0,
    isWaiting: true,
    isChanged: !only || only.has(id),
    designedTop: -Infinity,
    hasExactDistance: false,
  }
  pieces.set(id, piece)
  // A container in which nothing changed moves as a whole: inside it, all places are those of the last run.
  if (!piece.isChanged && !parent?.alignedChildren?.has(id)) return pieces
  if (only) piece.alignedChildren = alignedIn(node, enforcement)
  for (const child of node.components ?? []) collect(child, pieces, enforcement, piece)
  return pieces
}
const anchorsFrom = (id: string, { measures, anchors }: Enforcement): readonly Anchor[] =>
  measures.injectedAnchors[id] ?? anchors[id] ?? []
const alignedIn = ({ components = [] }: StructureNode, enforcement: Enforcement): Set<string> =>
  new Set(
    components.flatMap(id =>
      anchorsFrom(id, enforcement).flatMap(({ type, targetComponent }) =>
        type === 'BOTTOM_BOTTOM' ? targetComponent : [],
      ),
    ),
  )

/** Applies an anchor, and returns whether the target has changed. */
type Push = (from: Piece, to: Piece, anchor: Anchor, enforcement: Enforcement) => boolean
const bottomOf = ({ top, height }: Piece): number => top + height
const pushes: Readonly<Record<Anchor['type'], Push>> = {
  TOP_TOP(from, to, anchor) {
    to.hasExactDistance = true
    return moveTo(from, to, from.top + anchor.distance)
  },
  BOTTOM_TOP(from, to, anchor) {
    if (anchor.locked) to.hasExactDistance = true
    else to.designedTop = Math.max(to.designedTop, anchor.originalValue)
    const top = bottomOf(from) + (anchor.locked ? distanceOf(from, anchor) : LOOSE_GAP)
    return moveTo(from, to, Math.max(top, from.top + from.height / 2))
  },
  BOTTOM_PARENT(from, to, anchor, { measures }) {
    const bottom = bottomOf(from) + (measures.containerHeightMargin[to.id] ?? 0)
    return stretchTo(from, to, anchor, bottom, distanceOf(from, anchor), measures)
  },
  BOTTOM_BOTTOM(from, to, anchor, { measures, ignoreBottomBottomAnchors }) {
    return !ignoreBottomBottomAnchors && stretchTo(from, to, anchor, bottomOf(from) - to.top, anchor.distance, measures)
  },
}
/**
 * The distance that an anchor keeps. A collapsed component leaves no gap behind. One that hangs below its container
 * doesn't make it higher.
 */
const distanceOf = ({ isCollapsed, node }: Piece, { distance }: Anchor): number =>
  isCollapsed ? Math.min(0, distance + (node.layout?.height ?? 0)) : distance

/** Moves a component by whole pixels: with fractions, components could push each other back and forth. */
function moveTo(from: Piece, to: Piece, top: number): boolean {
  const wanted = ask((to.tops ??= noRequests()), from, top)
  const difference = Math.trunc((to.hasExactDistance ? wanted : Math.max(wanted, to.designedTop)) - to.top)
  to.top += difference
  return difference !== 0
}

function stretchTo(
  from: Piece,
  to: Piece,
  anchor: Anchor,
  bottom: number,
  distance: number,
  measures: MeasureMap,
): boolean {
  if (to.isTurned || to.isCollapsed) return false
  const isFitting = measures.shrinkableContainer[to.id]
  const designed = isFitting || anchor.locked || fitsPages(to.node) ? 0 : anchor.originalValue
  const wanted = bottom + (isFitting ? 0 : anchor.locked ? distance : LOOSE_GAP)
  const height = ask((to.heights ??= noRequests()), from, Math.max(wanted, designed, to.minHeight))
  if (height === to.height) return false
  to.height = height
  return true
}
/** Whether a container fits the current page. Its designed height belongs to another page, and doesn't count. */
const fitsPages = ({ type, componentType }: StructureNode): boolean =>
  type === 'Document' || componentType === 'wysiwyg.viewer.components.PagesContainer'

function writeBack(pieces: Iterable<Piece>, { measures, nodeOf }: Enforcement): void {
  for (const { id, node, top, height, extraTop, extraHeight } of pieces) {
    const [first] = node.components ?? []
    const isPopup = first !== undefined && nodeOf(first)?.componentType === 'wysiwyg.viewer.components.PopupContainer'
    measures.height[id] = height - extraHeight
    measures.top[id] = isPopup ? 0 : top + extraTop
  }
}

/** The lowest bottom of a component and all its content. Components that are fixed to the window don't count. */
export function lowestBottom(
  id: string,
  { measures, nodeOf }: Pick<Enforcement, 'measures' | 'nodeOf'>,
  offset = 0,
): number {
  const height = measures.height[id]
  if (height === undefined) return 0
  const top = offset + (measures.top[id] ?? 0)
  const children = (nodeOf(id)?.components ?? []).filter(child => !nodeOf(child)?.layout?.fixedPosition)
  return Math.max(top + height, ...children.map(child => lowestBottom(child, { measures, nodeOf }, top)))
}

/** Makes a page that no anchor stretches as high as its content. One that isn't drawn has no height. */
function fitContent({ rootId, measures, nodeOf }: Enforcement): boolean {
  const isPage = ['Page', 'Document'].includes(nodeOf(rootId)?.type ?? '')
  if (!isPage || measures.height[rootId] === undefined) return false
  const height = lowestBottom(rootId, { measures, nodeOf })
  const hasChanged = height !== measures.height[rootId]
  measures.height[rootId] = height
  return hasChanged
}

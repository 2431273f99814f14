// One layout run: measures all that is to be laid out, lets components make room for each other, and writes what came
// of it.
import { dictionary } from '../model-runtime/dictionary'
import { makeRoom, makeRoomEverywhere, type Room } from './anchors/makeRoom'
import { componentsOf, type Components, type ComponentsRequest } from './components'
import type { Layouter } from './layouter'
import { startMeasures, type MeasureMap } from './measures'
import { layOutInside, measurePage, measuring } from './measuring'
import { placeComponent, setAbsolutePlaces } from './placing'
import { measureBasics, measureScreen } from './sizes'
import { withSurroundings } from './surroundings'

export interface LayoutRequest extends ComponentsRequest {
  /** Pages, the frame around them, and what stands beside them: each with all that it holds. */
  roots: readonly string[]
  /** What the run before this one found. Needed where only some components are laid out. */
  last?: MeasureMap | undefined
  /** Without it, everything. */
  only?: readonly string[] | undefined
  /** Neither moved nor resized. */
  locked?: Readonly<Record<string, unknown>> | undefined
  /** Only the frame around the pages makes room. */
  isFrameOnly?: boolean
  /** The server has no sizes but the designed ones. */
  isOnServer?: boolean
  /** Whether it brings a layout of its own. */
  measuresItself?(node: Element): boolean
}
export interface LayoutResult {
  measures: MeasureMap
  /** Whose place the run decided. */
  laidOut: Record<string, true>
}

/** Layouters by type, in their order. */
export function byType(layouters: readonly Layouter[]): Map<string, Layouter[]> {
  const found = new Map<string, Layouter[]>()
  for (const layouter of layouters) {
    for (const type of layouter.types) found.set(type, [...(found.get(type) ?? []), layouter])
  }
  return found
}

export function layOut(request: LayoutRequest): LayoutResult {
  const { site, roots, isOnServer = false } = request
  const only = request.only && request.last ? withSurroundings(request.only, roots, site) : undefined
  const measures = startMeasures(only && request.last)
  if (!isOnServer) measureScreen(measures, site, request.document)
  const components = componentsOf(request, measures)
  if (isUnmoved(request, components)) return { measures: request.last!, laidOut: {} }

  const all = { site, components, measures, isOnServer, isWanted: (id: string) => !only || only.has(id) }
  const roomOf = (rootId: string): Room => ({
    measures, site, rootId, only, locked: request.locked, isFrameOnly: request.isFrameOnly ?? false,
  })
  const hasAnchors = site.mechanism === 'anchors'
  if (hasAnchors && !isOnServer) {
    // What is measured on the way is measured again in its place, and written only then.
    const { measureTree } = measuring(all)
    for (const root of roots) {
      layOutInside(root, all, { measureTree, makeRoom: from => void makeRoom({ ...roomOf(root), from }) })
    }
  }
  const { measureTree, measured, patches } = measuring(all)
  roots.forEach(measureTree)
  for (const root of roots) if (site.node(root)?.['type'] === 'Page') measurePage(root, all)

  const laidOut = hasAnchors ? makeRoomEverywhere(roots.map(roomOf)) : Object.keys(measures.height)
  setAbsolutePlaces(roots, measures, site)
  if (hasAnchors) {
    for (const id of laidOut) {
      // Something that grew may have moved what was not measured now.
      const structure = site.node(id)
      const component = measured.get(id) ?? (structure && components.componentOf(structure))
      if (component) placeComponent(component, components.layoutersOf(component.type).all, measures)
    }
  }
  for (const patch of patches) patch()
  return { measures, laidOut: dictionary(laidOut.map(id => [id, true])) }
}

/**
 * In a grid the browser has moved everything already. Where a few plain components are as they were, so is the page.
 */
function isUnmoved(request: LayoutRequest, { componentOf, layoutersOf }: Components): boolean {
  const { site, layouters, only = [], last, measuresItself } = request
  if (site.mechanism !== 'mesh' || request.isOnServer || !last || !only.length || only.length >= 10) return false
  const found = startMeasures()
  return only.every(id => {
    const structure = site.node(id)
    const component = structure && componentOf(structure)
    if (!component || measuresItself?.(component.node)) return false
    if (layouters.get(component.type)?.some(({ measure, patch }) => measure || patch)) return false
    measureBasics(component, layoutersOf(component.type), found)
    return (['top', 'left', 'width', 'height'] as const).every(name => found[name][id] === last[name][id])
  })
}

// One layout run: it measures components, lets them make room for each other, and writes their new places.
import { dictionary } from '../model-runtime/kernel/dictionary'
import { makeRoom, makeRoomEverywhere, type Room } from './anchors/makeRoom'
import { type ComponentsRequest, componentOf, layoutersOf, type Run } from './components'
import type { ComponentInLayout, Layouter, TextHeight } from './layouter'
import { type MeasureMap, startMeasures } from './measures'
import { componentsIn, layOutInside, type Measuring, measureComponent, measurePage, measureTree } from './measuring'
import { placeComponent, setAbsolutePlaces } from './placing'
import { measureBasics, measureScreen } from './sizes'
import { withSurroundings } from './surroundings'

export interface LayoutRequest extends ComponentsRequest {
  /** The ids of the roots: pages, the master page, and components beside them. Each is laid out with its content. */
  roots: readonly string[]
  /** The measures of the last run. They are needed to lay out only some components. */
  last?: MeasureMap | undefined
  /** The components to lay out. Without it, all. */
  only?: readonly string[] | undefined
  /** Components that are neither moved nor resized. */
  locked?: Readonly<Record<string, unknown>> | undefined
  /** Whether only the sections of the master page make room. */
  isMasterPageOnly?: boolean
  /** On the server nothing can be measured, so the designed sizes are used. */
  isOnServer?: boolean
  /** Only on the server. */
  textHeight?: TextHeight | undefined
  /** Whether an element has its own layout function, like our custom elements. Every run must call it. */
  measuresItself?(node: Element): boolean
}
/** The server brings its own way to lay out a page, so that browsers don't load it. */
export type ServerLayout = (request: LayoutRequest) => void
export interface LayoutResult {
  measures: MeasureMap
  /** The components whose place the run decided. */
  laidOut: Record<string, true>
}

/** The layouters of each component type, in their order. */
export function byType(layouters: readonly Layouter[]): Map<string, Layouter[]> {
  const found = new Map<string, Layouter[]>()
  for (const layouter of layouters) {
    for (const type of layouter.types) found.set(type, [...(found.get(type) ?? []), layouter])
  }
  return found
}

const unknownHeight: TextHeight = () => undefined

export const layOut = (request: LayoutRequest): LayoutResult => atOnce(layOutInSteps(request))

/** What can be interrupted after each step, so that the browser may answer the visitor. */
export type Steps<Result> = Generator<undefined, Result>
export function atOnce<Result>(steps: Steps<Result>): Result {
  for (;;) {
    const { done, value } = steps.next()
    if (done) return value
  }
}

/** With everyday layouters, only the last step writes to the page. */
export function* layOutInSteps(request: LayoutRequest): Steps<LayoutResult> {
  const { site, roots, isOnServer = false, textHeight = unknownHeight } = request
  const only = request.only && request.last ? withSurroundings(request.only, roots, site) : undefined
  const measures = startMeasures(only && request.last)
  if (!isOnServer) measureScreen(measures, site, request.document)
  const run: Run = { ...request, measures, known: new Map() }
  if (isUnmoved(request, run)) return { measures: request.last!, laidOut: {} }

  const startMeasuring = (): Measuring => ({
    ...run,
    wanted: only,
    isOnServer,
    textHeight,
    measured: new Map(),
    patches: [],
  })
  const roomOf = (rootId: string): Room => ({
    measures,
    site,
    rootId,
    only,
    locked: request.locked,
    isMasterPageOnly: request.isMasterPageOnly ?? false,
  })
  const hasAnchors = site.mechanism === 'anchors'
  if (hasAnchors) {
    // Everything is measured again below, so the patches of this first measuring are dropped.
    const inside = startMeasuring()
    for (const root of roots) {
      layOutInside(root, inside, {
        measureTree: id => measureTree(id, inside),
        makeRoom: from => makeRoom({ ...roomOf(root), from }),
        only,
      })
      yield
    }
  }
  const measuring = startMeasuring()
  for (const root of roots) {
    for (const component of componentsIn(root, measuring)) {
      measureComponent(component, measuring)
      yield
    }
  }
  for (const root of roots) if (site.node(root)?.['type'] === 'Page') measurePage(root, measuring)

  const laidOut = hasAnchors ? makeRoomEverywhere(roots.map(roomOf)) : Object.keys(measures.height)
  yield
  setAbsolutePlaces(roots, measures, site)
  yield
  if (hasAnchors) for (const id of laidOut) place(id, measuring, request.last)
  for (const patch of measuring.patches) patch()
  return { measures, laidOut: dictionary(laidOut.map(id => [id, true])) }
}

function place(id: string, run: Measuring, last: MeasureMap | undefined): void {
  const measured = run.measured.get(id)
  // A component that wasn't measured in this run may still have been pushed by others.
  const component = measured ?? pushed(id, run)
  const isOnlyPushed = !measured && run.measures.height[id] === last?.height[id]
  if (component) placeComponent(component, layoutersOf(component.type, run).all, isOnlyPushed)
}
function pushed(id: string, run: Run): ComponentInLayout | undefined {
  const structure = run.site.node(id)
  return structure && componentOf(structure, run)
}

/**
 * Whether the run can end early, because nothing has changed. On pages with grids the browser has moved everything
 * already: if a few plain components still have their old place and size, the rest of the page has too.
 */
function isUnmoved(request: LayoutRequest, run: Run): boolean {
  const { site, layouters, only = [], last, measuresItself } = request
  if (site.mechanism !== 'mesh' || request.isOnServer || !last || !only.length || only.length >= 10) return false
  const found = startMeasures()
  return only.every(id => {
    const structure = site.node(id)
    const component = structure && componentOf(structure, run)
    if (!component || measuresItself?.(component.node)) return false
    if (layouters.get(component.type)?.some(({ measure, patch }) => measure || patch)) return false
    measureBasics(component, layoutersOf(component.type, run), found)
    return (['top', 'left', 'width', 'height'] as const).every(name => found[name][id] === last[name][id])
  })
}

// One layout run: measures all that is to be laid out, lets components make room for each other, and writes what came of it.
import { dictionary } from '../model-runtime/dictionary'
import type { ComponentLayout, StructureNode } from '../page/records'
import { makeRoom, makeRoomEverywhere } from './anchors/makeRoom'
import { setStyle, type ComponentInLayout, type InsideTools, type Layouter, type LayoutSite } from './layouter'
import { setAnswer, startMeasures, type MeasureMap } from './measures'
import { isDockedVertically, isStretchedHorizontally, isStretchedToScreen, isStretchedVertically } from './place'

export interface LayoutRequest {
  /** Pages, the frame around them, and what stands beside them: each with all that it holds. */
  roots: readonly string[]
  site: LayoutSite
  layouters: ReadonlyMap<string, readonly Layouter[]>
  /** Every component's, after those of its type. */
  ofElement?: Layouter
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
  document: Document
  /** Told of what could not be laid out. */
  report?(failure: Error, compId: string): void
}
export interface LayoutResult {
  measures: MeasureMap
  /** Whose place the run decided. */
  laidOut: Record<string, true>
}

/** Follow the pages wherever they go. */
const always = ['SITE_FOOTER', 'SITE_HEADER', 'SITE_PAGES', 'PAGES_CONTAINER', 'masterPage', 'SITE_BACKGROUND']
const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const STRIP = widget('StripColumnsContainer')
const COLUMN = widget('Column')
const GROUP = widget('Group')
const withChildren = [GROUP, widget('BoxSlideShow'), widget('StripContainerSlideShow')]
const withParent = [widget('StripContainerSlideShowSlide'), widget('BoxSlideShowSlide')]
const LARGEST = 100_000
const SMALLEST = 5

export const typeOf = (node: StructureNode): string => node.componentType ?? node['type'] ?? ''
const clamp = (length: number | undefined): number | undefined =>
  length && Number.isFinite(length) ? Math.min(Math.max(length, SMALLEST), LARGEST) : length

/** Layouters by type, in their order. */
export function byType(layouters: readonly Layouter[]): Map<string, Layouter[]> {
  const found = new Map<string, Layouter[]>()
  for (const layouter of layouters) {
    for (const type of layouter.types) found.set(type, [...(found.get(type) ?? []), layouter])
  }
  return found
}

export function layOut(request: LayoutRequest): LayoutResult {
  const { site, layouters, document, isOnServer = false, report = console.error } = request
  const only = request.only && request.last ? widen(request.only, request) : undefined
  const measures = startMeasures(only && request.last)
  if (!isOnServer) measureScreen(measures, site, document)

  /** One component that can't be laid out must not take the page with it. */
  function attempt<T>(id: string, act: () => T): T | undefined {
    try {
      return act()
    } catch (error) {
      report(new Error(`The component "${id}" could not be laid out.`, { cause: error }), id)
      return undefined
    }
  }

  const patches: (() => void)[] = []
  const measured = new Map<string, ComponentInLayout>()
  const elements = new Map<string, HTMLElement | null>()
  const elementOf = (id: string): HTMLElement | null => {
    let element = elements.get(id)
    if (element === undefined) elements.set(id, (element = document.getElementById(id)))
    return element
  }
  /** Where it is not, nothing is that it holds. */
  const isWanted = (id: string): boolean => !only || only.has(id)

  const layoutersByType = new Map<string, LayoutersOfType>()
  function layoutersOf(type: string): LayoutersOfType {
    let own = layoutersByType.get(type)
    if (!own) {
      const all = [...(layouters.get(type) ?? []), ...(request.ofElement ? [request.ofElement] : [])]
      layoutersByType.set(type, (own = { all, width: sourceOf(all, 'width'), height: sourceOf(all, 'height') }))
    }
    return own
  }

  function componentOf(structure: StructureNode, node: HTMLElement): ComponentInLayout {
    const { layout = {} } = structure
    const [width, height] = [clamp(layout.width), clamp(layout.height)]
    const isReasonable = width === layout.width && height === layout.height
    return {
      id: structure.id, node, type: typeOf(structure), structure, measures, site,
      layout: isReasonable ? layout : { ...layout, ...(width !== undefined && { width }), ...(height !== undefined && { height }) },
      part: name => elementOf(structure.id + name) ?? undefined,
    }
  }

  /** In a grid the browser has moved everything already. Where a few plain components are as they were, so is the page. */
  function isUnmoved({ only = [], last, measuresItself }: LayoutRequest): boolean {
    if (site.mechanism !== 'mesh' || isOnServer || !last || !only.length || only.length >= 10) return false
    const found = startMeasures()
    return only.every(id => {
      const structure = site.node(id)
      const node = structure && elementOf(id)
      if (!node || measuresItself?.(node)) return false
      const component = componentOf(structure, node)
      if (layouters.get(component.type)?.some(({ measure, patch }) => measure || patch)) return false
      measureBasics(component, layoutersOf(component.type), found)
      return (['top', 'left', 'width', 'height'] as const).every(name => found[name][id] === last[name][id])
    })
  }

  function measureComponent(component: ComponentInLayout): void {
    const { id, node } = component
    const own = layoutersOf(component.type)
    setAnswer(measures.isDeadComp, id, node.hasAttribute('data-dead-comp'))
    setAnswer(measures.collapsed, id, node.hasAttribute('data-collapsed'))
    measured.set(id, component)
    if (isOnServer || measures.isDeadComp[id]) return useDesign(component, measures)
    for (const { parts } of own.all) {
      for (const name of (typeof parts === 'function' ? attempt(id, () => parts(component)) : parts) ?? []) measurePart(id + name)
    }
    measureBasics(component, own, measures)
    for (const layouter of own.all) {
      const found = layouter.measure && attempt(id, () => layouter.measure!(component))
      if (layouter.patch) patches.push(() => !measures.collapsed[id] && attempt(id, () => layouter.patch!(component, found)))
    }
  }

  function measurePart(id: string): void {
    const element = elementOf(id)
    if (!element) {
      delete measures.height[id]
      delete measures.width[id]
      return
    }
    measures.height[id] = element.offsetHeight
    measures.width[id] = element.offsetWidth
  }

  function measureTree(id: string): void {
    if (!isWanted(id)) return
    const structure = site.node(id)
    const node = structure && elementOf(id)
    // What has no element may hold some that have.
    if (!structure) return
    const component = node && componentOf(structure, node)
    const isLast = layouters.get(typeOf(structure))?.some(({ childrenFirst }) => childrenFirst)
    if (component && !isLast) measureComponent(component)
    structure.components?.forEach(measureTree)
    if (component && isLast) measureComponent(component)
    if (node) setAnswer(measures.isHidden, id, node.hasAttribute('data-hidden'))
  }

  const roomOf = (rootId: string) => ({
    measures, site, rootId, only, locked: request.locked, isFrameOnly: request.isFrameOnly ?? false,
  })
  /** From the innermost to the outermost. */
  function layOutInside(id: string, rootId: string): void {
    if (!isWanted(id)) return
    const structure = site.node(id)
    const node = structure && elementOf(id)
    if (!structure || node?.hasAttribute('data-dead-comp')) return
    for (const child of structure.components ?? []) layOutInside(child, rootId)
    for (const { inside } of (node && layouters.get(typeOf(structure))) || []) {
      if (!inside) continue
      const tools: InsideTools = { measureTree, makeRoom: from => void makeRoom({ ...roomOf(rootId), from }) }
      attempt(id, () => inside(componentOf(structure, node!), tools))
    }
  }

  if (isUnmoved(request)) return { measures: request.last!, laidOut: {} }
  if (site.mechanism === 'anchors' && !isOnServer) for (const root of request.roots) layOutInside(root, root)
  // Parts that were laid out on the way are measured again in their place.
  patches.length = 0
  for (const root of request.roots) measureTree(root)
  for (const root of request.roots) {
    if (!isPage(site.node(root))) continue
    measures.shrinkableContainer[root] = true
    measures.left[root] = 0
    measures.minHeight[root] = smallestHeight(elementOf(root), measures)
    // The browser's layouter measures how far down its content reaches. One without content is as low as may be.
    if (isOnServer) measures.height[root] = 0
  }
  const laidOut = site.mechanism === 'anchors' ? makeRoomEverywhere(request.roots.map(roomOf)) : Object.keys(measures.height)
  setAbsolutePlaces(request.roots, measures, site)

  if (site.mechanism === 'anchors') {
    for (const id of laidOut) {
      const component = measured.get(id) ?? known(id)
      if (component) placeComponent(component, layoutersOf(component.type).all, measures)
    }
  }
  for (const patch of patches) patch()
  return { measures, laidOut: dictionary(laidOut.map(id => [id, true])) }

  /** It was not measured now, but something that grew may have moved it. */
  function known(id: string): ComponentInLayout | undefined {
    const structure = site.node(id)
    const node = structure && elementOf(id)
    return node ? componentOf(structure, node) : undefined
  }
}

/** However little stands on a page. On the server too, or its footer would stand elsewhere. */
function smallestHeight(page: HTMLElement | null, { clientHeight }: MeasureMap): number {
  const text = page?.style.minHeight ?? ''
  const length = Number.parseFloat(text) || 0
  return text.endsWith('vh') ? (length * clientHeight) / 100 : length
}

const isPage = (node: StructureNode | undefined): boolean => node?.['type'] === 'Page'

/** What changes its size takes its surroundings along. */
function widen(only: readonly string[], { site, roots }: LayoutRequest): Set<string> {
  const parentsOf = (id: string): string[] => {
    const parent = site.node(id)?.parent
    return parent ? [parent, ...parentsOf(parent)] : []
  }
  // What holds it may grow, and then has to see to its own parts.
  const all = new Set([...only, ...only.flatMap(parentsOf), ...always, ...roots])
  const columnsOf = (id: string): string[] =>
    (site.node(id)?.components ?? []).flatMap(column => [
      column,
      ...(site.node(column)?.components ?? []).flatMap(child => {
        const node = site.node(child)
        return [
          child,
          ...(
            node && typeOf(node) === STRIP ? columnsOf(child) : node && typeOf(node) === GROUP ? (node.components ?? []) : []
          ),
        ]
      }),
    ])
  for (const id of [...all]) {
    const node = site.node(id)
    const parent = node?.parent ? site.node(node.parent) : undefined
    if (!node) continue
    const type = typeOf(node)
    const related = [
      ...(withChildren.includes(type) ? (node.components ?? []) : []),
      ...(type === STRIP ? columnsOf(id) : []),
      ...(parent && (withParent.includes(type) || type === COLUMN || typeOf(parent) === GROUP) ? [parent.id] : []),
      ...(parent && type === COLUMN ? (parent.components ?? []) : []),
    ]
    for (const other of related) all.add(other)
  }
  return all
}

function useDesign({ id, layout, node }: ComponentInLayout, measures: MeasureMap): void {
  const { x = 0, width = 0, height = 0, fixedPosition } = layout
  Object.assign(measures.width, { [id]: width })
  measures.height[id] = height
  measures.left[id] = measures.offsetLeft[id] = x
  if (fixedPosition && node) measures.fixed[id] = true
}

type SizeSource = Layouter['width']
interface LayoutersOfType {
  all: readonly Layouter[]
  width: SizeSource
  height: SizeSource
}
function sourceOf(layouters: readonly Layouter[], side: 'width' | 'height'): SizeSource {
  const found = layouters.flatMap(layouter => layouter[side] ?? [])
  return found.includes('element') ? 'element' : found[0]
}
const sizeOf = (source: SizeSource, isStretched: boolean, own: number | undefined, designed: number, drawn: number): number =>
  source === 'element' || isStretched ? drawn : source === undefined && own ? designed : Math.max(drawn, designed)

function measureBasics({ id, node, structure, site }: ComponentInLayout, sources: LayoutersOfType, measures: MeasureMap): void {
  const layout: ComponentLayout = structure.layout ?? {}
  const { x = 0, width = 0, height = 0, aspectRatio } = layout
  // The computed style costs as much as all sizes together. Most components say themselves how they stand.
  const isAbsolute = node.style.position === 'absolute'
  const style = isAbsolute ? node.style : getComputedStyle(node)
  const { zIndex } = style
  const isFixed = !isAbsolute && style.position === 'fixed'
  const { offsetLeft } = node
  measures.offsetLeft[id] = offsetLeft
  setAnswer(measures.fixed, id, isFixed)
  if (zIndex && zIndex !== 'auto') measures.zIndex[id] = Number.parseInt(zIndex, 10)
  else if (measures.zIndex[id] !== undefined) delete measures.zIndex[id]
  measures.top[id] = isFixed || site.mechanism === 'mesh' ? node.offsetTop : undefined

  const measuredWidth = sizeOf(sources.width, isStretchedHorizontally(layout), width, width, node.offsetWidth)
  measures.width[id] = measuredWidth
  const designed = aspectRatio ? aspectRatio * measuredWidth : height
  measures.height[id] = sizeOf(sources.height, isStretchedVertically(layout), height, designed, node.offsetHeight)

  if (isFixed) measures.left[id] = offsetLeft
  else if (offsetLeft === x) measures.left[id] = x
  else {
    // The site's column begins further right where its container is wider.
    const left = offsetLeft - (Number.parseFloat(getComputedStyle(node).marginLeft) || 0)
    measures.left[id] = Math.abs(left - x) > 0.5 ? left : x
  }
  if (isStretchedHorizontally(layout) && !(site.isMobileView && layout.fixedPosition)) {
    measures.relativeToScreenOverrides[id] = { x: node.getBoundingClientRect().left }
  } else if (measures.relativeToScreenOverrides[id]) delete measures.relativeToScreenOverrides[id]
}

function measureScreen(measures: MeasureMap, { isMobileView, siteWidth }: LayoutSite, document: Document): void {
  const { innerHeight, innerWidth, screen, devicePixelRatio } = window
  const root = document.getElementById('SITE_ROOT')
  const { clientHeight } = document.documentElement
  const { clientWidth } = document.body
  const sizes: Pick<MeasureMap, 'clientWidth' | 'clientHeight'> = { clientWidth, clientHeight }
  Object.assign(measures, sizes, {
    devicePixelRatio,
    innerHeight: { screen: innerHeight }, innerWidth: { screen: innerWidth },
    availHeight: { device: screen.availHeight }, availWidth: { device: screen.availWidth },
    siteOffsetTop: root?.offsetTop ?? 0,
    siteMarginBottom: root ? Number.parseInt(getComputedStyle(root).paddingBottom, 10) || 0 : 0,
  })
  Object.assign(measures.height, { screen: clientHeight, device: screen.height })
  Object.assign(measures.width, { screen: isMobileView ? siteWidth : clientWidth, site: siteWidth, device: screen.width })
}

/** Pages stand in the frame, so they come last. */
function setAbsolutePlaces(roots: readonly string[], measures: MeasureMap, site: LayoutSite): void {
  Object.assign(measures, { absoluteTop: dictionary(), absoluteLeft: dictionary() })
  const walk = (id: string, top: number, left: number, isInFixed: boolean): void => {
    const node = site.node(id)
    if (!node) return
    if (measures.height[id] !== undefined) {
      const ownTop = measures.top[id] ?? 0
      const ownLeft = measures.offsetLeft[id] ?? 0
      const isFixed = Boolean(measures.fixed[id])
      top = isFixed ? ownTop : top + ownTop
      left = isFixed ? ownLeft : left + ownLeft
      isInFixed ||= isFixed
      measures.absoluteTop[id] = top
      measures.absoluteLeft[id] = left
      setAnswer(measures.shownInFixed, id, isInFixed)
    }
    for (const child of node.components ?? []) walk(child, top, left, isInFixed)
  }
  for (const root of roots) if (root !== site.primaryPageId) walk(root, 0, 0, false)
  if (roots.includes(site.primaryPageId)) {
    walk(site.primaryPageId, measures.absoluteTop['SITE_PAGES'] ?? 0, measures.absoluteLeft['SITE_PAGES'] ?? 0, false)
  }
}

/** Stretched sides and docked places are the browser's to keep. */
function placeComponent(component: ComponentInLayout, layouters: readonly Layouter[], measures: MeasureMap): void {
  const { id, node, layout, structure } = component
  // What has no designed place is placed by its own layouter, or by the browser.
  if (!structure.layout || measures.collapsed[id]) return
  const keeps = (side: 'top' | 'height'): boolean => layouters.some(layouter => layouter.keeps?.(component) === side)
  const [top, height] = [measures.top[id], measures.height[id]]
  const isToScreen = isStretchedToScreen(layout)
  const keepsTop = (isDockedVertically(layout) && !isToScreen) || keeps('top')
  const keepsHeight = (isStretchedVertically(layout) && !isToScreen) || keeps('height')
  if (!keepsTop && top !== undefined) setStyle(node, { top })
  if (!keepsHeight && structure.layout.height !== undefined) setStyle(node, { height })
}

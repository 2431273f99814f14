// The modules "layout" and "layout-utils": they lay out the page, or one component of it, when a package asks for that.
import type { ComponentInLayout } from '../../layout/layouter'
import type { MeasureMap } from '../../layout/measures'
import type { ComponentLayout, StructureNode } from '../../page/records'
import { sharedBy } from '../../view-model/joints'
import { enforceNested } from '../anchors'
import { viewer } from '../viewer'
import { createDOMPatchers, type Patchers } from './patchers'
import { layoutRegistrations, registeredFor, registerLayoutFunc } from './registrations'
import { createSiteData } from './siteForLayout'

interface Run {
  measureMap: MeasureMap | undefined
  reLayoutedCompsMap: Record<string, true>
}
type Ids = Readonly<Record<string, unknown>>

/** Lays out the page at once: some components, or all. */
function layOutNow({
  only,
  locked,
  isEnforcingAnchors = true,
}: Partial<Record<'only' | 'locked', Ids | undefined>> & { isEnforcingAnchors?: boolean }): Run {
  const site = viewer()
  const part = site && sharedBy(site.$read, 'LayoutAspect')
  if (!part) return { measureMap: undefined, reLayoutedCompsMap: {} }
  const before = site.$model.LayoutAspect
  site.$runInBatch(() => {
    site.setLockedCompsForEnforceAnchors(locked)
    site.setIsEnforcingAnchors(isEnforcingAnchors)
    if (only) site.$call('registerReLayoutPendingForComp', ...Object.keys(only))
    else site.setFullLayoutNeeded(true)
  })
  part.runLayout(site)
  site.$runInBatch(() => {
    site.setLockedCompsForEnforceAnchors(before.lockedCompsForEnforceAnchors)
    site.setIsEnforcingAnchors(before.isEnforcingAnchors)
  })
  const { measureMap, reLayoutedComps } = site.$model.LayoutAspect
  return { measureMap, reLayoutedCompsMap: reLayoutedComps }
}

type Nodes = Record<string, HTMLElement | undefined>
type Find = (id: string, ...parts: string[]) => HTMLElement | null | undefined
interface Info {
  id: string
  type: string
  layout?: ComponentLayout
  structure?: StructureNode
}

/** One component, as our layouters know it. */
function componentOf(id: string, measures: MeasureMap, nodes: Nodes, info: Info): ComponentInLayout | undefined {
  const site = viewer()
  const part = site && sharedBy(site.$read, 'LayoutAspect')
  const node = nodes[id] ?? document.getElementById(id)
  if (!part || !node) return undefined
  const structure = info.structure ?? part.siteOf(site).node(id) ?? ({ id, componentType: info.type } as StructureNode)
  return {
    id,
    node,
    type: info.type,
    layout: info.layout ?? structure.layout ?? {},
    structure,
    measures,
    site: part.siteOf(site),
    part: name => nodes[id + name] ?? document.getElementById(id + name) ?? undefined,
  }
}
/**
 * The layouters of a type, as a pair of functions. The second one gets what the first one has found. It may also be
 * called alone.
 */
export function layoutOf(type: string) {
  const found = new WeakMap<HTMLElement, unknown[]>()
  const layouters = () => {
    const site = viewer()
    return (site && sharedBy(site.$read, 'LayoutAspect')?.layoutersFor(site).get(type)) ?? []
  }
  return {
    measure(id: string, measures: MeasureMap, nodes: Nodes, info: Info): void {
      const component = componentOf(id, measures, nodes, info)
      if (component)
        found.set(
          component.node,
          layouters().map(({ measure }) => measure?.(component)),
        )
    },
    patch(id: string, _patchers: Patchers, measures: MeasureMap, info: Info): void {
      const component = componentOf(id, measures, {}, info)
      if (!component) return
      const results = found.get(component.node) ?? layouters().map(({ measure }) => measure?.(component))
      layouters().forEach(({ patch }, at) => patch?.(component, results[at] as never))
    },
  }
}

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const numberIn = (record: Record<string, unknown> | undefined, name: string): number =>
  Number.parseInt(String(record?.[name]), 10) || 0
const BANNER = 'QUV_ADStop'
const spaceCalculationsRegardingQuvAds = {
  getFirstUnoccupiedTopCoordinate: ({ height, top }: MeasureMap): number =>
    numberIn(height, BANNER) + numberIn(top, BANNER),
  getScreenHeightExcludingAds: (measures: MeasureMap): number =>
    numberIn(measures.height, 'screen') - spaceCalculationsRegardingQuvAds.getFirstUnoccupiedTopCoordinate(measures),
}

const singleCompLayout = {
  ...layoutRegistrations,
  isComponentDead: (node: HTMLElement): string | null => node.getAttribute('data-dead-comp'),
  componentHasCustomMeasure: (type: string): boolean => Boolean(registeredFor(type)?.measure),
  componentHasCustomPatcher: (type: string): boolean => Boolean(registeredFor(type)?.patch),
  measureComponent({ id }: StructureNode, info: Info, find: Find, measures: MeasureMap, nodes: Nodes, api: unknown) {
    const node = find(id)
    if (!node) return
    nodes[id] = node
    const { x = 0, width, height } = (info.layout ?? {}) as Record<string, number | undefined>
    measures.width[id] = width || node.offsetWidth
    measures.height[id] = height || node.offsetHeight
    // Browsers round the place of an element.
    measures.left[id] = Math.abs(node.offsetLeft - x) > 0.5 ? node.offsetLeft : x
    registeredFor(info.type)?.measure?.(id, measures, nodes, info, api)
  },
  measureComponentChildren(info: Info, find: Find, measures: MeasureMap, nodes: Nodes, api: unknown): void {
    const asked = registeredFor(info.type)?.parts
    const parts = typeof asked === 'function' ? asked(info.id, nodes, info, api) : (asked ?? [])
    for (const request of parts) {
      const path: readonly string[] = 'pathArray' in request ? request.pathArray : request
      const [part, node] = [info.id + path.join(''), find(info.id, ...path) ?? find(info.id, 'component', ...path)]
      nodes[part] = node ?? undefined
      for (const side of ['width', 'height'] as const) {
        if (node) measures[side][part] = side === 'width' ? node.offsetWidth : node.offsetHeight
        else delete measures[side][part]
      }
    }
  },
  patchComponent: (info: Info, patchers: Patchers, _nodes: Nodes, measures: MeasureMap, api: unknown): void =>
    void registeredFor(info.type)?.patch?.(info.id, patchers, measures, info, api),
}

export const layoutPackage = {
  ...layoutRegistrations,
  reLayout(
    _roots: unknown,
    isStructuralOnly?: boolean,
    locked?: Ids,
    only?: Ids,
    _api?: unknown,
    callback: (run: Run) => void = () => {},
  ): Run {
    const run = layOutNow({ only, locked, isEnforcingAnchors: !isStructuralOnly })
    callback(run)
    return run
  },
  enforceAndPatch: (): Record<string, true> => layOutNow({}).reLayoutedCompsMap,
  enforceAnchors: enforceNested,
  // The viewer keeps the page's body and the addresses of iframes up to date by itself.
  updateBodyNodeStyle: (): void => {},
  reportPresetIframes: (): void => {},
  singleCompLayout,
  spaceCalculationsRegardingQuvAds,
  rootLayoutUtils: { measureNodeImage: layoutOf('core.components.Image').measure },
  specificComponents: {
    backdropLayout: layoutOf(widget('MediaContainer')),
    screenWidthContainerLayout: layoutOf(widget('ScreenWidthContainer')),
    matrixGalleryLayout: layoutOf(widget('MatrixGallery')),
    paginatedGridGalleryLayout: layoutOf(widget('PaginatedGridGallery')),
    richtextLayout: layoutOf(widget('WRichText')),
    slideShowLayout: layoutOf(widget('SlideShowGallery')),
    sliderGalleryLayout: layoutOf(widget('SliderGallery')),
    wPhotoLayout: layoutOf(widget('WPhoto')),
    imageLayout: layoutOf('core.components.Image'),
    menuLayout: {
      dropDown: layoutOf(widget('menus.DropDownMenu')),
      vertical: layoutOf('wysiwyg.common.components.verticalmenu.viewer.VerticalMenu'),
    },
  },
  createDOMPatchers,
}

interface RunOptions {
  compsToLayout?: Ids
  lockedCompsForEnforceAnchors?: Ids
  isEnforcingAnchors?: boolean
}
function runLayout(options: RunOptions = {}, callback: () => void = () => {}): Run {
  const { compsToLayout: only, lockedCompsForEnforceAnchors: locked, isEnforcingAnchors = true } = options
  const run = layOutNow({ only, locked, isEnforcingAnchors })
  callback()
  return run
}
export const layoutUtilsPackage = {
  init: ({ siteData }: { siteData: any }) => ({
    imageLoader: siteData.imageLoader,
    isMobileDevice: siteData.isMobileDevice(),
    runLayout,
    registerLayoutFunc,
  }),
  runLayout,
  registerLayoutFunc,
  createSiteData,
}

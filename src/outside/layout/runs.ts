// The modules "layout" and "layout-utils": they lay out the page, or one component of it, when a package asks for that.
import type { MeasureMap } from '../../layout/measures'
import type { ComponentLayout, StructureNode } from '../../page/records'
import { sharedBy } from '../../view-model/joints'
import { enforceNested } from '../anchors'
import { viewer } from '../viewer'
import { createDOMPatchers, type Patchers } from './patchers'
import { layoutRegistrations, registeredFor, registerLayoutFunc } from './registrations'
import { createSiteData } from './siteForLayout'
import { rootLayoutUtils, specificComponents } from './specific'

/**
 * Callers must accept a run that did nothing: without a viewer or its `LayoutAspect`, `measureMap`
 * is undefined and the map of components is empty.
 */
interface Run {
  measureMap: MeasureMap | undefined
  reLayoutedCompsMap: Record<string, true>
}
/**
 * As `only`, a record counts by its keys alone, so `{ a: false }` selects `a` just as `{ a: true
 * }` does. As `locked`, it is handed on whole.
 */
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
  // Taken before the batch below overwrites the two settings, because the second batch puts these
  // values back after the run.
  const before = site.$model.LayoutAspect
  site.$runInBatch(() => {
    site.setLockedCompsForEnforceAnchors(locked)
    site.setIsEnforcingAnchors(isEnforcingAnchors)
    // The mere presence of `only` decides. An empty record registers no component and doesn't ask
    // for a full layout either, while undefined means the whole page.
    if (only) site.$call('registerReLayoutPendingForComp', ...Object.keys(only))
    else site.setFullLayoutNeeded(true)
  })
  // Has to stand between the two batches: the settings of this run must be in the model before it
  // starts, and they are put back only after it has ended.
  part.runLayout(site)
  site.$runInBatch(() => {
    site.setLockedCompsForEnforceAnchors(before.lockedCompsForEnforceAnchors)
    site.setIsEnforcingAnchors(before.isEnforcingAnchors)
  })
  // The model is read again here, since the result has to come from after the run and not from
  // `before`.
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

/**
 * Reads the leading whole number of a value: '90px' gives 90 and 12.7 gives 12. A missing record,
 * a missing entry or a text without a number gives 0.
 */
const numberIn = (record: Record<string, unknown> | undefined, name: string): number =>
  Number.parseInt(String(record?.[name]), 10) || 0
const BANNER = 'QUV_ADStop'
const spaceCalculationsRegardingQuvAds = {
  // The lower edge of the banner. With a top of 10 and a height of 90 it is 100, and without
  // measures of a banner it is 0.
  getFirstUnoccupiedTopCoordinate: ({ height, top }: MeasureMap): number =>
    numberIn(height, BANNER) + numberIn(top, BANNER),
  // Takes off the space above the banner too: a screen of 800 with a banner from 10 to 100 leaves
  // 700.
  getScreenHeightExcludingAds: (measures: MeasureMap): number =>
    numberIn(measures.height, 'screen') - spaceCalculationsRegardingQuvAds.getFirstUnoccupiedTopCoordinate(measures),
}

const singleCompLayout = {
  ...layoutRegistrations,
  // Gives the text of the attribute, not a boolean. Null means that it is absent, and an attribute
  // without a value gives an empty text.
  isComponentDead: (node: HTMLElement): string | null => node.getAttribute('data-dead-comp'),
  componentHasCustomMeasure: (type: string): boolean => Boolean(registeredFor(type)?.measure),
  componentHasCustomPatcher: (type: string): boolean => Boolean(registeredFor(type)?.patch),
  // Writes the general measures first and then lets the registered `measure` of the type add to
  // them or replace them. If the node isn't found, the records keep what they had.
  measureComponent({ id }: StructureNode, info: Info, find: Find, measures: MeasureMap, nodes: Nodes, api: unknown) {
    const node = find(id)
    if (!node) return
    // Stored before the registered `measure` runs, because that function gets `nodes` and not the
    // node itself.
    nodes[id] = node
    const { x = 0, width, height } = (info.layout ?? {}) as Record<string, number | undefined>
    // A size in the layout wins over the one in the DOM. A width of 0 counts as not given, so a
    // node that is 120 wide is then measured as 120.
    measures.width[id] = width || node.offsetWidth
    measures.height[id] = height || node.offsetHeight
    // Browsers round the place of an element.
    measures.left[id] = Math.abs(node.offsetLeft - x) > 0.5 ? node.offsetLeft : x
    registeredFor(info.type)?.measure?.(id, measures, nodes, info, api)
  },
  measureComponentChildren(info: Info, find: Find, measures: MeasureMap, nodes: Nodes, api: unknown): void {
    const asked = registeredFor(info.type)?.parts
    // A type can register a fixed list of parts or a function that works them out from the nodes
    // and the info. A type without registration has no parts.
    const parts = typeof asked === 'function' ? asked(info.id, nodes, info, api) : (asked ?? [])
    for (const request of parts) {
      const path: readonly string[] = 'pathArray' in request ? request.pathArray : request
      // The key is the id with the path joined to it: 'c1' and ['item', 'image'] give
      // 'c1itemimage'. If the second search, below 'component', finds the node, the key stays the
      // same.
      const [part, node] = [info.id + path.join(''), find(info.id, ...path) ?? find(info.id, 'component', ...path)]
      nodes[part] = node ?? undefined
      for (const side of ['width', 'height'] as const) {
        // A part that has gone loses its entries, so that no size of an earlier run stays behind.
        // A part that is there keeps even a size of 0.
        if (node) measures[side][part] = side === 'width' ? node.offsetWidth : node.offsetHeight
        else delete measures[side][part]
      }
    }
  },
  // The registered `patch` doesn't get the nodes. It works through the patchers and the measures,
  // and a type without one is left as it is.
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
    // The flag is turned round: leaving out `isStructuralOnly` enforces the anchors. The callback
    // gets the finished run before `reLayout` returns.
    const run = layOutNow({ only, locked, isEnforcingAnchors: !isStructuralOnly })
    callback(run)
    return run
  },
  // Without `only`, this is a full layout with anchors enforced and no locked components.
  enforceAndPatch: (): Record<string, true> => layOutNow({}).reLayoutedCompsMap,
  enforceAnchors: enforceNested,
  // The viewer keeps the page's body and the addresses of iframes up to date by itself.
  updateBodyNodeStyle: (): void => {},
  reportPresetIframes: (): void => {},
  singleCompLayout,
  spaceCalculationsRegardingQuvAds,
  rootLayoutUtils,
  specificComponents,
  createDOMPatchers,
}

interface RunOptions {
  compsToLayout?: Ids
  lockedCompsForEnforceAnchors?: Ids
  isEnforcingAnchors?: boolean
}
/**
 * Does the same work as `reLayout`, but takes named options, and its callback gets no arguments.
 */
function runLayout(options: RunOptions = {}, callback: () => void = () => {}): Run {
  const { compsToLayout: only, lockedCompsForEnforceAnchors: locked, isEnforcingAnchors = true } = options
  const run = layOutNow({ only, locked, isEnforcingAnchors })
  callback()
  return run
}
export const layoutUtilsPackage = {
  // `isMobileDevice` is called here, so packages get the answer from the time of `init` as a plain
  // value and not a function.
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

// Lets external packages register layout functions for a component type, one at a time. We combine all functions for a
// type into one layouter.
import { layoutElementWith } from '../../features/pageLayout'
import { addLayouters } from '../../layout/added'
import type { ComponentInLayout, InsideTools, Layouter } from '../../layout/layouter'
import { withSurroundings } from '../../layout/surroundings'
import { isStandIn } from '../../model-runtime'
import { compClasses } from '../../view-model/structure/classes'
import { compIdsByType } from '../../view-model/structure/structure'
import { viewer } from '../viewer'
import { IMAGE, measureNodeImage } from './images'
import { apiOf } from './layoutApi'
import { createDOMPatchers, nodesById, type Patchers, writers } from './patchers'

/**
 * Gathers the layout functions that packages register in one record per component type, and offers
 * each record to the layout as a single layouter. The first registration for a type creates both,
 * and later ones change the same record, which the layouter reads anew on every run. In a run,
 * measuring calls the registered functions and keeps what the layout function returns, then
 * patching applies that result before it calls the registered patcher. Sizes in a returned list
 * are entered into the measures, so that the rest of the layout can count on them.
 */
type Act = (...args: any[]) => any
type PartRequest = readonly string[] | { pathArray: readonly string[]; type: string }
interface Change {
  node: HTMLElement
  type: string
  changes: Readonly<Record<string, any>>
}
type LayoutResult = Act | readonly Change[] | undefined
interface Registration {
  measure?: Act
  additional: Record<string, Act>
  layout?: Act
  patch?: Act
  inside?: readonly [measure: Act, patch: Act | undefined]
  parts?: readonly PartRequest[] | Act
  childrenFirst?: boolean
  sizes: { width?: 'element'; height?: 'element'; both?: 'larger' }
}

/**
 * The layouter of a type holds the same object as this map. Change a record in place, since the
 * layouter would not see a replacement.
 */
const registered = new Map<string, Registration>()

/** What packages have registered for a type. */
export const registeredFor = (type: string): Readonly<Registration> | undefined => registered.get(type)

function registrationOf(type: string): Registration {
  let found = registered.get(type)
  if (!found) {
    registered.set(type, (found = { additional: {}, sizes: {} }))
    addLayouters(layouterOf(type, found))
  }
  layOutAgain(type)
  return found
}
/** Components of the type may already stand on the page, and their layout knows nothing of the new function. */
function layOutAgain(type: string): void {
  const site = viewer()
  const ids = site?.$read(compIdsByType, type) ?? []
  // The caller stores its function only after this has returned. The microtask waits for that, so
  // the new layout finds the function. Without a viewer there are no ids, and nothing is called.
  if (ids.length) queueMicrotask(() => site!.$call('registerReLayoutPendingForComp', ...ids))
}

/**
 * Collects what registered functions are given. Nodes are looked up when read, and the api is the
 * same for all calls of one run.
 */
const argumentsOf = (component: ComponentInLayout) => {
  const { id, type, structure, layout, node, measures, site } = component
  const nodes = nodesById(node.ownerDocument)
  return {
    id,
    measures,
    nodes,
    info: {
      id,
      type,
      structure,
      layout,
      rootId: structure.metaData?.pageId,
      dataItem: site.item(structure, 'dataQuery'),
      designDataItem: site.item(structure, 'designQuery'),
    },
    api: apiOf(component),
  }
}

const pathOf = (request: PartRequest): readonly string[] => ('pathArray' in request ? request.pathArray : request)

/** Creates the layouter for a type. It reads `own` on every run, because functions can be added or replaced later. */
function layouterOf(type: string, own: Registration): Layouter<{ result: LayoutResult } | undefined> {
  // Packages register these functions before their component has its class. What stands in its place has no parts.
  const isDrawn = (): boolean => !isStandIn(viewer()?.$read(compClasses, type))
  const partsOf = (component: ComponentInLayout): readonly PartRequest[] => {
    if (!isDrawn()) return []
    if (typeof own.parts !== 'function') return own.parts ?? []
    const { id, nodes, info, api } = argumentsOf(component)
    return own.parts(id, nodes, info, api) ?? []
  }
  return {
    types: [type],
    // Sizes can be registered after the layouter has been added, so these are getters. A rule for
    // one side beats the one for both: with `both` as "larger" and `width` as "element", the width
    // is "element" and the height "larger".
    get width() {
      return own.sizes.width ?? own.sizes.both
    },
    get height() {
      return own.sizes.height ?? own.sizes.both
    },
    get childrenFirst() {
      return own.childrenFirst ?? false
    },
    parts: component => partsOf(component).map(request => pathOf(request).join('')),
    inside: (component, tools) => isDrawn() && own.inside && layOutInside(own.inside, component, tools),
    measure(component) {
      if (!isDrawn()) return undefined
      const { id, measures, nodes, info, api } = argumentsOf(component)
      for (const request of partsOf(component)) {
        // A component "c1" with the path "menu", "0" has the part "c1menu0".
        const part = id + pathOf(request).join('')
        // Only requests that name a type are measured here. A plain path merely makes the part
        // known to the layout.
        if ('pathArray' in request && nodes[part]) {
          const measure = registered.get(request.type)?.measure ?? (request.type === IMAGE && measureNodeImage)
          // The part's function gets the info of the component around it. From that,
          // `measureNodeImage` takes the id of the parent.
          if (measure) measure(part, measures, nodes, info, api)
        }
      }
      own.measure?.(id, measures, nodes, info, api)
      // These functions take the api before the info, the other way round from the one above. The
      // layout function comes last, so it can use all that the others have stored.
      for (const measure of Object.values(own.additional)) measure(id, measures, nodes, api, info)
      const result = own.layout?.(id, nodes, measures, api, info)
      // Sizes can be read from a list of changes. What a returned function will write is not known
      // yet.
      if (Array.isArray(result)) noteSizes(result, component)
      // The wrapper tells a layout function that returned nothing from a component that wasn't
      // drawn. Patching skips only the latter.
      return { result }
    },
    patch(component, found) {
      if (!found) return
      const { id, measures, nodes, info, api } = argumentsOf(component)
      const patchers = createDOMPatchers(nodes)
      writeResult(found.result, patchers)
      // Runs after the result has been written, so where both set the same property, the patcher
      // wins.
      own.patch?.(id, patchers, measures, info, api)
    },
  }
}

/** Applies what a layout function has returned: a function that changes the document, or a list of changes. */
function writeResult(result: LayoutResult, patchers: Patchers): void {
  if (typeof result === 'function') result(patchers)
  // The elements themselves are written, since not all have an id.
  else for (const { node, type, changes } of result ?? []) writers[type as keyof Patchers](node, changes as never)
}
/** Registers a layout function for a single element. */
export const registerLayoutFunc = (element: HTMLElement, layout: Act): void =>
  layoutElementWith(element, (node, component) => {
    // The layout function runs while measuring. Only the writing waits for the returned function.
    const result = layout(node)
    if (Array.isArray(result)) noteSizes(result, component)
    return () => writeResult(result, createDOMPatchers(nodesById(node.ownerDocument)))
  })

/**
 * Measures and patches what is in a component, and repeats both if the measure function asks for
 * another round.
 */
function layOutInside(
  [measure, patch]: readonly [Act, Act | undefined],
  component: ComponentInLayout,
  tools: InsideTools,
): void {
  const { measures, nodes, info, api } = argumentsOf(component)
  const measureTree = ({ id }: { id: string }): void => tools.measureTree(id)
  // Returns the ids that making room has changed in the form of a `changedCompsMap`: "a" and "b"
  // become an object with both set to true.
  const enforce = ({ id }: { id: string }): object =>
    Object.fromEntries(tools.makeRoom(id).map(changed => [changed, true]))
  // The limit ends the loop for a function that asks for another round every time.
  for (let round = 0; round < 3; round++) {
    const result = measure(info, component.node, measures, nodes, api, measureTree, enforce)
    patch?.(info, measures, createDOMPatchers(nodes), nodes, api)
    // What it has changed elsewhere is measured and placed by the same run.
    const changed = Object.keys(result?.changedCompsMap ?? {})
    if (result?.needsParent && component.structure.parent) changed.push(component.structure.parent)
    if (tools.only && changed.length) for (const id of withSurroundings(changed, [], component.site)) tools.only.add(id)
    if (!result?.needsAdditionalInnerLayout) return
  }
}

const kinds: readonly string[] = ['css', 'attr', 'data']
/**
 * Pairs style names with the maps of the measures. Only these spellings are looked up, so a change
 * must say "min-height" to be noted.
 */
const measuredBy = {
  height: 'height',
  'min-height': 'minHeight',
  'min-width': 'minWidth',
  width: 'width',
  top: 'top',
} as const

/**
 * Accepts 40, "40px" and "-3.5px", but not "50%", "auto" or empty text.
 */
const pixels = /^-?[\d.]+(?:px)?$/

/**
 * Stores the sizes that will be written as if they were measured. Otherwise, the components below would not move. Where
 * the browser decides, as with "auto", what was measured stays, and a smallest size ends.
 */
function noteSizes(changes: readonly Change[], { measures }: ComponentInLayout): void {
  // Checked before anything is stored, so a list with a forbidden type leaves the measures
  // untouched. An entry without values passes, whatever its type.
  const unknown = changes.find(({ type, changes: values }) => !kinds.includes(type) && Object.keys(values).length)
  if (unknown) throw new Error(`can not use type ${unknown.type} for patching. only types ${kinds.join()} are allowed`)
  for (const { node, type, changes: values } of changes) {
    // The measures are kept by id, so an element without one cannot be noted.
    if (type !== 'css' || !node.id) continue
    for (const [name, map] of Object.entries(measuredBy)) {
      if (!Object.hasOwn(values, name)) continue
      // A height of "120px" is stored as 120. A height of "auto" keeps the measured number, while
      // a "min-height" of "auto" removes the stored minimum.
      if (pixels.test(values[name])) measures[map][node.id] = Number.parseFloat(values[name])
      else if (map.startsWith('min')) delete measures[map][node.id]
    }
  }
}

/**
 * Functions with different keys stand side by side, and the same key replaces. One without a key
 * replaces all before it, and gives way to the next one with a key.
 */
const registerAdditionalMeasureFunction = (type: string, measure: Act, key = ''): void => {
  const own = registrationOf(type)
  const { '': _unnamed, ...named } = own.additional
  own.additional = key ? { ...named, [key]: measure } : { '': measure }
}
const registerCustomLayoutFunction = (type: string, layout: Act): void => {
  const own = registrationOf(type)
  // The later function still takes the place of the earlier one.
  if (own.layout) console.warn(`${type} is already registered to 'registerCustomLayoutFunction'`)
  own.layout = layout
}
const registerPatcher = (type: string, patch: Act): void => void (registrationOf(type).patch = patch)

export const layoutRegistrations = {
  registerAdditionalMeasureFunction,
  registerCustomLayoutFunction,
  registerPatcher,
  createDOMPatchers,
  // Also used for parts: other components that request a part of this type have it measured by
  // this function.
  registerCustomMeasure: (type: string, measure: Act): void => void (registrationOf(type).measure = measure),
  registerShapesMeasureFunction: (types: readonly string[], measure: Act): void =>
    types.forEach(type => registerAdditionalMeasureFunction(type, measure)),
  // Shares its place with `registerCustomLayoutFunction`, so a type can have only one of the two.
  registerCustomDomChangesFunction: (type: string, change: Act): void =>
    registerCustomLayoutFunction(type, (id: string, nodes: Record<string, HTMLElement>) => change(nodes[id])),
  // The patches become one patcher, run in the given order. It replaces any earlier patcher of the
  // type.
  registerPatchers: (type: string, patches: readonly Act[]): void =>
    registerPatcher(type, (...args: unknown[]) => patches.forEach(patch => patch(...args))),
  registerRequestToMeasureDom: (type: string): void => void (registrationOf(type).sizes.both = 'larger'),
  registerPureDomWidthMeasure: (type: string): void => void (registrationOf(type).sizes.width = 'element'),
  registerPureDomHeightMeasure: (type: string): void => void (registrationOf(type).sizes.height = 'element'),
  // The height then follows the rule for both sides again, if there is one.
  unregisterPureDomHeightMeasure: (type: string): void => void delete registrationOf(type).sizes.height,
  registerRequestToMeasureChildren: (type: string, parts: readonly PartRequest[] | Act): void =>
    void (registrationOf(type).parts = parts),
  registerMeasureChildrenFirst: (type: string): void => void (registrationOf(type).childrenFirst = true),
  // The pair is replaced as a whole. Registering without a patch drops the earlier one.
  registerLayoutInnerCompsFirst: (type: string, measure: Act, patch?: Act): void =>
    void (registrationOf(type).inside = [measure, patch]),
}

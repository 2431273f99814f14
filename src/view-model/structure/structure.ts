// The structure: all components of the page by id, in steps from the loaded pages to what is shown right now.
//
//   structureWithRefs -> repeaters -> modes -> displayedStructureWithOverrides
//   -> originalStructure -> structure -> renderedStructure
import { isPageItem } from '../../helpers/addresses/pages'
import { own } from '../../helpers/records'
import {
  type Collection,
  dictionary,
  getCompIdFromRuntimeId,
  getRuntimeId,
  isAlike,
  keyList,
  lookUp,
  mapValues,
  mergeRecords,
  pickItems,
  type Read,
  record,
  value,
} from '../../model-runtime'
import { ASPECT_COMPS_CONTAINER_ID } from '../../model-runtime/constants'
import type { StructureNode } from '../../page/records'
import { mergedData, queryFields, runtimeData } from '../data/data'
import { removeHash } from '../data/referenceFields'
import { isOpen } from '../input/experiments'
import { input, items } from '../input/inputModel'
import { joined, partsWith } from '../joints'
import { isPageAllowed } from '../site/pages'
import { currentRootIds, leavingPageId, popupPageId, primaryPageId } from '../site/site'
import type { AddedComponents } from './addedComponents'
import { compClasses } from './classes'
import { keptTypes } from './componentTypes'
import { structureWithModeOverrides } from './modes'
import { type Nodes, THEME_RENDERER, traits, withNodes } from './pageStructure'
import { templateIdOf, templatesToDisplayedOnly } from './repeaters'
import { inSharedStyles } from './styleTwins'

/**
 * The query fields of a node, each with the items that site code changed. Its behaviors are no items, and have no
 * queries.
 */
const changes = queryFields
  .filter(([, map]) => map !== 'behaviors_data')
  .map(([field, map]) => {
    const ids = keyList(runtimeData[map])
    return { field, changed: runtimeData[map], ids, isAny: value($ => $(ids).length > 0) }
  })
/** The components whose items site code changed, and the copies of such templates. */
const changedIds = value($ => {
  const owners = changes.flatMap(({ ids }) => $(ids).map(getCompIdFromRuntimeId))
  const ids = new Set(owners.flatMap(id => [id, ...($(templatesToDisplayedOnly, id) ?? [])]))
  return [...ids].filter(id => own($(structureWithModeOverrides), id))
})

/** Nodes whose queries lead to the items that site code changed for this component, or for its template. */
const redirectedNodes = lookUp(changedIds, (id, $): StructureNode => {
  const node = $(structureWithModeOverrides, id)!
  const template = templateIdOf(id)
  const owners = template === id ? [id] : [id, template]
  const result: StructureNode = { ...node }
  for (const { field, changed, isAny } of changes) {
    // Mostly site code changes items of one kind, and there are thirteen.
    if (!$(isAny)) continue
    const queryId = removeHash(node[field]) || field
    const runtimeId = owners.map(owner => getRuntimeId(owner, queryId)).find(candidate => $(changed, candidate))
    if (runtimeId) result[field] = runtimeId
  }
  return result
})

/** The structure with repeater items, modes and the changes of site code. */
export const displayedStructureWithOverrides = withNodes(structureWithModeOverrides, redirectedNodes)

const styledStructure = withNodes(displayedStructureWithOverrides, inSharedStyles(displayedStructureWithOverrides))

/**
 * All components that can be built. One without a class is left out until its class arrives, with everything below it.
 */
export const originalStructure = record(
  ($): Nodes => {
    const [nodes, classes]: [Nodes, Record<string, unknown>] = [$(styledStructure), $(compClasses)]
    const answers = new Map<string, boolean>()
    const isBuildable = (id: string): boolean => {
      const known = answers.get(id)
      if (known !== undefined) return known
      // Parents that form a circle can't be built.
      answers.set(id, false)
      const node = own(nodes, id)
      const answer = own(classes, node?.componentType) !== undefined && (!node!.parent || isBuildable(node!.parent))
      if (answer) answers.set(id, true)
      return answer
    }
    return Object.keys(nodes).every(isBuildable) ? nodes : pickItems(nodes, (_, id) => isBuildable(id))
  },
  $ => $(styledStructure),
)

const aspectCompsContainerEntry = record(($): AddedComponents => {
  const nodes = $(originalStructure)
  const parent = Object.keys(nodes).find(id => nodes[id]!.components?.includes(ASPECT_COMPS_CONTAINER_ID))
  const node = {
    id: ASPECT_COMPS_CONTAINER_ID,
    componentType: 'ASPECT_COMPS_CONTAINER',
    components: [],
    metaData: {},
    layout: {},
  }
  return parent ? { [ASPECT_COMPS_CONTAINER_ID]: { structure: { ...node, parent } } } : {}
})

const navigationState = input('NavigationBaseAspect')
/**
 * The container of pages holds those that navigation keeps rendered, or else the current one, whatever the document
 * says.
 */
const pagesContainer = record(
  $ => containerOf($(navigationState)?.renderedPages ?? [], $),
  $ => containerOf([], $),
)
function containerOf(pages: string[], $: Read): Nodes {
  const node = $(originalStructure, 'SITE_PAGES')
  return node ? { SITE_PAGES: { ...node, components: pages.length ? pages : [$(primaryPageId) ?? []].flat() } } : {}
}
const sitePagesEntry = record(($): AddedComponents => {
  const structure = $(pagesContainer, 'SITE_PAGES')
  return structure ? { SITE_PAGES: { structure } } : {}
})

const nativeWidgets = joined('nativeWidgets')
const componentsToKeep = items('StubAspect/componentsToKeep') as Collection<boolean>

/**
 * Removes the components of pages that are loaded but not shown. Some stay, with the components around them: iframes,
 * anchors, and those that a feature wants to keep.
 */
const stubbedPageComps = record(($): AddedComponents => {
  const [nodes, kept, shown] = [
    $(originalStructure),
    new Set<string>(),
    new Set([...$(currentRootIds), $(leavingPageId)]),
  ]
  const hiddenPages = new Set(
    [...$(traits).pageIds].filter(id => !shown.has(id) && isPageItem($(mergedData.document_data, id))),
  )
  if (!hiddenPages.size) return {}
  const hidden = pickItems(nodes, ({ metaData }) => hiddenPages.has(metaData?.pageId ?? ''))
  const [toKeep, native] = [$(componentsToKeep), $(nativeWidgets)]
  const stays = ({ id, componentType, metaData }: StructureNode): boolean =>
    id === metaData!.pageId || own(toKeep, id) || (keptTypes.includes(componentType) && !own(native, id))
  for (const id in hidden) {
    if (!stays(hidden[id]!)) continue
    for (let at: string | undefined = id; at && !kept.has(at); at = own(nodes, at)?.parent) kept.add(at)
  }
  return dictionary(Object.keys(hidden).flatMap(id => (kept.has(id) ? [] : [[id, {}] as const])))
})

/**
 * All components that features add. An entry without structure removes a component. A feature that fails adds nothing.
 */
const aspectEntries = value(
  $ =>
    [aspectCompsContainerEntry, sitePagesEntry, stubbedPageComps, ...partsWith($, 'addedComponents')].flatMap(source =>
      Object.entries($(source)),
    ),
  [],
)

export const aspectsStructures = record($ =>
  dictionary($(aspectEntries).map(([id, { structure }]) => [id, structure as StructureNode | undefined])),
)
const excludedAspectComps = record(
  ($): Record<string, true> =>
    dictionary($(aspectEntries).flatMap(([id, { structure }]) => (structure ? [] : [[id, true] as const]))),
)

/** The added components that have a class and aren't removed. */
const renderableEntries = record($ => {
  const entries = $(aspectEntries).filter(
    ([id, { structure }]) => structure && !$(excludedAspectComps, id) && $(compClasses, structure.componentType),
  )
  return Object.fromEntries(entries)
})

/** Props that features force on their components, by component and name. They win over computed ones. */
export const aspectCompProps = record($ =>
  dictionary(Object.entries($(renderableEntries)).flatMap(([id, { props }]) => (props ? [[id, props] as const] : []))),
)

/**
 * The added nodes. Those without a parent are put into the container for added components, but not those that features
 * change in the page: a mode hides these.
 */
const attachedAspects = record($ => {
  const ofPage = $(originalStructure)
  const nodes = Object.entries($(renderableEntries)).map(
    ([id, { structure }]) => [id, structure as StructureNode] as const,
  )
  const roots = nodes
    .filter(([id, node]) => !node.parent && !own(ofPage, id))
    .map(([id]) => id)
    .sort()
  return Object.fromEntries(
    nodes.map(([id, node]): [string, StructureNode] => {
      if (id === ASPECT_COMPS_CONTAINER_ID) return [id, { ...node, components: roots }]
      return [id, node.parent || own(ofPage, id) ? node : { ...node, parent: ASPECT_COMPS_CONTAINER_ID }]
    }),
  )
})

/**
 * Copies of nodes without their missing children. They are reused, so that a node keeps its identity while nothing
 * changes.
 */
const trimmed = new WeakMap<StructureNode, StructureNode>()
function withChildren(node: StructureNode, isThere: (id: string) => boolean): StructureNode {
  const components = node.components?.filter(isThere)
  if (!components || components.length === node.components!.length) return node
  const known = trimmed.get(node)
  if (known && isAlike(known.components, components)) return known
  const copy = { ...node, components }
  trimmed.set(node, copy)
  return copy
}

/**
 * All components, each with only the children that exist. A component inside itself is removed: drawing it would never
 * end.
 */
export const structure = record(
  $ => {
    const [nodes, excluded] = [
      mergeRecords($(originalStructure), $(attachedAspects), $(pagesContainer)),
      $(excludedAspectComps),
    ]
    const [seen, holders] = [new Set<string>(), new Set<string>()]
    const isThere = (id: string): boolean => own(nodes, id) !== undefined && !own(excluded, id) && !holders.has(id)
    const trim = (id: string): void => {
      // Most components have no children.
      if (!nodes[id]!.components || seen.has(id)) return
      seen.add(id)
      holders.add(id)
      const node = withChildren(nodes[id]!, isThere)
      nodes[id] = node
      node.components?.forEach(trim)
      holders.delete(id)
    }
    for (const id in nodes) trim(id)
    return nodes
  },
  $ => mergeRecords($(originalStructure), $(pagesContainer)),
)

export const compTypes = mapValues(structure, node => node.componentType)
export const renderableIds = value($ => {
  const excluded = $(excludedAspectComps)
  return Object.keys($(structure)).filter(id => !own(excluded, id))
})

export const rootCompIds = value($ => $(input('rootCompIds')) ?? [], ['FESK_SITE'])
export const rootStyleIds = value($ => $(input('rootStyleIds')) ?? [], [])

/** The ids of the current page and popup whose documents haven't arrived yet. */
export const pagesToCome = value(
  $ => [$(primaryPageId), $(popupPageId)].filter(id => id && isPageAllowed($, id) && !$(structure, id)) as string[],
)

/** The components that are really rendered: all below the roots, in the order of the page. */
export const renderedStructure = record(($): Nodes => {
  const nodes = $(structure)
  const rendered: Nodes = dictionary()
  const add = (id: string | undefined): void => {
    const node = own(rendered, id) ? undefined : own(nodes, id)
    if (!node) return
    rendered[id!] = node
    node.components?.forEach(add)
  }
  ;[THEME_RENDERER, $(primaryPageId), $(popupPageId), ...$(rootCompIds), ...$(rootStyleIds)].forEach(add)
  return rendered
})

/** Component ids by type: `$(compIdsByType, 'wysiwyg.viewer.components.WPhoto')`. */
export const compIdsByType = record($ => {
  const byType = dictionary<string[]>()
  const nodes = $(isOpen, 'bv_cleanStructure') ? $(renderedStructure) : $(structure)
  for (const id in nodes) (byType[nodes[id]!.componentType] ??= []).push(id)
  return byType
})

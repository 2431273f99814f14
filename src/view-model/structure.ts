// The component tree, from the loaded pages to what is on the page right now.
//
//   structureWithRefs -> repeaters -> modes -> displayedStructureWithOverrides
//   -> originalStructure -> structure -> renderedStructure
import { isEqual } from 'es-toolkit'
import { call, dictionary, getRuntimeId, mapValues, mergeRecords, pickItems, record, value, type Collection } from '../model-runtime'
import { ASPECT_COMPS_CONTAINER_ID } from '../model-runtime/constants'
import { own } from '../coreUtils/records'
import type { StructureNode } from '../page/records'
import {
  cssContainerEntry, fontsContainerEntry, mobileActionsMenuEntry, popoverLayerEntry, popupsRootEntry, systemAnchorEntries,
  type AspectComponents, type AspectSource,
} from './aspectComponents'
import { compClasses } from './classes'
import { mergedData, queryFields, runtimeData } from './data'
import { isOpen } from './experiments'
import { input, items } from './inputModel'
import type { ViewerSite } from './missing'
import { structureWithModeOverrides } from './modes'
import { structureWithRefs, THEME_RENDERER, withNodes, type Nodes } from './pageStructure'
import { removeHash } from './referenceFields'
import { templateIdOf } from './repeaters'
import { currentRootIds, popupPageId, primaryPageId } from './site'

export { structureWithoutRefs, structureWithRefs } from './pageStructure'

/** Data maps in which site code keeps versions of its own. */
const changedMaps = value($ => queryFields.filter(([, map]) => Object.keys($(runtimeData[map])).length))
const nodesToRedirect = record($ => ($(changedMaps).length ? $(structureWithModeOverrides) : {}))

/** A query leads to what site code made for this component, or for the template that it is a copy of. */
const redirectedNodes = mapValues(nodesToRedirect, (node, id, $): StructureNode => {
  const queries = $(changedMaps).flatMap(([field, map]) => {
    const queryId = removeHash(node[field]) || field
    const runtimeId = [id, templateIdOf(id)].map(owner => getRuntimeId(owner, queryId)).find(candidate => $(runtimeData[map], candidate))
    return runtimeId ? [[field, runtimeId]] : []
  })
  return queries.length ? { ...node, ...Object.fromEntries(queries) } : node
})

/** With repeater items, modes and the changes of site code applied. */
export const displayedStructureWithOverrides = withNodes(structureWithModeOverrides, redirectedNodes)

/** A component without a class yet takes everything below it off the page. */
export const originalStructure = record(($): Nodes => {
  const [nodes, classes]: [Nodes, Record<string, unknown>] = [$(displayedStructureWithOverrides), $(compClasses)]
  const answers = new Map<string, boolean>()
  const isBuildable = (node: StructureNode | undefined): boolean => {
    if (!node) return false
    const known = answers.get(node.id)
    if (known !== undefined) return known
    // Parents in a circle lead nowhere.
    answers.set(node.id, false)
    const answer = own(classes, node.componentType) !== undefined && (!node.parent || isBuildable(own(nodes, node.parent)))
    answers.set(node.id, answer)
    return answer
  }
  return pickItems<StructureNode>(nodes, isBuildable)
})

export const aspectCompsContainerEntry = record(($): AspectComponents => {
  const [parent] = Object.keys(pickItems($(originalStructure), node => node.components?.includes(ASPECT_COMPS_CONTAINER_ID)))
  const node = { id: ASPECT_COMPS_CONTAINER_ID, componentType: 'ASPECT_COMPS_CONTAINER', components: [], metaData: {}, layout: {} }
  return parent ? { [ASPECT_COMPS_CONTAINER_ID]: { structure: { ...node, parent } } } : {}
})

const navigationState = input('NavigationBaseAspect')
/** The pages container holds the pages that navigation keeps rendered, whatever the document says. */
export const sitePagesEntry = record(($): AspectComponents => {
  const node = $(originalStructure, 'SITE_PAGES')
  const { renderedPages = [], isduringTransition } = $(navigationState) ?? {}
  if (!node) return {}
  return { SITE_PAGES: { structure: { ...node, components: renderedPages }, props: { isDuringPageTransition: isduringTransition } } }
})

const componentsToKeep = items('StubAspect/componentsToKeep') as Collection<boolean>
const isPageItem = (type: string | undefined): boolean => type === 'Page' || type === 'AppPage'

/** Of a page that is loaded but not shown only the parts stay that somebody asked to keep, with what holds them. */
export const stubbedPageComps = record(($): AspectComponents => {
  const [nodes, kept, shown] = [$(originalStructure), new Set<string>(), new Set<string>($(currentRootIds))]
  const isHidden = new Map<string, boolean>()
  const hidden = pickItems(nodes, ({ metaData }) => {
    const pageId = metaData?.pageId ?? ''
    if (!isHidden.has(pageId)) isHidden.set(pageId, !shown.has(pageId) && isPageItem($(mergedData.document_data, pageId)?.type))
    return isHidden.get(pageId)
  })
  for (const { id, metaData } of Object.values(hidden)) {
    if (id !== metaData!.pageId && !$(componentsToKeep, id)) continue
    for (let node: StructureNode | undefined = nodes[id]; node && !kept.has(node.id); node = own(nodes, node.parent)) kept.add(node.id)
  }
  return dictionary(Object.keys(hidden).flatMap(id => (kept.has(id) ? [] : [[id, {}] as const])))
})

export const aspectCompSources: readonly AspectSource[] = [
  aspectCompsContainerEntry, fontsContainerEntry, sitePagesEntry, stubbedPageComps, mobileActionsMenuEntry, popoverLayerEntry, popupsRootEntry,
  cssContainerEntry, systemAnchorEntries,
]
const aspectEntries = value($ => aspectCompSources.flatMap(source => Object.entries($(source))))

export const aspectsStructures = record($ =>
  dictionary($(aspectEntries).map(([id, { structure }]) => [id, structure as StructureNode | undefined])),
)
export const excludedAspectComps = record(($): Record<string, true> =>
  dictionary($(aspectEntries).flatMap(([id, { structure }]) => (structure ? [] : [[id, true] as const]))),
)

/** Components whose code the host has not brought. It knows of the pages' own; what aspects and references add it hears of here. */
const classlessNodes = record($ => {
  const classes = $(compClasses)
  const isWanted = (node: Partial<StructureNode> | undefined): boolean =>
    node?.componentType !== undefined && node.componentType !== 'to.be.removed.by.MobileMerge' && !own(classes, node.componentType)
  return mergeRecords(pickItems($(aspectsStructures) as Nodes, isWanted), pickItems($(structureWithRefs), isWanted))
})
export const additionalStructuresSync = call('setAdditionalStructures', $ => [$(classlessNodes)])
export function setAdditionalStructures(this: ViewerSite, nodes: Nodes): void {
  for (const [id, node] of Object.entries(nodes)) this.$call('hostApi_setAdditionalStructures', id, node)
}

/** What aspects add and the page can show now. */
const renderableEntries = record($ => {
  const entries = $(aspectEntries).filter(
    ([id, { structure }]) => structure && !$(excludedAspectComps, id) && $(compClasses, structure.componentType),
  )
  return Object.fromEntries(entries)
})

/** Props by name that win over everything computed. */
export const aspectCompProps = record($ =>
  dictionary(Object.entries($(renderableEntries)).flatMap(([id, { props }]) => (props ? [[id, props] as const] : []))),
)

/** Those without a parent stand in the aspects' own container. */
const attachedAspects = record($ => {
  const nodes = Object.entries($(renderableEntries)).map(([id, { structure }]) => [id, structure as StructureNode] as const)
  const roots = nodes.filter(([, node]) => !node.parent).map(([id]) => id).sort()
  return Object.fromEntries(
    nodes.map(([id, node]): [string, StructureNode] => {
      if (id === ASPECT_COMPS_CONTAINER_ID) return [id, { ...node, components: roots }]
      return [id, node.parent ? node : { ...node, parent: ASPECT_COMPS_CONTAINER_ID }]
    }),
  )
})

/** As long as a node keeps the same children, its trimmed copy stays the same too. */
const trimmed = new WeakMap<StructureNode, StructureNode>()
function withChildren(node: StructureNode, isThere: (id: string) => boolean): StructureNode {
  const components = node.components?.filter(isThere)
  if (!components || components.length === node.components!.length) return node
  const known = trimmed.get(node)
  if (known && isEqual(known.components, components)) return known
  const copy = { ...node, components }
  trimmed.set(node, copy)
  return copy
}

/** Every component with just the children that are there. */
export const structure = record($ => {
  const [nodes, excluded] = [mergeRecords($(originalStructure), $(attachedAspects)), $(excludedAspectComps)]
  const isThere = (id: string): boolean => own(nodes, id) !== undefined && !own(excluded, id)
  for (const id in nodes) nodes[id] = withChildren(nodes[id]!, isThere)
  return nodes
})

export const compTypes = mapValues(structure, node => node.componentType)
export const renderableIds = value($ => {
  const excluded = $(excludedAspectComps)
  return Object.keys($(structure)).filter(id => !own(excluded, id))
})

export const rootCompIds = value($ => $(input('rootCompIds')) ?? [])
export const rootStyleIds = value($ => $(input('rootStyleIds')) ?? [])

/** What hangs on the roots, in the order of the page. */
export const renderedStructure = record(($): Nodes => {
  const nodes = $(structure)
  const rendered: Nodes = dictionary()
  const add = (id: string | undefined): void => {
    const node = own(rendered, id) ? undefined : own(nodes, id)
    if (!node) return
    rendered[node.id] = node
    node.components?.forEach(add)
  }
  ;[THEME_RENDERER, $(primaryPageId), $(popupPageId), ...$(rootCompIds), ...$(rootStyleIds)].forEach(add)
  return rendered
})

/** Component ids by type: `$(compIdsByType, 'wysiwyg.viewer.components.WPhoto')`. */
export const compIdsByType = record($ => {
  const byType: Record<string, string[]> = {}
  const nodes = $(isOpen, 'bv_cleanStructure') ? $(renderedStructure) : $(structure)
  for (const id in nodes) (byType[nodes[id]!.componentType] ??= []).push(id)
  return byType
})

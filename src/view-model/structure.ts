// The component tree, from the loaded pages to what is on the page right now.
//
//   structureNodes -> structureWithRefs -> displayedStructureWithOverrides -> originalStructure -> structure -> renderedStructure
import { filterBy, groupBy, keyList, lookUp, mapValues, record, value, type Collection } from '../model-runtime'
import { ASPECT_COMPS_CONTAINER_ID } from '../model-runtime/constants'
import type { StructureNode } from '../page/records'
import {
  cssContainerEntry, fontsContainerEntry, popoverLayerEntry, systemAnchorEntries, type AspectComponents, type AspectSource,
} from './aspectComponents'
import { compClasses } from './classes'
import { input, items, structureNodes } from './inputModel'
import { currentRootIds, popupPageId, primaryPageId } from './site'

const THEME_RENDERER = 'theme_renderer'
const themeRenderer: StructureNode = { id: THEME_RENDERER, componentType: 'wysiwyg.viewer.components.ThemeRenderer', layout: {} }
const pageNodeIds = keyList(structureNodes)

/** All nodes of the loaded pages, and the one that draws the theme. */
export const structureWithoutRefs: Collection<StructureNode> = lookUp(
  value($ => [...$(pageNodeIds).filter(id => id !== THEME_RENDERER), THEME_RENDERER]),
  (id, $) => (id === THEME_RENDERER ? themeRenderer : $(structureNodes, id)!),
)

/** With the components that template references bring. */
export const structureWithRefs = structureWithoutRefs
/** With modes, repeater items and the changes of site code applied. */
export const displayedStructureWithOverrides = structureWithRefs

/** A component without a class yet takes everything below it off the page. */
const isBuildable: Collection<boolean> = mapValues(
  displayedStructureWithOverrides,
  (node, _, $) => $(compClasses, node.componentType) !== undefined && (!node.parent || ($(isBuildable, node.parent) ?? true)),
)
export const originalStructure = filterBy(displayedStructureWithOverrides, (_, id, $) => $(isBuildable, id))

const containerParent = value($ =>
  Object.keys($(originalStructure)).find(id => $(originalStructure, id)?.components?.includes(ASPECT_COMPS_CONTAINER_ID)),
)
export const aspectCompsContainerEntry = record(($): AspectComponents => {
  const parent = $(containerParent)
  const structure = { id: ASPECT_COMPS_CONTAINER_ID, componentType: 'ASPECT_COMPS_CONTAINER', parent, components: [], metaData: {}, layout: {} }
  return parent ? { [ASPECT_COMPS_CONTAINER_ID]: { structure: structure as StructureNode } } : {}
})

const navigationState = input('NavigationBaseAspect')
/** The pages container holds the pages that navigation keeps rendered, whatever the document says. */
export const sitePagesEntry = record(($): AspectComponents => {
  const node = $(originalStructure, 'SITE_PAGES')
  const { renderedPages = [], isduringTransition } = $(navigationState) ?? {}
  if (!node) return {}
  return { SITE_PAGES: { structure: { ...node, components: renderedPages }, props: { isDuringPageTransition: isduringTransition } } }
})

const pageRoots = groupBy(originalStructure, node => node.metaData?.pageId ?? '')
const kept = items('StubAspect/componentsToKeep') as Collection<boolean>
const isKept: Collection<boolean> = mapValues(
  originalStructure,
  (node, id, $) => Boolean($(kept, id)) || (node.components ?? []).some(child => $(isKept, child)),
)
/** Of a page that is loaded but not shown only the parts stay that somebody asked to keep. */
export const stubbedPageComps = record(($): AspectComponents => {
  const shown = $(currentRootIds)
  const hidden = Object.keys($(pageRoots)).filter(pageId => !shown.includes(pageId) && $(originalStructure, pageId)?.type === 'Page')
  const ids = hidden.flatMap(pageId => Object.keys($(pageRoots, pageId) ?? {}).filter(id => id !== pageId && !$(isKept, id)))
  return Object.fromEntries(ids.map(id => [id, {}]))
})

export const aspectCompSources: readonly AspectSource[] = [
  aspectCompsContainerEntry, fontsContainerEntry, sitePagesEntry, stubbedPageComps, popoverLayerEntry, cssContainerEntry, systemAnchorEntries,
]

export const aspectsStructures = record($ => {
  const merged: Record<string, StructureNode | undefined> = {}
  for (const source of aspectCompSources) for (const [id, { structure }] of Object.entries($(source))) merged[id] = structure as StructureNode
  return merged
})

export const excludedAspectComps = record($ => {
  const excluded: Record<string, true> = {}
  for (const source of aspectCompSources) for (const [id, { structure }] of Object.entries($(source))) if (!structure) excluded[id] = true
  return excluded
})

/** What aspects add and the page can show now. */
const renderableEntries = record($ => {
  const excluded = $(excludedAspectComps)
  const merged: Record<string, { structure: StructureNode; props?: Record<string, unknown> }> = {}
  for (const source of aspectCompSources) {
    for (const [id, { structure, props }] of Object.entries($(source))) {
      if (structure?.componentType && !excluded[id] && $(compClasses, structure.componentType)) {
        merged[id] = { structure: structure as StructureNode, ...(props && { props }) }
      }
    }
  }
  return merged
})

/** Props by name that win over everything computed. */
export const aspectCompProps = mapValues(renderableEntries, entry => entry.props)

/** Those without a parent stand in the aspects' own container. */
const attachedAspects = record($ => {
  const entries = Object.entries($(renderableEntries))
  const roots = entries.filter(([, { structure }]) => !structure.parent).map(([id]) => id).sort()
  return Object.fromEntries(
    entries.map(([id, { structure }]): [string, StructureNode] => {
      if (id === ASPECT_COMPS_CONTAINER_ID) return [id, { ...structure, components: roots }]
      return [id, structure.parent ? structure : { ...structure, parent: ASPECT_COMPS_CONTAINER_ID }]
    }),
  )
})

const [originalIds, aspectIds] = [keyList(originalStructure), keyList(attachedAspects)]
const mergedStructure = lookUp(
  value($ => [...new Set([...$(originalIds), ...$(aspectIds)])]),
  (id, $) => ($(attachedAspects, id) ?? $(originalStructure, id))!,
)

/** Every component with just the children that are there. */
export const structure = mapValues(mergedStructure, (node, _, $): StructureNode => {
  const components = node.components?.filter(child => $(mergedStructure, child) && !$(excludedAspectComps, child))
  return components && components.length !== node.components!.length ? { ...node, components } : node
})

export const compTypes = mapValues(structure, node => node.componentType)
export const renderableStructure = filterBy(structure, (_, id, $) => !$(excludedAspectComps, id))

export const rootCompIds = input('rootCompIds')
export const rootStyleIds = input('rootStyleIds')

/** What hangs on the roots, in the order of the page. */
export const renderedStructure = record($ => {
  const rendered: Record<string, StructureNode> = {}
  const add = (id: string | undefined): void => {
    const node = id === undefined || Object.hasOwn(rendered, id) ? undefined : $(structure, id)
    if (!node) return
    rendered[id!] = node
    node.components?.forEach(add)
  }
  ;[THEME_RENDERER, $(primaryPageId), $(popupPageId), ...$(rootCompIds), ...$(rootStyleIds)].forEach(add)
  return rendered
})

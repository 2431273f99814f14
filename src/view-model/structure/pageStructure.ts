// The structure nodes of the loaded pages, with the copies of templates. This is the first step to the displayed
// structure: see `structure.ts`. Each step replaces only a few nodes and passes the others on unchanged.
import { isFilled, own } from '../../helpers/records'
import { type Collection, dictionary, mergeRecords, pickItems, type Source, value } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { input, structureNodes } from '../input/inputModel'
import { joined } from '../joints'
import { currentRootIds, leavingPageId } from '../site/site'
import { keptTypes } from './componentTypes'

export type Nodes = Record<string, StructureNode>

export const THEME_RENDERER = 'theme_renderer'
const themeRenderer: StructureNode = {
  id: THEME_RENDERER,
  componentType: 'wysiwyg.viewer.components.ThemeRenderer',
  layout: {},
}

/** Pages that the visitor has left. */
export const leftPages = value($ => {
  const { renderedPages = [] } = $(input('NavigationBaseAspect')) ?? {}
  return renderedPages.filter(id => id !== $(leavingPageId) && !$(currentRootIds).includes(id))
})
const componentsToKeep = input('StubAspect/componentsToKeep')
/**
 * The ids of each page's nodes, and of the nodes that stay even when their page was left: iframes, anchors, and templates
 * that other pages show copies of, with the components around them. This is computed when nodes change, not for each
 * navigation.
 */
export const nodesByPage = value(
  $ => {
    const [nodes, toKeep, types] = [$(structureNodes) ?? {}, $(componentsToKeep) ?? {}, new Set(keptTypes)]
    const templates = new Set(Object.values($(input('templatesRefs')) ?? {}))
    // The loop also visits the ids that are added to the set on the way.
    for (const id of templates) own(nodes, id)?.components?.forEach(child => templates.add(child))
    const [pages, kept] = [new Map<string | undefined, string[]>(), new Set<string>()]
    for (const id in nodes) {
      const { componentType, metaData } = nodes[id]!
      const ids = pages.get(metaData?.pageId)
      if (ids) ids.push(id)
      else pages.set(metaData?.pageId, [id])
      const stays = id === metaData?.pageId || types.has(componentType) || own(toKeep, id) || templates.has(id)
      if (!stays) continue
      for (let at: string | undefined = id; at && !kept.has(at) && own(nodes, at); at = nodes[at]!.parent) kept.add(at)
    }
    return { pages, kept }
  },
  { pages: new Map<string | undefined, string[]>(), kept: new Set<string>() },
)

/**
 * All nodes of the loaded pages, and the one that draws the theme. Pages that were left have only their kept nodes
 * here, so that a navigation doesn't take longer the more pages were visited.
 */
export const structureWithoutRefs = value(
  ($): Nodes => {
    const [nodes, left] = [$(structureNodes) ?? {}, new Set<string | undefined>($(leftPages))]
    if (!left.size) return mergeRecords(nodes, { [THEME_RENDERER]: themeRenderer })
    const { pages, kept } = $(nodesByPage)
    const result: Nodes = dictionary()
    for (const [pageId, ids] of pages) if (!left.has(pageId)) for (const id of ids) result[id] = nodes[id]!
    for (const id of kept) result[id] = nodes[id]!
    result[THEME_RENDERER] = themeRenderer
    return result
  },
  $ => $(structureNodes),
)

/** A structure with some nodes replaced or added. If computing them fails, the structure stays as it was. */
export const withNodes = (structure: Source<Nodes>, ...changes: Collection<StructureNode>[]): Source<Nodes> =>
  value(
    $ => {
      const changed = changes.map(change => $(change)).filter(isFilled)
      return changed.length ? mergeRecords($(structure), ...changed) : $(structure)
    },
    $ => $(structure),
  )

/** The structure with the copies of templates that references show. */
export const structureWithRefs = withNodes(structureWithoutRefs, joined('inflatedNodes'))
/**
 * What occurs anywhere in the structure. Features for rare things look here first, instead of searching thousands of
 * nodes.
 */
export const traits = value(
  $ => {
    const nodes = $(structureWithRefs)
    const [types, pageIds] = [new Set<string>(), new Set<string>()]
    let hasModes = false
    for (const id in nodes) {
      const { componentType, metaData, modes } = nodes[id]!
      types.add(componentType)
      pageIds.add(metaData?.pageId ?? '')
      hasModes ||= modes !== undefined
    }
    return { types, pageIds, hasModes }
  },
  { types: new Set<string>(), pageIds: new Set<string>(), hasModes: false },
)
/** The copies of each component of a template. */
export const templateChildrenToInflatedRefIds: Collection<string[]> = joined('copiesByOriginal')

/**
 * Components that site code isn't told of: the containers of the master page, and templates of which copies are shown.
 * Copies on a page that the visitor leaves, or in a closed popup, don't count: this page may show the template itself.
 */
export const compsToExcludeFromRMI = value($ => {
  const pageIds: unknown[] = $(currentRootIds)
  const isShown = (copy: string): boolean => pageIds.includes($(structureWithRefs, copy)?.metaData?.pageId)
  const templates = pickItems($(templateChildrenToInflatedRefIds), copies => copies.some(isShown))
  return ['SITE_PAGES', 'PAGES_CONTAINER', 'masterPage', ...Object.keys(templates)]
})

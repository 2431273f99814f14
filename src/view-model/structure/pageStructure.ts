// The nodes of the loaded pages, before anything is done to them.
//
// The steps from here to the displayed structure replace few nodes and pass the others on as they are.
import { isFilled, own } from '../../helpers/records'
import { dictionary, mergeRecords, pickItems, value, type Collection, type Source } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { input, structureNodes } from '../input/inputModel'
import { joined } from '../joints'
import { currentRootIds, leavingPageId } from '../site/site'
import { keptTypes } from './componentTypes'

export type Nodes = Record<string, StructureNode>

export const THEME_RENDERER = 'theme_renderer'
const themeRenderer: StructureNode = { id: THEME_RENDERER, componentType: 'wysiwyg.viewer.components.ThemeRenderer', layout: {} }

/** Pages that the visitor has left. */
const leftPages = value($ => {
  const { renderedPages = [] } = $(input('NavigationBaseAspect')) ?? {}
  return renderedPages.filter(id => id !== $(leavingPageId) && !$(currentRootIds).includes(id))
})
const componentsToKeep = input('StubAspect/componentsToKeep')
/** Worked out when nodes change, not when the visitor goes from page to page. */
const nodesByPage = value($ => {
  const [nodes, toKeep, types] = [$(structureNodes) ?? {}, $(componentsToKeep) ?? {}, new Set(keptTypes)]
  const [pages, kept] = [new Map<string | undefined, string[]>(), new Set<string>()]
  for (const id in nodes) {
    const { componentType, metaData } = nodes[id]!
    const ids = pages.get(metaData?.pageId)
    if (ids) ids.push(id)
    else pages.set(metaData?.pageId, [id])
    if (id !== metaData?.pageId && !types.has(componentType) && !own(toKeep, id)) continue
    for (let at: string | undefined = id; at && !kept.has(at) && own(nodes, at); at = nodes[at]!.parent) kept.add(at)
  }
  return { pages, kept }
}, { pages: new Map<string | undefined, string[]>(), kept: new Set<string>() })

/**
 * All nodes of the loaded pages, and the one that draws the theme. What stands on pages that were left is not worked out again
 * while others are shown: the hundredth navigation takes as long as the second. They keep what links look for and what would
 * load anew, with what holds it.
 */
export const structureWithoutRefs = value(($): Nodes => {
  const [nodes, left] = [$(structureNodes) ?? {}, new Set<string | undefined>($(leftPages))]
  if (!left.size) return mergeRecords(nodes, { [THEME_RENDERER]: themeRenderer })
  const { pages, kept } = $(nodesByPage)
  const result: Nodes = dictionary()
  for (const [pageId, ids] of pages) if (!left.has(pageId)) for (const id of ids) result[id] = nodes[id]!
  for (const id of kept) result[id] = nodes[id]!
  result[THEME_RENDERER] = themeRenderer
  return result
}, $ => $(structureNodes))

/** The same structure with some nodes replaced or added. Where that fails, the nodes go on as they are. */
export const withNodes = (structure: Source<Nodes>, ...changes: Collection<StructureNode>[]): Source<Nodes> =>
  value($ => {
    const changed = changes.map(change => $(change)).filter(isFilled)
    return changed.length ? mergeRecords($(structure), ...changed) : $(structure)
  }, $ => $(structure))

/** With the copies of templates that references show. */
export const structureWithRefs = withNodes(structureWithoutRefs, joined('inflatedNodes'))
/** One walk finds what few components have, so that no feature has to look at thousands for nothing. */
export const traits = value($ => {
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
}, { types: new Set<string>(), pageIds: new Set<string>(), hasModes: false })
/** For each component of a template its copies. */
export const templateChildrenToInflatedRefIds: Collection<string[]> = joined('copiesByOriginal')
/** Templates themselves are not shown. */
export const structureWithInflatedOnly = value($ => {
  const copies = $(templateChildrenToInflatedRefIds)
  return isFilled(copies) ? pickItems($(structureWithRefs), (_, id) => !own(copies, id)) : $(structureWithRefs)
}, $ => $(structureWithRefs))

/** Site code doesn't hear of these: the frame's containers, and templates that only their copies show. */
export const compsToExcludeFromRMI = value($ => [
  ...(($(input('platformModel/compsToExcludeFromRMI')) as string[] | undefined) ?? []), ...Object.keys($(templateChildrenToInflatedRefIds)),
])

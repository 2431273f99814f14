// The nodes of the loaded pages, before anything is done to them.
//
// The steps from here to the displayed structure replace few nodes and pass the others on as they are.
import { isFilled, own } from '../../helpers/records'
import { mergeRecords, pickItems, value, type Collection, type Source } from '../../model-runtime'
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
/** They keep what links look for and what would load anew, with what holds it. */
function keptOn(left: ReadonlySet<unknown>, nodes: Nodes, toKeep: Record<string, boolean> = {}): Set<string> {
  const kept = new Set<string>()
  for (const { id, componentType, metaData } of Object.values(nodes)) {
    if (!left.has(metaData?.pageId) || !(id === metaData?.pageId || own(toKeep, id) || keptTypes.includes(componentType))) continue
    for (let at: string | undefined = id; at && !kept.has(at); at = own(nodes, at)?.parent) kept.add(at)
  }
  return kept
}

/**
 * All nodes of the loaded pages, and the one that draws the theme. What stands on pages that were left is not worked out again
 * while others are shown: the hundredth navigation takes as long as the second.
 */
export const structureWithoutRefs = value(($): Nodes => {
  const all = mergeRecords($(structureNodes) ?? {}, { [THEME_RENDERER]: themeRenderer })
  const left = new Set<unknown>($(leftPages))
  if (!left.size) return all
  const kept = keptOn(left, all, $(componentsToKeep))
  return pickItems(all, ({ id, metaData }) => !left.has(metaData?.pageId) || kept.has(id))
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

// The nodes of the loaded pages, before anything is done to them.
//
// The steps from here to the displayed structure replace few nodes and pass the others on as they are.
import { isFilled, own } from '../../helpers/records'
import { mergeRecords, pickItems, value, type Collection, type Source } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { input, structureNodes } from '../input/inputModel'
import { joined } from '../joints'

export type Nodes = Record<string, StructureNode>

export const THEME_RENDERER = 'theme_renderer'
const themeRenderer: StructureNode = { id: THEME_RENDERER, componentType: 'wysiwyg.viewer.components.ThemeRenderer', layout: {} }

/** All nodes of the loaded pages, and the one that draws the theme. */
export const structureWithoutRefs = value(
  ($): Nodes => mergeRecords($(structureNodes) ?? {}, { [THEME_RENDERER]: themeRenderer }),
  $ => $(structureNodes),
)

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

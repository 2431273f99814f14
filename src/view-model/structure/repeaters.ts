// Repeaters show their template once for each item of their data.
import { copyIdOf } from '../../helpers/copyIds'
import { own } from '../../helpers/records'
import {
  dictionary, getRuntimeId, mapValues, pickItems, record, value, type Collection, type DataMapName, type Read,
} from '../../model-runtime'
import { REPEATER_COMP_TYPE } from '../../model-runtime/constants'
import type { StructureNode } from '../../page/records'
import { mergedData } from '../data/data'
import { removeHash } from '../data/referenceFields'
import { structureWithInflatedOnly, structureWithRefs, traits, withNodes, type Nodes } from './pageStructure'

export { copyIdOf, templateIdOf } from '../../helpers/copyIds'

const repeaterNodes = record($ =>
  $(traits).types.has(REPEATER_COMP_TYPE) ? pickItems($(structureWithInflatedOnly), node => node.componentType === REPEATER_COMP_TYPE) : {},
)

/** In the order of display. Site code may have its own version of the list. */
const repeaterItemIds = mapValues(repeaterNodes, (node, id, $): readonly string[] => {
  const query = removeHash(node.dataQuery)
  const item = query && ($(mergedData.document_data, getRuntimeId(id, query)) ?? $(mergedData.document_data, query))
  // Two copies with one id would fight for one element.
  return [...new Set<string>((item && item['items']) || [])]
})

interface Copy {
  templateId: string
  itemId: string
  repeaterId: string
}
/** A repeater inside a repeater is a part of the outer one's template, and its children are its own. */
export function templatesOf(repeater: StructureNode, nodes: Nodes): string[] {
  const found = new Set(repeater.components)
  // A set that grows while it is walked is walked to its end.
  for (const id of found) {
    const node = own(nodes, id)
    if (node?.componentType !== REPEATER_COMP_TYPE) node?.components?.forEach(child => found.add(child))
  }
  return [...found].filter(id => own(nodes, id))
}
const copies = record(($): Record<string, Copy> => {
  const all = dictionary<Copy>()
  for (const [repeaterId, repeater] of Object.entries($(repeaterNodes))) {
    for (const templateId of templatesOf(repeater, $(structureWithInflatedOnly))) {
      for (const itemId of $(repeaterItemIds, repeaterId) ?? []) all[copyIdOf(templateId, itemId)] = { templateId, itemId, repeaterId }
    }
  }
  return all
})

/** A copy may have an item of its own, under the template's query and the item's id. */
function ownQuery(map: DataMapName, query: string | undefined, copyId: string, itemId: string, $: Read): string {
  const wanted = copyIdOf(query ?? '', itemId)
  const id = removeHash(wanted)
  return $(mergedData[map], id) || $(mergedData[map], getRuntimeId(copyId, id)) ? wanted : (query ?? '')
}

/** Neither repeaters nor their items are anchors, or known by what they were made from. */
const withoutOrigin = ({ breakpointsQuery, anchorQuery, originCompId, templateCompId, ...node }: StructureNode): StructureNode => node

const repeaterItemNodes: Collection<StructureNode> = mapValues(copies, ({ templateId, itemId, repeaterId }, id, $) => {
  const template = withoutOrigin($(structureWithRefs, templateId)!)
  const { parent, components, dataQuery, layoutQuery, designQuery } = template
  return {
    ...template,
    id,
    ...(parent && { parent: parent === repeaterId ? parent : copyIdOf(parent, itemId) }),
    dataQuery: ownQuery('document_data', dataQuery, id, itemId, $),
    layoutQuery: ownQuery('layout_data', layoutQuery, id, itemId, $),
    designQuery: ownQuery('design_data', designQuery, id, itemId, $),
    ...(components && { components: components.map(child => copyIdOf(child, itemId)) }),
  }
})

/** A repeater's first child is its template. */
const repeatersWithItems: Collection<StructureNode> = mapValues(repeaterNodes, (node, id, $) => {
  const [template] = node.components ?? []
  return { ...withoutOrigin(node), components: template ? $(repeaterItemIds, id)!.map(itemId => copyIdOf(template, itemId)) : [] }
})

export const structureWithRepeaterItems = withNodes(structureWithRefs, repeatersWithItems, repeaterItemNodes)

/** Which copies a template has, and which repeater holds a copy. */
export const templatesToDisplayedOnly = record($ => {
  const byTemplate = dictionary<string[]>()
  for (const [id, { templateId }] of Object.entries($(copies))) (byTemplate[templateId] ??= []).push(id)
  return byTemplate
})
const displayedOnlyToRepeaterAncestors = mapValues(copies, copy => copy.repeaterId)
export const repeatersData = value($ => ({
  templatesToDisplayedOnly: $(templatesToDisplayedOnly),
  displayedOnlyToRepeaterAncestors: $(displayedOnlyToRepeaterAncestors),
}))

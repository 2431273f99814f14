// The copies of each repeater's template: one for each item in its data.
import { copyIdOf } from '../../helpers/copyIds'
import {
  type Collection,
  type DataMapName,
  dictionary,
  getRuntimeId,
  mapValues,
  mergeRecords,
  pickItems,
  type Read,
  record,
} from '../../model-runtime'
import { REPEATER_COMP_TYPE } from '../../model-runtime/constants'
import type { StructureNode } from '../../page/records'
import { mergedData } from '../../view-model/data/data'
import { removeHash } from '../../view-model/data/referenceFields'
import { copiedModes, modeIdsOf } from '../../view-model/structure/copiedModes'
import { structureWithRefs, traits } from '../../view-model/structure/pageStructure'
import type { Copy } from '../../view-model/structure/repeaters'
import { templatesOf } from '../../view-model/structure/templates'

export const repeaterNodes = record($ =>
  $(traits).types.has(REPEATER_COMP_TYPE)
    ? pickItems($(structureWithRefs), node => node.componentType === REPEATER_COMP_TYPE)
    : {},
)

/** The item ids of each repeater, in the order of display. The list from site code wins over the stored one. */
const repeaterItemIds = mapValues(repeaterNodes, (node, id, $): readonly string[] => {
  const query = removeHash(node.dataQuery)
  const item = query && ($(mergedData.document_data, getRuntimeId(id, query)) ?? $(mergedData.document_data, query))
  // A repeated id would give two copies with the same component id.
  return [...new Set<string>((item && item['items']) || [])]
})

export const copies = record(($): Record<string, Copy> => {
  const all = dictionary<Copy>()
  for (const [repeaterId, repeater] of Object.entries($(repeaterNodes))) {
    for (const templateId of templatesOf(repeater, $(structureWithRefs))) {
      for (const itemId of $(repeaterItemIds, repeaterId) ?? []) {
        all[copyIdOf(templateId, itemId)] = { templateId, itemId, repeaterId }
      }
    }
  }
  return all
})

/**
 * The query of a copy. A copy may have its own data item, whose id is that of the template's item plus the repeater
 * item.
 */
function ownQuery(map: DataMapName, query: string | undefined, copyId: string, itemId: string, $: Read): string {
  const wanted = copyIdOf(query ?? '', itemId)
  const id = removeHash(wanted)
  return $(mergedData[map], id) || $(mergedData[map], getRuntimeId(copyId, id)) ? wanted : (query ?? '')
}

/**
 * Removes fields that repeaters and their copies must not have: anchors, breakpoints, and the component they were made
 * from.
 */
const withoutOrigin = ({
  breakpointsQuery,
  anchorQuery,
  originCompId,
  templateCompId,
  ...node
}: StructureNode): StructureNode => node

/** The ids of the modes that components of a repeater's template define. */
const templateModes = mapValues(repeaterNodes, (repeater, _, $): ReadonlySet<string> => {
  const nodes = $(structureWithRefs)
  return modeIdsOf(templatesOf(repeater, nodes).map(id => nodes[id]))
})

const repeaterItemNodes: Collection<StructureNode> = mapValues(copies, ({ templateId, itemId, repeaterId }, id, $) => {
  const template = withoutOrigin($(structureWithRefs, templateId)!)
  const { parent, components, dataQuery, layoutQuery, designQuery, modes } = template
  return {
    ...template,
    id,
    ...(parent && { parent: parent === repeaterId ? parent : copyIdOf(parent, itemId) }),
    dataQuery: ownQuery('document_data', dataQuery, id, itemId, $),
    layoutQuery: ownQuery('layout_data', layoutQuery, id, itemId, $),
    designQuery: ownQuery('design_data', designQuery, id, itemId, $),
    ...(components && { components: components.map(child => copyIdOf(child, itemId)) }),
    ...(modes && { modes: copiedModes(template, $(templateModes, repeaterId)!, mode => copyIdOf(mode, itemId)) }),
  }
})

/** A repeater without items takes the room of a single card. Its designed height stays, because distances follow it. */
export interface RepeaterNode extends StructureNode {
  heightWithoutItems?: number | undefined
}
/** The repeaters with their copies as children, in place of the template, which is their first child. */
const repeatersWithItems: Collection<StructureNode> = mapValues(repeaterNodes, (node, id, $): RepeaterNode => {
  const [template] = node.components ?? []
  const components = template ? $(repeaterItemIds, id)!.map(itemId => copyIdOf(template, itemId)) : []
  const isEmpty = template && !components.length
  return {
    ...withoutOrigin(node),
    components,
    ...(isEmpty && { heightWithoutItems: $(structureWithRefs, template)?.layout?.height }),
  }
})

export const repeatedNodes = record($ => mergeRecords($(repeatersWithItems), $(repeaterItemNodes)))

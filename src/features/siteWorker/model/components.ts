// The components as site code sees them: one record for each. It is worked out once, and then for what has changed.
import { own, parseJson } from '../../../helpers/records'
import { type Collection, dictionary, lookUp, type Read, record, value } from '../../../model-runtime'
import type { DataMapName } from '../../../model-runtime/constants'
import type { DataItem, StructureNode } from '../../../page/records'
import { itemOf } from '../../../view-model/data/data'
import { removeHash } from '../../../view-model/data/referenceFields'
import { input, items } from '../../../view-model/input/inputModel'
import { combinedActionBehaviorsForComponent } from '../../../view-model/structure/behaviors'
import { compClasses } from '../../../view-model/structure/classes'
import { layoutOf } from '../../../view-model/structure/component'
import { compsToExcludeFromRMI, structureWithRefs } from '../../../view-model/structure/pageStructure'
import { repeatersData, templateIdOf } from '../../../view-model/structure/repeaters'
import { displayedStructureWithOverrides, renderedStructure } from '../../../view-model/structure/structure'

const contextsMap = input('platformModel/contextsMap')

/** The context that each page belongs to. */
export const contextByRoot = value(
  $ =>
    new Map(
      Object.entries($(contextsMap) as Record<string, readonly string[]>).flatMap(([id, roots]) =>
        roots.map(root => [root, id] as const),
      ),
    ),
)
const excluded = value($ => new Set($(compsToExcludeFromRMI)))
/** The context of each component. Those that belong to none are unknown to site code. */
export const contextOfComp = record(($): Record<string, string> => {
  const [nodes, roots] = [$(displayedStructureWithOverrides), $(contextByRoot)]
  const known = new Map<string, string | undefined>()
  const contextOf = (id: string): string | undefined => {
    if (known.has(id)) return known.get(id)
    // Parents that form a circle lead nowhere.
    known.set(id, undefined)
    // What a mode hides has no parent there.
    const parent = own(nodes, id)?.parent || own($(structureWithRefs), id)?.parent
    const context = roots.get(id) ?? (parent && contextOf(parent))
    known.set(id, context)
    return context
  }
  return dictionary(
    Object.keys(nodes).flatMap(id => {
      const context = $(excluded).has(id) ? undefined : contextOf(id)
      return context ? [[id, context] as const] : []
    }),
  )
})
const compIds = value($ => Object.keys($(contextOfComp)))

/** A copy's items bear the names of its template's items, if those are stored. */
function shownItem($: Read, map: DataMapName, query: string | undefined, template: string | undefined): DataItem | {} {
  const item = itemOf($, map, query)
  if (!item) return {}
  const id = removeHash(template)
  return id && id !== item.id && itemOf($, map, template) ? { ...item, id } : item
}

/** The connections of a component to site code and to controllers. */
const connectionsOf = ($: Read, node: StructureNode | undefined): readonly DataItem[] =>
  itemOf($, 'connections_data', node?.connectionQuery)?.['items'] ?? []
/** The name that site code has for a component. */
const nicknameOf = ($: Read, node: StructureNode): string | undefined => {
  const [first] = connectionsOf($, node)
  return first?.type === 'QuvCodeConnectionItem' ? first['role'] : undefined
}

type PublicState = (state: unknown, given: { props: unknown; data: unknown }) => unknown
const states = items('runtime/state') as Collection<object>
function stateOf($: Read, node: StructureNode, given: { props: unknown; data: unknown }): object {
  const toState = ($(compClasses, node.componentType) as { publicState?: PublicState } | undefined)?.publicState
  if (!toState) return {}
  let first: unknown
  try {
    first = toState(undefined, given)
  } catch {
    // Its first state may need the component itself.
  }
  return { ...(first as object | null), ...$(states, node.id) }
}

const noItems: readonly string[] = []
function recordOf(id: string, $: Read) {
  const node = $(displayedStructureWithOverrides, id)
  // A copy that has left its repeater.
  if (!node) return undefined
  const template = templateIdOf(id) === id ? undefined : $(structureWithRefs, templateIdOf(id))
  const { templatesToDisplayedOnly: copies, displayedOnlyToRepeaterAncestors: repeaters } = $(repeatersData)
  const [data, props] = [
    shownItem($, 'document_data', node.dataQuery, template?.dataQuery),
    shownItem($, 'component_properties', node.propertyQuery, template?.propertyQuery),
  ]
  return {
    parent: $(contextByRoot).has(id) ? null : (node.parent ?? null),
    type: node.componentType,
    state: stateOf($, node, { data, props }),
    layout: layoutOf(node, $),
    design: shownItem($, 'design_data', node.designQuery, template?.designQuery),
    isDisplayed: !own(copies, id)?.length && $(renderedStructure, id) !== undefined,
    id: nicknameOf($, node) ?? id,
    data,
    style: shownItem($, 'theme_data', node.styleId, template?.styleId),
    fullData: itemOf($, 'document_data', template?.dataQuery ?? node.dataQuery) ?? {},
    props,
    children: (template ? node.components : $(structureWithRefs, id)?.components) ?? noItems,
    displayedRoot: own(repeaters, id) ?? null,
    events: ($(combinedActionBehaviorsForComponent, id) ?? []).map(({ action, behavior }) => ({
      eventType: action.name,
      ...behavior.params,
    })),
    displayedOnlyComponents: own(copies, id) ?? noItems,
  }
}
export type ComponentRecord = NonNullable<ReturnType<typeof recordOf>>

/** Records are compared down to the entries of their lists, so that nothing is sent that hasn't changed. */
const DEPTH = 3
export const componentRecords = lookUp(compIds, recordOf, DEPTH)

// ---- Connections

interface Connection {
  controllerId: string
  role: string
  compId: string
  config: unknown
}
const connections = value(($): readonly Connection[] =>
  Object.entries($(contextOfComp)).flatMap(([compId, contextId]) =>
    connectionsOf($, $(displayedStructureWithOverrides, compId)).map(
      ({ type, role, controllerId, config }): Connection =>
        type === 'QuvCodeConnectionItem'
          ? { controllerId: contextId.split('$$')[0]!, role, compId, config: null }
          : { controllerId: controllerId ?? '', role, compId, config: parseJson(config) ?? null },
    ),
  ),
)

/** The connections in a context, by controller, role and component. */
function connectionsIn($: Read, contextId: string): Record<string, Record<string, Record<string, unknown>>> {
  const all = dictionary<Record<string, Record<string, unknown>>>()
  for (const { controllerId, role, compId, config } of $(connections)) {
    if ($(contextOfComp, compId) !== contextId) continue
    const byRole = (all[controllerId] ??= dictionary())
    const byComp = (byRole[role] ??= dictionary())
    byComp[compId] = config
  }
  return all
}

const requests = items('runtimeEvents/data/document_data')
/** While the page shows what the code has changed on the server, what is entered waits. The code begins with it. */
function withEntered(id: string, $: Read): ComponentRecord {
  const component = $(componentRecords, id)!
  const waiting = $(requests, id) as readonly object[] | undefined
  return waiting ? { ...component, data: Object.assign({}, component.data, ...waiting) } : component
}

/** Everything about the components of a context. */
export function componentsModel($: Read, contextId: string) {
  const ids = $(compIds).filter(id => $(contextOfComp, id) === contextId)
  const { displayedOnlyToRepeaterAncestors: repeaters } = $(repeatersData)
  return {
    connections: connectionsIn($, contextId),
    components: Object.fromEntries(ids.map(id => [id, withEntered(id, $)])),
    componentsScopes: Object.fromEntries(ids.map(id => [id, own(repeaters, id) ? null : 'GLOBAL_SCOPE'])),
    scopesHierarchy: [{ type: 'GLOBAL_SCOPE', id: 'GLOBAL_SCOPE', additionalData: {} }],
  }
}

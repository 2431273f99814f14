// The copies that references show: each is made from a template, a tree of components that the site holds once.
//
// A copy's id names its reference and its original: "reference_r_button". Inside other copies they chain, outermost
// first.
import { REF_DELIMITER as MARK, originalIdOf } from '../../helpers/copyIds'
import { isFilled, own } from '../../helpers/records'
import { type Collection, dictionary, mapValues, mergeRecords, pickItems, type Read, record } from '../../model-runtime'
import { type DataMapName, type QueryField, REF_COMPONENT, REPEATER_COMP_TYPE } from '../../model-runtime/constants'
import type { DataItem, StructureNode } from '../../page/records'
import { changedItem, type DataMaps, eachMap, itemOwners, queryFields } from '../../view-model/data/data'
import { removeHash } from '../../view-model/data/referenceFields'
import { input, isMobileView } from '../../view-model/input/inputModel'
import { isPreview } from '../../view-model/site/site'
import { copiedModes, modeIdsOf } from '../../view-model/structure/copiedModes'
import { type Nodes, structureWithoutRefs } from '../../view-model/structure/pageStructure'
import { copyIdOf } from '../../view-model/structure/repeaters'
import { templatesOf } from '../../view-model/structure/templates'

const GHOST = REF_COMPONENT.GHOST_REF_COMP
const inside = (reference: string, id: string): string => `${reference}${MARK}${id}`
const referenceOf = (copyId: string): string => copyId.slice(0, copyId.lastIndexOf(MARK))

/** The root of the template for each reference whose components are complete. */
const references = record($ => {
  const [all, nodes] = [($(input('templatesRefs')) ?? {}) as Record<string, string>, $(structureWithoutRefs)]
  return pickItems(all, (root, reference) => {
    const parts = reference.split(MARK)
    // A template that contains a reference to itself would be copied endlessly.
    const isInItself = parts.some((_, at) => at > 0 && own(all, parts.slice(0, at).join(MARK)) === root)
    return !isInItself && parts.every(id => own(nodes, id))
  })
})

/** The components of each template. If templates are nested, components belong to the inner one. */
const members = record($ => {
  const [nodes, roots] = [$(structureWithoutRefs), new Set(Object.values($(references)))]
  return dictionary(
    [...roots].map(root => {
      const found = new Set([root])
      // This loop also visits the ids that are added meanwhile.
      for (const id of found) own(nodes, id)?.components?.forEach(child => roots.has(child) || found.add(child))
      return [root, [...found].filter(id => own(nodes, id))] as const
    }),
  )
})

/** The ids of the modes that components of each template define. */
const templateModes = mapValues(members, (ids, _, $) => modeIdsOf(ids.map(id => $(structureWithoutRefs, id))))

/** For each component of a template its copies, those of the last reference first. */
export const copiesByOriginal: Collection<string[]> = record($ => {
  const copies = dictionary<string[]>()
  for (const [reference, root] of Object.entries($(references)).reverse()) {
    for (const id of $(members, root) ?? []) (copies[id] ??= []).push(inside(reference, id))
  }
  return copies
})
const copyIds = record($ =>
  dictionary(
    Object.values($(copiesByOriginal))
      .flat()
      .map(id => [id, id]),
  ),
)

/** Whether the reference shows a block of the master page. Other features know such blocks by their original ids. */
function isSharedBlock(reference: string, $: Read): boolean {
  const item = changedItem('document_data', $(structureWithoutRefs, reference)?.dataQuery, $)
  return item?.type === 'InternalRef' && ['masterPage', undefined].includes(removeHash(item['pageId']) || undefined)
}

/** The items that a copy can have itself, even if its original has none. */
const ownItems = ['connection', 'behavior', 'transition', 'transformation', 'mobileHints', 'layout', 'breakpoints'].map(
  name => `${name}Query`,
)

/** Replaces a missing original. When a page loses all components at once, a copy may be computed after it is gone. */
const gone: StructureNode = { id: '', componentType: GHOST }

const copiedNodes = mapValues(copyIds, (_, id, $): StructureNode => {
  const [reference, original] = [referenceOf(id), originalIdOf(id)]
  const { dataQuery, designQuery, propertyQuery, parent, components, templateCompId, ...template } =
    $(structureWithoutRefs, original) ?? gone
  const root = $(references, reference)
  const isRoot = root === original
  const ownProperties = `${id}-propertyQuery${$(isMobileView) ? '-mobile' : ''}`
  const hasOwnStyle = $(isPreview) || changedItem('theme_data', `${id}-styleId`, $)
  const node: StructureNode = {
    ...template,
    id,
    ...(isSharedBlock(reference, $) && { templateCompId: original }),
    ...(isRoot ? { parent: reference } : parent && { parent: inside(reference, parent) }),
    ...Object.fromEntries(ownItems.map(field => [field, `#${id}-${field}`])),
    ...(dataQuery && { dataQuery: `#${id}-dataQuery` }),
    ...(designQuery && { designQuery: `#${id}-designQuery` }),
    propertyQuery: `#${ownProperties}`,
    ...(hasOwnStyle && { styleId: `${id}-styleId` }),
    ...(components && { components: components.map(child => inside(reference, child)) }),
    ...(isRoot && { layout: withoutDocking(template.layout) }),
    ...(root &&
      template.modes && { modes: copiedModes(template, $(templateModes, root)!, mode => inside(reference, mode)) }),
    metaData: { ...template.metaData, ...pageOf(reference, $) },
  }
  const properties = changedItem('component_properties', ownProperties, $)
  if (
    (isFilled(properties) ? properties : changedItem('component_properties', propertyQuery, $))?.['ghost'] !==
    'COLLAPSED'
  )
    return node
  const { connectionQuery, ...ghost } = node
  return { ...ghost, componentType: GHOST, components: [] }
})
/** The copied root starts at the top left, because the reference has the position. */
const withoutDocking = ({ docked, ...layout }: NonNullable<StructureNode['layout']> = {}) => ({ ...layout, x: 0, y: 0 })
const pageOf = (reference: string, $: Read): { pageId?: string } => {
  const pageId = $(structureWithoutRefs, reference.split(MARK)[0])?.metaData?.pageId
  return pageId === undefined ? {} : { pageId }
}

/** The nodes of references. Their only child is the copy of the template's root. */
const referenceNodes = mapValues(references, (root, reference, $): StructureNode | undefined => {
  const node = reference.includes(MARK) ? $(copiedNodes, reference) : $(structureWithoutRefs, reference)
  return node && { ...node, components: [inside(reference, root)] }
})

/** All copied nodes, without those inside collapsed components. */
export const inflatedNodes = record(($): Nodes => {
  const nodes = mergeRecords($(copiedNodes), pickItems($(referenceNodes), Boolean) as Nodes)
  const answers = new Map<string, boolean>()
  const isBelowGhost = (id: string): boolean => {
    const known = answers.get(id)
    if (known !== undefined) return known
    // This ends circles of parents.
    answers.set(id, false)
    const parent = own(nodes, id)?.parent
    const answer = parent !== undefined && (own(nodes, parent)?.componentType === GHOST || isBelowGhost(parent))
    answers.set(id, answer)
    return answer
  }
  return pickItems(nodes, (_, id) => !isBelowGhost(id))
})

/** The item for a copy: from the outermost reference that has one, or else from the original. */
function sourceOf(map: DataMapName, field: QueryField, id: string, $: Read): DataItem | undefined {
  const parts = id.split(MARK).slice(1)
  for (let at = 0; at < parts.length - 1; at++) {
    const item = changedItem(map, `${parts.slice(at).join(MARK)}-${field}`, $)
    if (item) return item
  }
  return changedItem(map, $(structureWithoutRefs, parts.at(-1))?.[field], $)
}

/** Lets the connection refer to the copy of its controller in the same reference. */
function withController(connection: DataItem, id: string, $: Read): DataItem {
  const controller = connection['controllerId'] && $(itemOwners).document_data.get(connection['controllerId'])
  const parts = referenceOf(id).split(MARK)
  const holder = parts
    .map((_, at) => parts.slice(0, at + 1).join(MARK))
    .find(reference => $(copyIds, inside(reference, controller)))
  return controller && holder ? { ...connection, controllerId: `${inside(holder, controller)}-dataQuery` } : connection
}

function fieldsOfCopy(source: DataItem, id: string, $: Read): object {
  if (source.type === 'ConnectionList')
    return { items: (source['items'] as DataItem[] | undefined)?.map(item => withController(item, id, $)) }
  // The menu of anchors lists each copy.
  if (source.type === 'Anchor') return { compId: id }
  const isPlayerPart = source.type === 'MediaControlsProperties' || source.type === 'MediaOverlayControlsProperties'
  return isPlayerPart && source['playerId'] ? { playerId: inside(referenceOf(id), source['playerId']) } : {}
}

const copyOfItem = (source: DataItem, id: string, { metaData }: StructureNode): DataItem => ({
  ...source,
  id,
  metaData: { ...source.metaData, pageId: metaData?.pageId },
})

const copiedItems = eachMap(map => {
  const field = queryFields.find(([, name]) => name === map)?.[0]
  const items = mapValues(copiedNodes, (node, id, $): DataItem | undefined => {
    const itemId = field && removeHash(node[field])
    // A copy with its original's style needs no item.
    const source = itemId?.startsWith(id) && sourceOf(map, field!, id, $)
    return source ? { ...copyOfItem(source, itemId!, node), ...fieldsOfCopy(source, id, $) } : undefined
  })
  return record($ => dictionary(Object.values($(items)).flatMap(item => (item ? [[item.id, item] as const] : []))))
})

/** The copies of items that belong to a single item of a repeater. */
const repeatedItems = (map: 'document_data' | 'design_data', field: 'dataQuery' | 'designQuery') =>
  record($ => {
    const found = dictionary<DataItem>()
    const nodes = $(inflatedNodes)
    for (const repeater of Object.values(pickItems(nodes, node => node.componentType === REPEATER_COMP_TYPE))) {
      const itemIds: string[] = $(copiedItems.document_data, removeHash(repeater.dataQuery))?.['items'] ?? []
      for (const id of templatesOf(repeater, nodes)) {
        const [query, original] = [removeHash(nodes[id]![field]), $(structureWithoutRefs, originalIdOf(id))?.[field]]
        for (const itemId of query && original ? itemIds : []) {
          const source = changedItem(map, copyIdOf(original!, itemId), $)
          if (source) found[copyIdOf(query!, itemId)] = copyOfItem(source, copyIdOf(query!, itemId), nodes[id]!)
        }
      }
    }
    return found
  })
const repeated = {
  document_data: repeatedItems('document_data', 'dataQuery'),
  design_data: repeatedItems('design_data', 'designQuery'),
}

/** The data items of all copies. */
export const inflatedItems: DataMaps = eachMap(map =>
  map === 'document_data' || map === 'design_data'
    ? record($ => mergeRecords($(copiedItems[map]), $(repeated[map])))
    : copiedItems[map],
)

// What site code asks of a component, as versions of data items that belong to this component alone.
//
// A request may hold records where stored items hold references. Each becomes an item of its own: "label_runtime_link1"
// is the item "link1" as the component "label" shows it.
import { mapValues } from 'es-toolkit'
import { isRecord, own } from '../../helpers/records'
import {
  type DataMapName,
  getCompIdFromRuntimeId,
  getQueryIdFromRuntimeId,
  getRuntimeId,
  isRuntimeId,
  isRuntimeIdOf,
  type Read,
} from '../../model-runtime'
import { mergedData, queryFields, unchangedFields } from '../../view-model/data/data'
import { type FieldRule, referenceFields, removeHash } from '../../view-model/data/referenceFields'
import { input } from '../../view-model/input/inputModel'
import { templateIdOf } from '../../view-model/structure/repeaters'
import { displayedStructureWithOverrides } from '../../view-model/structure/structure'

export type Item = Readonly<Record<string, any>>
type Items = Readonly<Record<string, Item>>
type Resolver = (compId: string, item: Item) => Item

const runtimeDataResolvers = input('runtimeDataResolvers')

/**
 * What the component's items hold after the requests, besides the page's own fields. Those aren't stored, since they
 * follow the visitor's language. Empty if the component doesn't exist.
 */
export function overridesOf($: Read, map: DataMapName, compId: string, requests: readonly Item[]): Items {
  return mapValues(itemsAfter($, map, compId, requests), (item, id) => changesIn(item, unchangedFields(map, id, $)))
}
function changesIn(item: Item, original: Item): Item {
  const changes: Record<string, unknown> = {}
  for (const name in item) if (item[name] !== original[name]) changes[name] = item[name]
  return changes
}

function itemsAfter($: Read, map: DataMapName, compId: string, requests: readonly Item[]): Items {
  const node = $(displayedStructureWithOverrides, compId) ?? $(displayedStructureWithOverrides, templateIdOf(compId))
  if (!node) return {}
  const [field] = queryFields.find(([, name]) => name === map)!
  const find = (id: string): Item | undefined => $(mergedData[map], id)
  // A component without an item gets a new one, named after the field that refers to it.
  const shownId = removeHash(node[field]) || field
  const shown = find(shownId) ?? {}
  const id = shown['type'] === 'Page' ? shownId : ownIdOf(compId, shownId)
  // Properties don't contain references.
  if (map === 'component_properties') return { [id]: Object.assign({}, shown, ...requests) }
  const isCopy = templateIdOf(compId) !== compId
  // Mostly only texts and numbers change.
  const items: Items =
    !isCopy && requests.every(isPlain)
      ? { [id]: Object.assign({}, (id !== shownId && find(id)) || shown, ...requests) }
      : requests.reduce(
          (known: Items, request) => ({ ...known, ...withParts({ request, known, shown, id, map, find }) }),
          {},
        )
  const resolvers: readonly Resolver[] = $(runtimeDataResolvers) ?? []
  return resolvers.length
    ? mapValues(items, item => resolvers.reduce((result, resolve) => resolve(compId, result), item))
    : items
}

const ownIdOf = (compId: string, id: string): string =>
  isRuntimeIdOf(compId, id) ? id : getRuntimeId(compId, getQueryIdFromRuntimeId(id))

interface Change {
  request: Item
  /** The items from earlier requests. */
  known: Items
  /** The item that the request changes. */
  shown: Item | undefined
  id: string
  map: DataMapName
  find(id: string): Item | undefined
}

/** The complete changed item and its inner items. A repeater's copy starts from the version of its template. */
function withParts(change: Change): Items {
  const { known, find } = change
  const completed = ([id, item]: [string, Item]): [string, Item] => {
    const [compId, itemId] = [getCompIdFromRuntimeId(id), getQueryIdFromRuntimeId(id)]
    const template = templateIdOf(compId)
    const ofTemplate = template === compId ? undefined : find(ownIdOf(template, itemId))
    const base = own(known, id) ?? find(id) ?? ofTemplate ?? find(itemId)
    const isOther = base?.['type'] && item['type'] && base['type'] !== item['type']
    return [id, { ...(isOther ? emptied(base) : base), ...item }]
  }
  return Object.fromEntries(Object.entries(partsOf(change)).map(completed))
}

/** Sets all fields to undefined. Otherwise the stored item's fields would still count, although it has another type. */
const emptied = ({ metaData, ...fields }: Item): Item => ({
  ...Object.fromEntries(Object.keys(fields).map(key => [key, undefined])),
  metaData,
})

/** Whether a request sets texts and numbers only, of an item that stays what it is. */
function isPlain(request: Item): boolean {
  for (const name in request) if (typeof request[name] === 'object' || name === 'id' || name === 'type') return false
  return true
}

/**
 * The request with references in place of the records that it holds, and those records as items:
 * `{ link: { url } }` for "photo" becomes `{ link: '#photo_runtime_link1' }`, and "photo_runtime_link1" `{ url }`.
 */
function partsOf({ request, shown, id, ...site }: Change): Items {
  const { known, map, find } = site
  const [compId, itemId] = [getCompIdFromRuntimeId(id), getQueryIdFromRuntimeId(id)]
  const type: string | undefined = request['type'] ?? own(known, id)?.['type'] ?? shown?.['type']
  const parts: Record<string, Item> = {}

  /** Replaces a value by a reference. A text already names an item, and a missing value means the stored item. */
  function refer(given: unknown, stored: unknown, place: string, position?: number): unknown {
    const storedId = typeof stored === 'string' ? removeHash(stored) : undefined
    const storedItem = storedId ? find(storedId) : undefined
    const part = given ?? storedItem
    if (!isRecord(part)) return part ?? stored
    const placeId = position === undefined ? ownIdOf(compId, storedId ?? place) : getRuntimeId(compId, place + position)
    // Links of a text keep their ids, because the text's markup refers to them.
    const partId = (type === 'StyledText' && (part['id'] as string | undefined)) || placeId
    const made = partsOf({ ...site, request: part, shown: storedItem, id: partId })
    const metaData = position !== undefined && shown?.['metaData'] && { metaData: shown['metaData'] }
    for (const [key, item] of Object.entries(made)) parts[key] = { ...item, ...metaData }
    return `#${partId}`
  }

  const referAll = (given: unknown, stored: unknown, place: string): unknown => {
    const list = given ?? stored
    return Array.isArray(list)
      ? list.map((entry, i) => refer(given && entry, entry, place, i))
      : refer(given, stored, place)
  }

  function split(
    given: Item,
    stored: Item | undefined,
    rules: Readonly<Record<string, FieldRule>>,
    path: string,
  ): Item {
    const inherited = Object.keys(rules).filter(
      key => !Object.hasOwn(given, key) && leadsToTemplate(stored?.[key], compId),
    )
    const changed = Object.entries(given).map(([key, value]): [string, unknown] => {
      const rule = own(rules, key)
      if (key === 'id') return [key, id]
      if (typeof rule === 'object' && isRecord(value)) return [key, split(value, stored?.[key], rule, path + key)]
      if (typeof rule !== 'string' || !value) return [key, value]
      const isPage = rule === 'refOrId' && isRecord(value) && value['type'] === 'Page'
      return [key, isPage ? value['id'] : referAll(value, stored?.[key], path + key)]
    })
    const copied = inherited.map((key): [string, unknown] => [key, referAll(undefined, stored![key], path + key)])
    return Object.fromEntries([...changed, ...copied])
  }
  return { [id]: split(request, shown, own(referenceFields[map], type) ?? {}, itemId), ...parts }
}

/** Whether a copy of a repeater still refers to a version that belongs to its template. */
function leadsToTemplate(stored: unknown, compId: string): boolean {
  const first: unknown = Array.isArray(stored) ? stored[0] : stored
  if (templateIdOf(compId) === compId || typeof first !== 'string' || !isRuntimeId(first)) return false
  return getCompIdFromRuntimeId(removeHash(first)) !== compId
}

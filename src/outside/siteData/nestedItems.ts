// Handles items that contain other items. They can be split into single items that refer to each other, or copied with
// new ids.
import { isRecord } from '../../helpers/records'
import { copyDeep } from '../../model-runtime'
import { getDataRefsForDataItems, type Refs, refsOfType } from './dataRefs'

type Item = Record<string, any>

let lastNumber = 0

/** Splits a nested item. Returns all items by id, where each inner item is replaced by a reference. */
export function getFlatMapOfNestedItem(item: Item, map: string, stopsAtPages = false): Record<string, Item> {
  const found: Record<string, Item> = {}

  /** Returns an `id` if the value is an item, otherwise the `value` itself. */
  function visit(value: unknown, rule: boolean | Refs | undefined, hint?: string): { id?: string; value?: unknown } {
    if (typeof value !== 'object' || value === null) return { value }
    const { id: ownId, type } = value as Item
    if (stopsAtPages && type === 'Page') return { id: ownId }
    const id: string = ownId ?? hint ?? `resolver_${++lastNumber}`
    if (Array.isArray(value)) {
      return { value: value.map((entry, index) => reference(visit(entry, rule, `${id}_${index}`))) }
    }
    const isNested = typeof rule === 'object'
    if (!isNested && !type) throw new Error('we need a type to resolve a data item')
    const flat: Item = { ...value }
    for (const [field, inner] of Object.entries((isNested ? rule : refsOfType(map, type)) ?? {})) {
      if (flat[field] !== undefined) flat[field] = reference(visit(flat[field], inner, `${id}_${field}`))
    }
    if (isNested) return { value: flat }
    found[id] = ownId === undefined ? { id, ...flat } : flat
    return { id }
  }
  const reference = ({ id, value }: { id?: string; value?: unknown }): unknown => (id === undefined ? value : `#${id}`)

  visit(item, undefined)
  return found
}

/** Copies an item and gives new ids to its inner items. `ids` remembers what was added to each id, so copies match. */
export function cloneDataItemWithNewRefIdsRecursively(
  item: Item,
  map: string,
  mark: string,
  ids: Record<string, string> = {},
): Item {
  const renew = (inner: unknown): void => {
    if (!isRecord(inner) || typeof inner['id'] !== 'string' || inner['id'].includes(mark)) return
    const { id } = inner
    ids[id] ??= `${mark}${++lastNumber}`
    inner['id'] = id + ids[id]
    renewInside(inner)
  }
  const renewInside = (outer: Item): void => {
    for (const field of Object.keys(getDataRefsForDataItems(map, outer['type']) ?? {})) {
      for (const inner of [outer[field]].flat()) renew(inner)
    }
  }
  const copy = copyDeep(item)
  renewInside(copy)
  return copy
}

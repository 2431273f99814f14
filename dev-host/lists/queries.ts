// Finds items as the data service of older applications does. Filters name fields, with values or operators:
// `{ 'date.iso': { $lte: '$now' }, deleted: { $ne: true } }`.
import { get, isPlainObject, orderBy, pick } from 'es-toolkit/compat'
import { Refusal } from '../answers'
import type { ListItem } from '../siteFolder'

type Filter = Record<string, unknown>
export interface Query {
  collectionId?: string
  filter?: Filter
  sort?: Record<string, 1 | -1> | string
  skip?: number
  limit?: number | null
  fields?: string[]
  getTotalCount?: boolean
}

type Test = (value: unknown, wanted: any) => boolean
/**
 * For a list, one fitting element is enough, so an empty list fits nothing.
 */
const some = (value: unknown, test: (one: unknown) => boolean): boolean =>
  Array.isArray(value) ? value.some(test) : test(value)
/**
 * Compares as text, which puts ISO dates of one format in order of time. A missing field fails
 * each comparison, and "$now" is read at the moment of the test.
 */
const compare =
  (test: (sign: number) => boolean): Test =>
  (value, wanted) =>
    value !== undefined && test(String(value).localeCompare(wanted === '$now' ? new Date().toISOString() : wanted))
const operators: Record<string, Test> = {
  $in: (value, wanted: unknown[]) => some(value, one => wanted.includes(one)),
  // A missing field passes, so `{ deleted: { $ne: true } }` keeps items that were never marked.
  $ne: (value, wanted) => value !== wanted,
  $not: (value, wanted: Filter) => !fits(value, wanted),
  $gt: compare(sign => sign > 0),
  $gte: compare(sign => sign >= 0),
  $lt: compare(sign => sign < 0),
  $lte: compare(sign => sign <= 0),
  $regex: (value, pattern: string) => new RegExp(pattern).test(String(value)),
}
function fits(value: unknown, wanted: unknown): boolean {
  // Anything but a plain object is a value to equal, null included. An object holds operators that
  // must all pass, so `$gte` with `$lt` makes a range, and an empty object accepts everything.
  if (!isPlainObject(wanted)) return some(value, one => one === wanted)
  return Object.entries(wanted as Filter).every(([name, operand]) => {
    if (!Object.hasOwn(operators, name)) throw new Refusal(400, `The data service has no operator ${name}.`)
    return operators[name]!(value, operand)
  })
}
const matching = (items: readonly ListItem[], filter: Filter = {}): ListItem[] =>
  items.filter(item => Object.entries(filter).every(([field, wanted]) => fits(get(item, field), wanted)))

const kept = ['_iid', '_type', '_createdAt', '_updatedAt']
export function find(items: readonly ListItem[], { filter, sort, skip = 0, limit, fields, getTotalCount }: Query) {
  const found = matching(items, filter)
  const order = typeof sort === 'string' ? (JSON.parse(sort) as Record<string, 1 | -1>) : (sort ?? {})
  const sorted = orderBy(
    found,
    Object.keys(order),
    Object.values(order).map(way => (way < 0 ? 'desc' : 'asc')),
  )
  // A limit of null or 0 means no limit. Skip 20 and limit 10 give items 20 to 29, while the total
  // count still covers all that matched.
  const shown = sorted.slice(skip, limit ? skip + limit : undefined)
  return {
    items: fields ? shown.map(item => pick(item, [...kept, ...fields])) : shown,
    referencedItems: {},
    unreferencedItems: [],
    ...(getTotalCount && { totalCount: found.length }),
  }
}

interface Grouping {
  field: string
  filter?: Filter
  /** Can cut a field, as in `{ date: { iso: { $substr: ['$date.iso', 0, 7] } } }`. */
  project?: object
}
export function count(items: readonly ListItem[], { field, filter, project }: Grouping): Record<string, number> {
  // Only the start and length are used, as the value itself is read from `field`. With 0 and 7,
  // "2014-05-05T08:00:00.000Z" counts under "2014-05".
  const [, from, length] = (get(project, field) as { $substr?: [string, number, number] } | undefined)?.$substr ?? []
  const counts: Record<string, number> = {}
  for (const item of matching(items, filter)) {
    // An item with a list counts once for each element, and with an empty list or without the
    // field not at all.
    for (const value of [get(item, field)].flat()) {
      const key = length ? String(value).substr(from!, length) : String(value)
      if (value !== undefined) counts[key] = (counts[key] ?? 0) + 1
    }
  }
  return counts
}

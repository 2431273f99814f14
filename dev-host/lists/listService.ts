// The data service of older applications: blogs, menus and others. It keeps their items in collections, and does what a
// request says, no more: one that forgets to leave out drafts gets them.
import { answered, refused } from '../answers'
import type { ListItem } from '../siteFolder'

type Fields = Record<string, unknown>
export type Collections = Readonly<Record<string, readonly ListItem[]>>

// Filters name fields, with values or operators: `{ 'date.iso': { $lte: '$now' }, deleted: { $ne: true } }`.

type Test = (value: unknown, wanted: any) => boolean
const at = (item: unknown, path: string): any => path.split('.').reduce<any>((value, key) => value?.[key], item)
const is: Test = (value, wanted) => value === wanted || (Array.isArray(value) && value.includes(wanted))
const tests: Readonly<Record<string, Test>> = {
  $in: (value, wanted: unknown[]) => wanted.some(one => is(value, one)),
  $ne: (value, wanted) => !is(value, wanted),
  $not: (value, wanted) => !passes(value, wanted),
  $gt: (value, wanted) => value != null && (value as string) > wanted,
  $lte: (value, wanted) => value != null && (value as string) <= wanted,
  $regex: (value, wanted) => typeof value === 'string' && new RegExp(wanted).test(value),
}
const passes: Test = (value, wanted) =>
  wanted !== null && typeof wanted === 'object'
    ? Object.entries(wanted).every(([name, operand]) => tests[name]?.(value, operand))
    : is(value, wanted)
const fits = (item: ListItem, filter: Fields = {}): boolean =>
  Object.entries(filter).every(([path, wanted]) => passes(at(item, path), wanted))

type Order = Record<string, 1 | -1>
function sorted(items: readonly ListItem[], sort?: Order | string | null): ListItem[] {
  const order: Order = typeof sort === 'string' ? JSON.parse(sort) : (sort ?? {})
  const [path = '', direction = 0] = Object.entries(order)[0] ?? []
  const key = (item: ListItem) => at(item, path) ?? ''
  return [...items].sort((one, other) => direction * (key(one) > key(other) ? 1 : key(one) < key(other) ? -1 : 0))
}

/** What a list gets of an item: the asked fields, and always the service's own, which begin with "_". */
const listed = (item: ListItem, fields: readonly string[]): Fields =>
  Object.fromEntries(Object.entries(item).filter(([name]) => name.startsWith('_') || fields.includes(name)))

/** The value to count by. A projection can cut it, and makes an empty text of a missing one. */
function countedIn(item: ListItem, field: string, project?: object): string[] {
  const cut = at(project, field)?.$substr
  return cut ? [(at(item, cut[0].slice(1)) ?? '').substr(cut[1], cut[2])] : [at(item, field) ?? []].flat()
}

/** Answers an operation, such as "Query", with the parsed body of its request. */
export function listService(collections: Collections, now: () => string = () => new Date().toISOString()) {
  const itemsOf = (name: string) => (Object.hasOwn(collections, name) ? collections[name]! : [])
  const operations: Readonly<Record<string, (params: any) => unknown>> = {
    Query({ collectionId, filter, sort, skip = 0, limit, fields, getTotalCount }) {
      const found = sorted(
        itemsOf(collectionId).filter(item => fits(item, filter)),
        sort,
      )
      const page = found.slice(skip, limit ? skip + limit : undefined)
      const items = fields ? page.map(item => listed(item, fields)) : page
      return answered({ items, referencedItems: {}, ...(getTotalCount && { totalCount: found.length }) })
    },
    ReadItem: ({ collectionId, itemId }) =>
      answered({ item: itemsOf(collectionId).find(({ _iid }) => _iid === itemId) ?? null, referencedItems: {} }),
    GroupByAndCount({ collectionId, field, filter, project }) {
      const counts = new Map<string, number>()
      for (const item of itemsOf(collectionId).filter(one => fits(one, filter)))
        for (const value of countedIn(item, field, project)) counts.set(value, (counts.get(value) ?? 0) + 1)
      return answered(Object.fromEntries(counts))
    },
    Batch: ({ operations: all }: { operations: { name: string; params: Fields }[] }) =>
      answered({ results: all.map(({ name, params }) => run(name, params)) }),
  }
  const run = (name: string, params: Fields): unknown =>
    Object.hasOwn(operations, name) && (params['storeId'] || name === 'Batch')
      ? operations[name]!(params)
      : refused(400, `The data service can't do "${name}", or doesn't know for which store.`)

  return (name: string, params: Fields): unknown =>
    run(name, JSON.parse(JSON.stringify(params).replaceAll('$now', now())))
}

/** Posts that share a tag with the one of this name, and then the newest. This answer has no envelope. */
export function relatedTo(permalink: string | undefined, posts: readonly ListItem[] = []) {
  const tagsOf = (post: ListItem | undefined) => (post?.['tags'] ?? []) as string[]
  const tags = tagsOf(posts.find(post => post['permalink'] === permalink))
  const shown = posts.filter(post => post['permalink'] !== permalink && !post['draft'] && !post['deleted'])
  const [alike, others] = [true, false].map(wanted =>
    sorted(
      shown.filter(post => tagsOf(post).some(tag => tags.includes(tag)) === wanted),
      { 'date.iso': -1 },
    ),
  )
  return { items: [...alike!, ...others!].slice(0, 3), referencedItems: {} }
}

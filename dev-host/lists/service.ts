// Answers as the data service of older applications: blogs, lists and menus.
import { type Answer, json, type Question, Refusal } from '../answers'
import type { ListItem } from '../siteFolder'
import { descriptors } from './descriptors'
import { count, find, type Query } from './queries'

type Operation = (items: readonly ListItem[], params: any) => object
const operations: Record<string, Operation> = {
  Query: (items, query: Query) => find(items, query),
  ReadItem(items, { itemId }: { itemId: string }) {
    const item = items.find(({ _iid }) => _iid === itemId)
    if (!item) throw new Refusal(404, `There is no item ${itemId}.`)
    return { item, referencedItems: {}, unreferencedItems: [] }
  },
  GroupByAndCount: count,
}

function answerTo({ site }: Question, name: string, params: { collectionId?: string }): object {
  if (!Object.hasOwn(operations, name)) throw new Refusal(404, `The data service has no operation ${name}.`)
  const collections = site.lists?.collections ?? {}
  const { collectionId = '' } = params
  const items = Object.hasOwn(collections, collectionId) ? collections[collectionId]! : []
  return { success: true, payload: operations[name]!(items, params) }
}

interface Batch {
  operations: { name: string; params: object }[]
}
/** One operation, or several at once. */
export function answerLists(question: Question, name: string): Answer {
  const body = JSON.parse(question.body)
  if (name !== 'Batch') return json(answerTo(question, name, body))
  const results = (body as Batch).operations.map(({ name, params }) => answerTo(question, name, params))
  return json({ success: true, payload: { results } })
}

/** Posts that share a tag with the one that the address names, or else the newest. */
export function relatedPosts({ site, query }: Question): Answer {
  const posts = site.lists?.collections['Posts'] ?? []
  const permalink = decodeURIComponent(query['permalink'] ?? '')
  const post = posts.find(item => item['permalink'] === permalink)
  const tags = (post?.['tags'] ?? []) as string[]
  const others = find(posts, { filter: { _iid: { $ne: post?._iid } }, sort: { 'date.iso': -1 } }).items
  const alike = others.filter(item => (item['tags'] as string[]).some(tag => tags.includes(tag)))
  return json({ items: [...alike, ...others.filter(item => !alike.includes(item))].slice(0, 3) })
}

/** The parts and texts of an application, by the name of its package. */
export function descriptor(_: Question, name: string): Answer {
  if (!Object.hasOwn(descriptors, name)) throw new Refusal(404, `There is no application ${name}.`)
  return json(descriptors[name])
}

/** The lists that the owner designed, with their items. */
export const designedLists = ({ site }: Question): Answer =>
  json(site.lists?.designed ? { success: true, payload: site.lists.designed } : { success: false })

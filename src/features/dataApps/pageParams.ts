// Reads from a blog's address which posts to show, for example "Featured/Tag/fresh-bread/Page/2".
import { chunk, escapeRegExp } from 'es-toolkit'
import { decoded } from '../../helpers/addresses/address'
import { own } from '../../helpers/records'

export const POST_LIST = 'e0b3d7a9-4c62-4f1e-9a5d-71c8e2b6f049'
const SINGLE_POST = '3f6a1c8e-d94b-4270-85fe-0ab7d3e1c562'

interface AppPageParams {
  filter: Record<string, unknown>
  limit?: number
  page?: string
  sort?: string
  categoryNames?: string
}
type Rule = (params: AppPageParams, value: string) => void

/** The two possible names, because hyphens in an address can stand for spaces. */
const spellings = (value: string): [string, string] => [decoded(value), decoded(value).replaceAll('-', ' ')]
const namedIn =
  (field: string): Rule =>
  (params, value) => {
    const [name, withBlanks] = spellings(value)
    params.filter[field] = name === withBlanks ? name : { $in: [name, withBlanks] }
  }
const tag = namedIn('tags')
const author = namedIn('author')
const category: Rule = (params, value) => void (params.categoryNames = JSON.stringify(spellings(value)))
const page: Rule = (params, value) => void (params.page = value)
/** A year, month or day. It is escaped, because it becomes part of a pattern. */
const date: Rule = (params, value) => void (params.filter['date.iso'] = { $regex: `^${escapeRegExp(value)}` })

const rules: Record<string, Rule> = {
  Type: (params, value) => void (params.filter['_type'] = value),
  Sort: (params, value) => void (params.sort = value),
  Tag: tag,
  tag,
  Category: category,
  category,
  Page: page,
  page,
  Author: author,
  author,
  Date: date,
  date,
}

export function getAppPageParams(appPageId: string | undefined, address = ''): AppPageParams | null {
  if (appPageId === SINGLE_POST) return { limit: 1, filter: { permalink: { $in: [address, decoded(address)] } } }
  if (appPageId !== POST_LIST) return null
  const parts = address.split('/')
  const isFeatured = parts[0] === 'Featured'
  const params: AppPageParams = { filter: isFeatured ? { featured: true } : {} }
  for (const [key = '', value] of chunk(isFeatured ? parts.slice(1) : parts, 2))
    if (value !== undefined) own(rules, key)?.(params, value)
  return params
}

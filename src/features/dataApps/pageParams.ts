// Reads from a blog's address which posts to show, for example "Featured/Tag/fresh-bread/Page/2".
import { chunk, escapeRegExp } from 'es-toolkit'
import { decoded } from '../../helpers/addresses/address'
import { blogPageIds } from '../../helpers/blogParts'
import { own } from '../../helpers/records'
import { value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { primaryPageData } from '../../view-model/site/pages'
import { primaryPage } from '../../view-model/site/site'

export interface AppPageParams {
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

function getAppPageParams(appPageId: string | undefined, address = ''): AppPageParams | null {
  if (appPageId === blogPageIds.singlePost)
    return { limit: 1, filter: { permalink: { $in: [address, decoded(address)] } } }
  if (appPageId !== blogPageIds.posts) return null
  const parts = address.split('/')
  const isFeatured = parts[0] === 'Featured'
  const params: AppPageParams = { filter: isFeatured ? { featured: true } : {} }
  for (const [key = '', value] of chunk(isFeatured ? parts.slice(1) : parts, 2))
    if (value !== undefined) own(rules, key)?.(params, value)
  return params
}

/** What the current page's address asks for. Null on pages that don't belong to a blog. */
export const appPageParams = value($ => {
  const page = $(primaryPageData) as DataItem | undefined
  return page?.type === 'AppPage' ? getAppPageParams(page['appPageId'], $(primaryPage)?.pageAdditionalData) : null
})

// The categories of a blog: its owner's settings, how many posts each has, and which ones a post belongs to.
import { mapValues } from 'es-toolkit'
import { isRecord } from '../../../helpers/records'
import { plainText } from '../markup'
import { type PackageData, valueAt, withValue } from '../packageData'
import type { Category, Post } from './posts'

export interface BlogCategories {
  /** As the owner arranged them. */
  categories?: readonly Category[]
  /** Each category, followed by those inside it. */
  orderedCategories?: readonly Category[]
  categoryById?: Readonly<Record<string, Category>>
  postCountById?: Readonly<Record<string, number>>
  /** How many of `orderedCategories` have their count. */
  countedCategories?: number
}
/** Undefined until they have arrived. The record is empty if the blog has none. */
export const getBlogCategoriesFromPackageData = (content: PackageData | undefined): BlogCategories | undefined =>
  content?.['categories'] as BlogCategories | undefined

const isCategory = (value: unknown): value is Category =>
  isRecord(value) && typeof value['id'] === 'string' && typeof value['name'] === 'string'

const namedIn = (given: readonly unknown[]): Category[] =>
  given
    .filter(isCategory)
    .map(({ subcategories, ...category }) => ({
      ...category,
      name: plainText(category.name),
      ...(Array.isArray(subcategories) && { subcategories: namedIn(subcategories) }),
    }))

/** Reads the blog's settings. `undefined` if it has no categories. */
export function readCategories(settings: unknown): BlogCategories {
  const given = isRecord(settings) && Array.isArray(settings['categories']) ? settings['categories'] : undefined
  if (!given) return {}
  const categories = namedIn(given)
  const orderedCategories = categories.flatMap(one => [one, ...(one.subcategories ?? [])])
  return {
    categories,
    orderedCategories,
    categoryById: Object.fromEntries(orderedCategories.map(category => [category.id, category])),
    postCountById: {},
    countedCategories: 0,
  }
}

/** A category has the posts of those inside it, too. */
export const getCategoryIds = ({ id, subcategories = [] }: Category): string[] => [
  id,
  ...subcategories.map(inner => inner.id),
]
/** Older addresses and settings have the name as it is stored. */
function getBlogCategoryByName(blog: BlogCategories, given: string): Category | undefined {
  const name = plainText(given)
  return blog.orderedCategories?.find(category => category.name === name)
}

/** The condition for posts in one of these categories. If none has the name, no post fits. */
export const inCategories = (blog: BlogCategories, names: readonly string[]): { $in: string[] } => ({
  $in: [...new Set(names)].flatMap(name => {
    const category = getBlogCategoryByName(blog, name)
    return category ? getCategoryIds(category) : []
  }),
})

/** A post with the categories that its ids name, in the blog's order. */
export const withCategories = (post: Post, blog: BlogCategories | undefined): Post => ({
  ...post,
  categories: (blog?.orderedCategories ?? []).filter(({ id }) => post.categoryIds?.includes(id)),
})

/** Gives the stored posts their categories, once those are known. Beside the posts there are counts of them. */
export function resolveCategories(content: PackageData): PackageData {
  const blog = getBlogCategoriesFromPackageData(content)
  const filed = (entry: unknown): unknown =>
    isRecord(entry) && typeof entry['_iid'] === 'string' ? withCategories(entry as unknown as Post, blog) : entry
  const places = [
    ['items', 'Posts'],
    ['items', 'converted', 'Posts'],
  ]
  return places.reduce((before, path) => {
    const posts = valueAt(before, path)
    return isRecord(posts) ? withValue(before, path, mapValues(posts, filed)) : before
  }, content)
}

/** The service is asked for the counts of so many categories at once. */
const COUNTED_AT_ONCE = 24
/** The categories whose posts are counted next. */
export function uncounted({ orderedCategories = [], countedCategories = 0 }: BlogCategories): readonly Category[] {
  return orderedCategories.slice(countedCategories, countedCategories + COUNTED_AT_ONCE)
}

/** The categories with their counts, in the place where the part that lists them finds them. */
const COUNTED = 'categoriesWithPostCounts'
export function withCounts(content: PackageData, dataId: string, counts: readonly number[]): PackageData {
  const blog = getBlogCategoriesFromPackageData(content) ?? {}
  const { categories = [], postCountById = {}, countedCategories = 0, orderedCategories = [] } = blog
  const next = uncounted(blog).slice(0, counts.length)
  const known = { ...postCountById, ...Object.fromEntries(next.map(({ id }, at) => [id, counts[at]!])) }
  const counted = countedCategories + next.length
  const changed = withValue(content, ['categories'], { ...blog, postCountById: known, countedCategories: counted })
  if (counted < orderedCategories.length) return changed
  const withCount = (category: Category): Category => ({
    ...category,
    postCount: known[category.id] ?? 0,
    ...(category.subcategories && { subcategories: category.subcategories.map(withCount) }),
  })
  return { ...withValue(changed, ['items', COUNTED], categories.map(withCount)), [dataId]: [COUNTED] }
}

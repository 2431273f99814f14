// What decides which tags count for a page: the owner's templates, its language, and what its address says.
import { parseJson } from '../../../helpers/records'
import { ORDINARY } from './items'
import type { SeoTagPayload, Tags } from './tags'

interface UserPattern {
  patternType: string
  /** Tags, or their JSON. */
  content: SeoTagPayload | string
}

/** The owner's template for pages of this type. */
export function userPatternOf(
  patterns: readonly UserPattern[] | null | undefined,
  itemType: string | undefined,
): SeoTagPayload {
  const content = patterns?.find(({ patternType }) => patternType === (itemType || ORDINARY))?.content
  return ((typeof content === 'string' ? parseJson(content) : content) as SeoTagPayload | null | undefined) ?? {}
}

/**
 * In the site's main language the item's own tags win. In others they may be in the wrong language, so they come first.
 */
export const itemLayers = (older: Tags, own: Tags, isOriginal: boolean | undefined): readonly Tags[] =>
  isOriginal ? [older, own] : [own, older]

/** Whether the address is that of a post in the first version of the blog. */
export const isOldBlogPost = (address: string | undefined): boolean => Boolean(address?.includes('/single-post/'))

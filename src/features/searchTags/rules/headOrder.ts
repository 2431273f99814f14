// The order of tags in the head. The most important ones come first.
import type { SeoTag } from './tags'

/**
 * Ranks each tag by the first test in a list that accepts it, then sorts by rank. Special tests
 * must therefore stand before general ones: og:image gets rank 6 from its own test, og:locale rank
 * 12 from the test for the prefix. The last test accepts everything, so no tag gets -1 and jumps
 * to the front.
 */
const sharing = ['title', 'description', 'image', 'image:width', 'image:height', 'url', 'site_name', 'type']
const order: readonly ((tag: SeoTag, props: NonNullable<SeoTag['props']>) => boolean)[] = [
  ({ type }) => type === 'title',
  ({ type }, { name }) => type === 'meta' && name === 'description',
  ({ type }, { rel }) => type === 'link' && rel === 'canonical',
  ({ type }, { name }) => type === 'meta' && name === 'robots',
  ...sharing.map(
    label =>
      ({ type }: SeoTag, { property }: NonNullable<SeoTag['props']>) =>
        type === 'meta' && property === `og:${label}`,
  ),
  ({ type }, { property }) => type === 'meta' && typeof property === 'string' && property.startsWith('og:'),
  (tag, { type }) => tag.type === 'script' && type === 'application/ld+json',
  ({ custom }) => Boolean(custom),
  () => true,
]

export function sortTags(tags: readonly SeoTag[]): SeoTag[] {
  // Sorting works on a new list and is stable, so tags of equal rank keep their given order.
  const ranked = tags.map(tag => ({ tag, rank: order.findIndex(isHere => isHere(tag, tag.props ?? {})) }))
  return ranked.sort((a, b) => a.rank - b.rank).map(({ tag }) => tag)
}

// Computes a page's tags from their layers.
import { sortTags } from './headOrder'
import { mergedTags } from './merge'
import { resolveTags, type SeoFieldValues } from './placeholders'
import { fitOgImageTags } from './sharingImage'
import type { SeoTag, SeoTagPayload, Tags } from './tags'
import { robotsWord, valueOf, withValue } from './values'

const link = (rel: string, href: unknown): SeoTag[] => (href ? [{ type: 'link', props: { rel, href } }] : [])

interface PatternOptions {
  /** The address of the site's media. */
  mediaUrl: string
  /** Removes tags that could run code or change the page. For tags from untrusted sources. */
  isStrict?: boolean
}

/** Merges layers of templates and fills them in with the item's fields. */
export function resolveWithPatterns(
  layers: readonly Tags[],
  values: SeoFieldValues,
  { mediaUrl, isStrict = false }: PatternOptions,
): SeoTagPayload {
  const merged = mergedTags(layers)
  const robots = [values['site.index'], values['userPatterns.robots'], valueOf(merged, 'ROBOTS')].map(robotsWord)
  const tags = [
    ...(robots.includes('noindex') ? withValue(merged, 'ROBOTS', 'noindex') : merged),
    ...link('next', values['site.nextLink']),
    ...link('prev', values['site.prevLink']),
  ]
  const filled = fitOgImageTags(resolveTags(tags, values), mediaUrl)
  return { tags: sortTags(filled.flatMap(tag => harmless(tag, isStrict) ?? [])) }
}

const mayStay = ({ type, props }: SeoTag): boolean =>
  type === 'title' ||
  type === 'meta' ||
  type === 'link' ||
  (type === 'script' && props?.['type'] === 'application/ld+json')

function harmless(tag: SeoTag, isStrict: boolean): SeoTag | undefined {
  if (isStrict && !mayStay(tag)) return undefined
  const rel = tag.props?.['rel']
  const isStyleSheet = tag.type === 'link' && typeof rel === 'string' && rel.toLowerCase().includes('stylesheet')
  if (!tag.props || (!isStrict && !isStyleSheet)) return tag
  const entries = Object.entries(tag.props).filter(([name]) => !isStrict || !/^on/i.test(name))
  return { ...tag, props: { ...Object.fromEntries(entries), ...(isStyleSheet && { rel: '' }) } }
}

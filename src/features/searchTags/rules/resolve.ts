// Computes a page's tags from their layers.
import { sanitizeUrl } from './address'
import { type SeoPageContext, titleOf } from './context'
import { sortTags } from './headOrder'
import { mergedTags } from './merge'
import { resolveTags, type SeoFieldValues } from './placeholders'
import { fitOgImageTags } from './sharingImage'
import { identifiers, type SeoTag, type SeoTagPayload, type TagIdentifier, type Tags } from './tags'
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

/** The defaults for missing tags. Later ones can read earlier ones. */
const defaults: Partial<
  Record<TagIdentifier, (context: SeoPageContext, tags: readonly SeoTag[]) => string | undefined>
> = {
  TITLE: titleOf,
  DESCRIPTION: ({ description }) => description,
  OG_TITLE: (context, tags) => valueOf(tags, 'TITLE') || titleOf(context),
  OG_DESCRIPTION: ({ description }, tags) => valueOf(tags, 'DESCRIPTION') || description,
  OG_IMAGE: ({ ogImage, siteOgImage }) => ogImage || siteOgImage,
  FB_ADMINS: ({ facebookAdminId }) => facebookAdminId,
  CANONICAL: ({ defaultUrl }) => sanitizeUrl(defaultUrl),
}

function fillDefaultTags(given: readonly SeoTag[], context: SeoPageContext): readonly SeoTag[] {
  const { ogImage, ogImageWidth: width, ogImageHeight: height } = context
  const ownSize = ogImage && width && height ? { width, height } : undefined
  return identifiers.reduce((tags, identifier) => {
    const find = defaults[identifier]
    if (!find || valueOf(tags, identifier)) return tags
    return withValue(tags, identifier, find(context, tags) ?? '', identifier === 'OG_IMAGE' ? ownSize : undefined)
  }, given)
}

interface Options {
  mediaUrl: string
  withDefaults?: boolean
}
/** Merges layers that contain no templates. */
export function resolve(
  layers: readonly Tags[],
  context: SeoPageContext,
  { mediaUrl, withDefaults = true }: Options,
): SeoTagPayload {
  const merged = mergedTags(layers)
  const robots = valueOf(merged, 'ROBOTS')
  const isOpen = robots === 'index' || robots === ''
  const tags = isOpen ? withValue(merged, 'ROBOTS', '') : merged
  if (!withDefaults) return { tags: sortTags(fitOgImageTags(tags, mediaUrl)) }

  const isIndexed = isOpen || (context.indexSite && context.indexPage)
  const complete = [
    ...fillDefaultTags(isIndexed ? tags : withValue(tags, 'ROBOTS', 'noindex'), context),
    ...link('next', context.nextLink),
    ...link('prev', context.prevLink),
  ]
  return { tags: sortTags(fitOgImageTags(complete, mediaUrl)) }
}

// Converts tags from the forms in which they are stored or sent.
import { isFilled, isRecord, parseJson } from '../../../helpers/records'
import { type SeoTag, type SeoTagPayload, TAG_TYPES, type Tags, tagsOf } from './tags'

const meta = (attribute: 'name' | 'property', label: string, content: unknown): SeoTag => ({
  type: 'meta',
  props: { [attribute]: label, content },
})
const title = (children: unknown): SeoTag => ({ type: 'title', children: String(children) })
const types: readonly string[] = Object.values(TAG_TYPES)

/** The page's own tags, as its editor stores them: a payload as JSON. */
export const convertSeoModel = (text: string | null | undefined): SeoTagPayload => ({
  tags: tagsOf(parseJson(text) as Tags).filter(({ type }) => types.includes(type)),
})

/** The site's own meta tags: a payload or its JSON, or a list of attributes. */
export function convertSiteLevelMetaTags(stored: unknown): SeoTagPayload {
  const given = typeof stored === 'string' ? parseJson(stored) : stored
  if (!Array.isArray(given)) return { tags: tagsOf(given as Tags) }
  return { tags: given.filter(isRecord).map((props): SeoTag => ({ type: 'meta', props })) }
}

interface PageHead {
  title?: unknown
  description?: unknown
  keywords?: unknown
  noIndex?: unknown
  metaTags?: unknown
}
/** The tags that a router gives its page. */
export function convertDynamicPageModel(head: PageHead | null | undefined): SeoTagPayload {
  if (!isRecord(head) || !isFilled(head)) return { tags: [] }
  const { description, keywords, noIndex, metaTags } = head
  const values = {
    ...(description ? { description } : {}),
    ...(keywords ? { keywords } : {}),
    robots: noIndex === true || noIndex === 'true' ? 'noindex' : 'index',
    ...(isRecord(metaTags) && metaTags),
  }
  const given = Object.entries(values).filter(([, value]) => value !== null && value !== undefined)
  const tags = given.map(([key, value]) => meta(key.startsWith('og:') ? 'property' : 'name', key, value))
  return { tags: head['title'] ? [...tags, title(head['title'])] : tags }
}

const rels: Record<string, string> = { canonical: 'canonical', prevLink: 'prev', nextLink: 'next' }
/** "ogImageWidth" is "og:image:width". Other keys are names as they stand. */
function sharingLabel(key: string): string | undefined {
  if (key.toLowerCase() === 'ogsitename') return 'og:site_name'
  return key.startsWith('og') ? key.replace(/([a-z])([A-Z])/g, '$1:$2').toLowerCase() : undefined
}

/** The tags that the service has collected from the page's applications. */
export function convertTpaModel(entries: unknown): SeoTagPayload {
  const metas = Object.values(entries ?? {}).map(entry => entry?.compData?.meta)
  const values: Record<string, unknown> = Object.assign({}, ...metas.filter(isRecord))
  const tagOf = (key: string, value: unknown): SeoTag => {
    if (key === 'title') return title(value)
    if (Object.hasOwn(rels, key)) return { type: 'link', props: { rel: rels[key], href: value } }
    const label = sharingLabel(key)
    return label ? meta('property', label, value) : meta('name', key, value)
  }
  return { tags: Object.entries(values).map(([key, value]) => tagOf(key, value)) }
}

/** Meta tags from applications and site code. */
export const convertPlatformMetaTagsModel = (list: unknown): SeoTagPayload => ({
  tags: recordsIn(list).flatMap(({ property, name, content }) => {
    const label = property || name
    if (typeof label !== 'string' || !label || !content) return []
    return meta(typeof property === 'string' && property.startsWith('og:') ? 'property' : 'name', label, content)
  }),
})

export const convertPlatformLinksModel = (list: unknown): SeoTagPayload => ({
  tags: recordsIn(list).flatMap(({ rel, href }): SeoTag[] =>
    rel && href ? [{ type: 'link', props: { rel, href } }] : [],
  ),
})

const recordsIn = (list: unknown): Record<string, unknown>[] => (Array.isArray(list) ? list.filter(isRecord) : [])

export { convertUrlMultilingual, sanitizeUrl } from './address'

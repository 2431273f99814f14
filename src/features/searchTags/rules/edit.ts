// Functions that change a page's tags, for applications and site code.
import { isRecord, parseJson } from '../../../helpers/records'
import { identifierOf, isOfKind, kinds, type SeoTag, type SeoTagPayload, type Tags, tagsOf } from './tags'
import { setTitle, updateValueByIdentifier } from './values'

/**
 * Changes and reads the list of tags in a payload. The setters for a whole type drop the old tags
 * of that type and append the new ones at the end, while a missing or empty list leaves the tags
 * as they were. Lists are built anew here, so callers must use the returned payload. Tags with a
 * known identifier are left to the functions of ./values, and setExternalRouter chains the
 * setters, each working on the result of the one before.
 */
type Attributes = Readonly<Record<string, unknown>>
type Facts = Readonly<Record<string, unknown>>

const withoutType = (payload: Tags, type: string): SeoTag[] => tagsOf(payload).filter(tag => tag.type !== type)
const propsOfType = (payload: Tags, type: string): Attributes[] =>
  tagsOf(payload).flatMap(tag => (tag.type === type && tag.props ? [tag.props] : []))
const hasItems = (list: unknown): list is readonly unknown[] => Array.isArray(list) && list.length > 0
const unchanged = (payload: Tags): SeoTagPayload => ({ tags: tagsOf(payload) })

/**
 * An absent payload comes back as it is, whereas the setters turn it into a payload with a list.
 */
export const removeTagsByType = (payload: Tags, type: string): Tags => payload && { tags: withoutType(payload, type) }

/** Replaces all meta tags, including the description and the picture for social services. */
export function setMetaTags(payload: Tags, list: readonly Attributes[] | null | undefined): SeoTagPayload {
  // Only a missing or empty list keeps the old tags. A list without a single record still removes
  // them.
  if (!hasItems(list)) return unchanged(payload)
  return {
    tags: [
      ...withoutType(payload, 'meta'),
      ...list.filter(isRecord).map((props): SeoTag => ({ type: 'meta', props: { ...props } })),
    ],
  }
}

/** Replaces all links. Of two links of the same kind, the later one stays. */
export function setLinks(payload: Tags, list: readonly Attributes[] | null | undefined): SeoTagPayload {
  if (!hasItems(list)) return unchanged(payload)
  const whole = list.filter(isRecord).filter(({ rel, href }) => rel && href)
  // A link stays only if no later one has the same rel: of canonical A, amphtml B and canonical C,
  // B and C remain. Incomplete links are dropped first, so they can't displace a whole one.
  const last = whole.filter(({ rel }, index) => whole.findLastIndex(other => other['rel'] === rel) === index)
  return {
    tags: [...withoutType(payload, 'link'), ...last.map((props): SeoTag => ({ type: 'link', props: { ...props } }))],
  }
}

export function addSchema(payload: Tags, facts: unknown): SeoTagPayload {
  if (!isRecord(facts)) return unchanged(payload)
  const tag: SeoTag = {
    type: 'script',
    props: { type: 'application/ld+json' },
    children: JSON.stringify(facts),
    allowMultiple: true,
  }
  return { tags: [...tagsOf(payload), tag] }
}

/**
 * Removes every script tag, not just structured data, before addSchema appends the records one by
 * one.
 */
export const setSchemas = (payload: Tags, list: readonly Facts[] | null | undefined): SeoTagPayload =>
  hasItems(list) ? list.reduce<SeoTagPayload>(addSchema, { tags: withoutType(payload, 'script') }) : unchanged(payload)

export function addMetaTag(payload: Tags, props: Attributes): SeoTagPayload {
  const tag: SeoTag = { type: 'meta', props: { ...props } }
  const identifier = identifierOf(tag)
  // For a known identifier only the content is passed on. Other tags are appended without a search
  // for duplicates.
  return identifier
    ? updateValueByIdentifier(payload, identifier, props['content'] as string)
    : { tags: [...tagsOf(payload), tag] }
}

interface RouterHead {
  title?: unknown
  metaTags?: unknown
  links?: unknown
  structuredData?: unknown
}
/** Applies the tags that a router gives its page. Fields of a wrong type are ignored. */
export function setExternalRouter(
  payload: Tags,
  { title, metaTags, links, structuredData }: RouterHead,
): SeoTagPayload {
  const titled = typeof title === 'string' ? setTitle(payload, title) : payload
  const steps = [
    [setMetaTags, metaTags],
    [setLinks, links],
    [setSchemas, structuredData],
  ] as const
  // The three setters touch different tag types, so none undoes another's work.
  return steps.reduce((tags, [change, list]) => (Array.isArray(list) ? change(tags, list) : tags), unchanged(titled))
}

/**
 * An empty filter matches every meta tag. Values are compared strictly, so 1 doesn't match "1".
 */
export const getMetaTags = (payload: Tags, filter: Attributes = {}): Attributes[] =>
  propsOfType(payload, 'meta').filter(props => Object.entries(filter).every(([name, value]) => props[name] === value))
export const getLinks = (payload: Tags): Attributes[] => propsOfType(payload, 'link')
/**
 * Content that can't be parsed becomes an empty object, so the result keeps one entry for each
 * schema tag.
 */
export const getSchemas = (payload: Tags): unknown[] =>
  tagsOf(payload)
    .filter(tag => isOfKind(tag, kinds.STRUCTURED_DATA))
    .map(({ children }) => parseJson(children) ?? {})

/** Removes the description from the site's tags, because it doesn't describe the page. Accepts tags as JSON. */
export function filterPageLevelTags(given: Tags | string): SeoTagPayload {
  const payload = typeof given === 'string' ? (parseJson(given) as Tags) : given
  return { tags: tagsOf(payload).filter(tag => identifierOf(tag) !== 'DESCRIPTION') }
}

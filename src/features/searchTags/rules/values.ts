// Reads and writes the values of tags by kind.
import { parseJson } from '../../../helpers/records'
import { isOfKind, kindNamed, type SeoTag, type SeoTagPayload, type TagIdentifier, type Tags, tagsOf } from './tags'

/**
 * The last tag of a kind counts, the same one whose index withValue looks up. An unknown
 * identifier and a missing tag both give undefined, but an empty attribute gives an empty text.
 */
export function valueOf(tags: readonly SeoTag[], identifier: string): string | undefined {
  const kind = kindNamed(identifier)
  const tag = kind && tags.findLast(tag => isOfKind(tag, kind))
  // isOfKind has already required the attribute, so `props` exists here. A title without text
  // passes that test and gives undefined.
  return tag && ((kind.place === 'children' ? tag.children : tag.props![kind.place]) as string | undefined)
}

/**
 * The range from U+0400 starts with Cyrillic, so 'горшки.рф' passes without being converted to
 * ASCII.
 */
const letters = '\\w\\u0400-\\ua69f'
const label = `[${letters}](?:[-${letters}]*[${letters}])?`
/** Matches a complete address, whose host contains a dot. */
const fullAddress = new RegExp(
  `^(?:(?:https?:)?//)+(?:${label}\\.)+(?:[a-z\\u0400-\\ua69f]+|\\d{1,3})(?::\\d{1,5})?(?:[/?#].*)?\\S$`,
  'i',
)

/**
 * A kind without an entry takes any value, since withValue refuses just on false and not on
 * undefined.
 */
const checks: Partial<Record<TagIdentifier, (value: string) => boolean>> = {
  CANONICAL: value => fullAddress.test(value),
  STRUCTURED_DATA: value => parseJson(value) !== undefined,
}

/** Sets the value of a tag. An empty value removes the tag, and an invalid one is ignored. */
export function withValue(
  tags: readonly SeoTag[],
  identifier: TagIdentifier,
  value: string,
  meta?: SeoTag['meta'],
): readonly SeoTag[] {
  const kind = kindNamed(identifier)
  // An empty text is no complete address, so for CANONICAL it stops here and the old tag stays.
  if (!kind || checks[identifier]?.(value) === false) return tags
  const at = tags.findLastIndex(tag => isOfKind(tag, kind))
  // filter makes a new list, so the splice below leaves the caller's tags alone.
  const next = tags.filter(tag => !isOfKind(tag, kind))
  if (value === '') return next
  const content =
    kind.place === 'children'
      ? { props: { ...kind.label }, children: value }
      : { props: { ...kind.label, [kind.place]: value } }
  // The tag is built anew: flags such as `custom` and further attributes of the replaced one are
  // lost.
  const tag: SeoTag = { type: kind.type, ...content, ...(meta && { meta }) }
  next.splice(at < 0 ? next.length : at, 0, tag)
  return next
}

export const getValueByIdentifier = (payload: Tags, identifier: string): string | undefined =>
  valueOf(tagsOf(payload), identifier)
export const getTitle = (payload: Tags): string | undefined => getValueByIdentifier(payload, 'TITLE')
export const getDescription = (payload: Tags): string | undefined => getValueByIdentifier(payload, 'DESCRIPTION')
export const getCanonical = (payload: Tags): string | undefined => getValueByIdentifier(payload, 'CANONICAL')

/**
 * null and undefined remove the tag like an empty text. The cast checks nothing at run time: an
 * identifier outside `kinds` leaves the tags as they were.
 */
export const updateValueByIdentifier = (
  payload: Tags,
  identifier: string,
  value: string | null | undefined,
  meta?: SeoTag['meta'],
): SeoTagPayload => ({ tags: withValue(tagsOf(payload), identifier as TagIdentifier, value ?? '', meta) })
export const setTitle = (payload: Tags, value: string): SeoTagPayload =>
  updateValueByIdentifier(payload, 'TITLE', value)
export const setDescription = (payload: Tags, value: string): SeoTagPayload =>
  updateValueByIdentifier(payload, 'DESCRIPTION', value)
export const setCanonical = (payload: Tags, value: string): SeoTagPayload =>
  updateValueByIdentifier(payload, 'CANONICAL', value)
export const setIndexable = (payload: Tags, isIndexable: boolean): SeoTagPayload =>
  updateValueByIdentifier(payload, 'ROBOTS', isIndexable ? 'index' : 'noindex')

/** The value of the robots tag for true and false. Other values stay as they are. */
export const robotsWord = (value: unknown): unknown => (value === true ? 'index' : value === false ? 'noindex' : value)

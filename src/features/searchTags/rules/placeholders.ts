// Fills in templates: "{{site.name}}" is a field of the page's item, "{{@TITLE}}" the value of another tag.
import { escapeText } from '../../../helpers/markup/escape'
import { isRecord, own, parseJson } from '../../../helpers/records'
import type { SeoTag } from './tags'
import { valueOf } from './values'

/** Values of an item's fields, by keys like "site.name". */
export type SeoFieldValues = Readonly<Record<string, unknown>>

const placeholder = /\{\{.+?\}\}/g
/** In "{{page.name}} | {{site.name}}", the bar is dropped if one of the two is empty. */
const joined = /\}\}\s*\|\s*\{\{/
const holdsPlaceholder = (text: string): boolean => text.search(placeholder) >= 0
const isFacts = (text: string): boolean => /"@context": "https:\/\/schema\.org/.test(text)

/** Escapes a value for a text inside JSON. */
const inJson = (text: string): string =>
  escapeText(text, true).replace(/[\\\u0000-\u001f]/g, sign => JSON.stringify(sign).slice(1, -1))

function resolveTemplateText<T>(
  text: T,
  values: SeoFieldValues,
  tags: readonly SeoTag[],
  expanded: Set<string> = new Set(),
): T | string {
  if (typeof text !== 'string') return text
  const isForFacts = isFacts(text)

  const referred = (identifier: string): string => {
    expanded.add(identifier)
    const value = valueOf(tags, identifier)
    if (!value || value === 'undefined') return ''
    return holdsPlaceholder(value) ? String(resolveTemplateText(value, values, tags, expanded)) : value
  }
  const field = (key: string): string => {
    const value = own(values, key)
    if (!value) return ''
    if (typeof value !== 'string') return JSON.stringify(value)
    return isForFacts ? inJson(value) : value
  }
  const filled = text.replace(placeholder, found => {
    const key = found.replace('{{@', '').replace('{{', '').replace('}}', '')
    // Two tags can refer to each other. The second time, the name is looked up as a field, which is empty, so the
    // circle ends.
    if (!found.startsWith('{{@') || expanded.has(key)) return field(key)
    return isForFacts ? inJson(referred(key)) : referred(key)
  })
  if (isForFacts) return pruneEmptySchemaValues(filled)
  return joined.test(text) ? filled.replace(/^\s*\|\s+|\s+\|\s*$/g, '') : filled
}

/** Removes structured data that has no value. A record without its address is removed as a whole. */
const pruneEmptySchemaValues = (text: string): string => JSON.stringify(pruned(parseJson(text)) ?? {})

function pruned(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(entry => (entry ? (pruned(entry) ?? null) : null))
  if (!isRecord(value)) return value
  if (['url', 'contentUrl'].some(key => Object.hasOwn(value, key) && !value[key])) return undefined
  const entries = Object.entries(value).map(([key, entry]) => [key, pruned(entry)] as const)
  return Object.fromEntries(entries.filter(([, entry]) => entry))
}

/** Fills in all tags. Those with an empty attribute are left out, but the title stays. */
export function resolveTags(tags: readonly SeoTag[], values: SeoFieldValues): SeoTag[] {
  const fill = <T>(text: T) => resolveTemplateText(text, values, tags)
  return tags.flatMap(tag => {
    const props = Object.entries(tag.props ?? {}).map(([name, value]) => [name, fill(value)] as const)
    if (props.some(([, value]) => value === '')) return []
    return {
      ...tag,
      ...(tag.props && { props: Object.fromEntries(props) }),
      ...(tag.children !== undefined && { children: fill(tag.children) }),
      ...(tag.disabled !== undefined && { disabled: fill(tag.disabled) }),
    }
  })
}

// Kinds of tags: how they are recognized, and which ones replace each other.
import { isRecord, own, parseJson } from '../../../helpers/records'
import type { SeoTag } from '../../../page/records'

export type { SeoTag }
export interface SeoTagPayload {
  tags?: readonly SeoTag[]
}
/** Tags from any source, which may have none. */
export type Tags = SeoTagPayload | null | undefined

export const TAG_TYPES = { TITLE: 'title', META: 'meta', LINK: 'link', SCRIPT: 'script' } as const

interface Kind {
  type: SeoTag['type']
  /** The attributes that identify the kind. */
  label: Readonly<Record<string, string>>
  /** The attribute that contains the value, or the tag's text. */
  place: 'children' | 'content' | 'href'
}
const meta = (attribute: 'name' | 'property', text: string): Kind => ({
  type: 'meta',
  label: { [attribute]: text },
  place: 'content',
})

/** The known tags, in the order in which they are recognised and in which missing ones are filled in. */
export const kinds = {
  OG_IMAGE_WIDTH: meta('property', 'og:image:width'),
  OG_IMAGE_HEIGHT: meta('property', 'og:image:height'),
  TITLE: { type: 'title', label: {}, place: 'children' },
  DESCRIPTION: meta('name', 'description'),
  OG_TITLE: meta('property', 'og:title'),
  OG_DESCRIPTION: meta('property', 'og:description'),
  OG_IMAGE: meta('property', 'og:image'),
  FB_ADMINS: meta('property', 'fb:admins'),
  ROBOTS: meta('name', 'robots'),
  CANONICAL: { type: 'link', label: { rel: 'canonical' }, place: 'href' },
  STRUCTURED_DATA: { type: 'script', label: { type: 'application/ld+json' }, place: 'children' },
} satisfies Record<string, Kind>
export type TagIdentifier = keyof typeof kinds
export const identifiers = Object.keys(kinds) as TagIdentifier[]
export const EXTERNAL_IDENTIFIERS = Object.fromEntries(identifiers.map(name => [name, name])) as {
  readonly [N in TagIdentifier]: N
}

const isTag = (tag: unknown): tag is SeoTag => isRecord(tag) && typeof tag['type'] === 'string'
export const tagsOf = (payload: Tags): readonly SeoTag[] =>
  Array.isArray(payload?.tags) ? payload.tags.filter(isTag) : []

/** Whether a tag is of this kind. Its value can be empty, but the attribute must be there. */
export function isOfKind(tag: SeoTag, { type, label, place }: Kind): boolean {
  const isLabelled = Object.entries(label).every(([name, text]) => tag.props?.[name] === text)
  return tag.type === type && isLabelled && (place === 'children' || typeof tag.props?.[place] === 'string')
}
export const identifierOf = (tag: SeoTag): TagIdentifier | undefined =>
  identifiers.find(name => isOfKind(tag, kinds[name]))
export const kindNamed = (name: string): Kind | undefined => own<Kind>(kinds, name)

/** The key by which tags replace each other. Tags without a key are all kept. */
export function mergeKeyOf(tag: SeoTag): string | undefined {
  const identifier = identifierOf(tag)
  if (identifier === 'STRUCTURED_DATA') {
    const facts = parseJson(tag.children)
    return facts === undefined ? identifier : `${identifier} - ${(facts as Record<string, unknown> | null)?.['@type']}`
  }
  if (identifier || !tag.props || tag.custom) return identifier
  const { rel, property, name } = tag.props
  const label = tag.type === 'link' ? rel : (tag.type === 'meta' && property) || name
  if (typeof label !== 'string' || !label) return undefined
  return identifiers.find(known => known.toLowerCase() === label) ?? label
}

// Functions that create the tags of templates.
import type { SeoTag, SeoTagPayload } from '../tags'
import type { SeoItemAdapter } from './fields'

export interface ItemType {
  adapter: SeoItemAdapter
  template: SeoTagPayload
}

export const title = (children: string): SeoTag => ({ type: 'title', children })
export const named = (name: string, content: string): SeoTag => ({ type: 'meta', props: { name, content } })
export const property = (property: string, content: string): SeoTag => ({ type: 'meta', props: { property, content } })
export const link = (rel: string, href: string, disabled?: string): SeoTag => ({
  type: 'link',
  props: { rel, href },
  ...(disabled && { disabled }),
})
/** Structured data by schema.org, as a template. Templates are recognized by the space behind each colon. */
export const facts = (record: object | string, disabled?: string): SeoTag => ({
  type: 'script',
  props: { type: 'application/ld+json' },
  children: typeof record === 'string' ? record : JSON.stringify(record, null, 1),
  ...(disabled && { disabled }),
})

/** Names of fields. */
interface Shared {
  url: string
  image: readonly [address: string, width: string, height: string]
  type?: 'website' | 'article' | 'product'
}
/** Tags for social services, with the same texts as those for search engines. */
export const shared = ({ url, image: [address, width, height], type = 'website' }: Shared): SeoTag[] => [
  property('og:title', '{{@TITLE}}'),
  property('og:description', '{{@DESCRIPTION}}'),
  property('og:image', `{{${address}}}`),
  property('og:image:width', `{{${width}}}`),
  property('og:image:height', `{{${height}}}`),
  property('og:url', `{{${url}}}`),
  property('og:site_name', '{{site.name}}'),
  property('og:type', type),
]

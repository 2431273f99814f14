// The words that templates are written in.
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
  type: 'link', props: { rel, href }, ...(disabled && { disabled }),
})
/** Facts by schema.org. One blank behind each colon marks them as a template. */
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
/** For social services, which repeat what search engines show. */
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

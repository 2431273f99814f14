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
export const link = (rel: string, href: string, disabled?: string): SeoTag => ({ type: 'link', props: { rel, href }, ...(disabled && { disabled }) })
/** Facts by schema.org. One blank behind each colon marks them as a template. */
export const facts = (record: object | string, disabled?: string): SeoTag => ({
  type: 'script',
  props: { type: 'application/ld+json' },
  children: typeof record === 'string' ? record : JSON.stringify(record, null, 1),
  ...(disabled && { disabled }),
})

/** Social services repeat what search engines show. */
export const sharedTexts = [property('og:title', '{{@TITLE}}'), property('og:description', '{{@DESCRIPTION}}')]

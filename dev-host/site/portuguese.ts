// The example's second language. Texts without a translation stay in English.
import type { DataItem, PageDocument } from '../../src/page/records'
import { phrases } from './phrases'

/** The fields of data items that a visitor, a screen reader or a search engine reads. */
const fields = new Set([
  'text',
  'label',
  'title',
  'name',
  'alt',
  'description',
  'pageTitleSEO',
  'descriptionSEO',
  'moreButtonLabel',
  'pageTopLabel',
  'placeholder',
  'displayLabel',
  'submitButtonLabel',
  'successMessage',
  'errorMessage',
  'validationErrorMessage',
  'loggedInText',
])
/** Tiles have a number or a name of two words. */
const byWord = (text: string): string => {
  const [first = '', second = '', ...others] = text.split(' ')
  const isTile = !others.length && phrases[first] && (phrases[second] || Number(second))
  return isTile ? `${phrases[first]} ${phrases[second] ?? second}` : text
}
const inPortugueseWords = (markup: string): string =>
  markup.replace(/(^|>)([^<]+)/g, (_, tag: string, text: string) => tag + (phrases[text] ?? byWord(text)))

/** Facts for search engines are a text in a text, so their quotes are escaped. */
const inPortugueseFacts = (facts: string): string =>
  facts.replace(/(\\")([^"\\]+)(?=\\")/g, (_, quote: string, text: string) => quote + (phrases[text] ?? text))

/** The record in Portuguese, or the same record where nothing in it is translated. */
function translated<T>(record: T, field = ''): T {
  if (typeof record === 'string' && field === 'advancedSeoData') return inPortugueseFacts(record) as T
  if (typeof record === 'string') return (fields.has(field) ? inPortugueseWords(record) : record) as T
  if (typeof record !== 'object' || record === null) return record
  const changes = Object.entries(record).flatMap(([key, value]) => {
    const other = translated(value, key)
    return other === value ? [] : [[key, other]]
  })
  if (!changes.length) return record
  return Object.assign(Array.isArray(record) ? [...record] : { ...record }, Object.fromEntries(changes)) as T
}

/** The pages with their translations. They are copies, because tests change the example for themselves. */
export const inPortuguese = (pages: Record<string, PageDocument>): Record<string, PageDocument> =>
  Object.fromEntries(
    Object.entries(pages).map(([id, page]) => {
      const items = Object.entries(page.data['document_data'] ?? {}).flatMap(([itemId, item]): [string, DataItem][] => {
        const other = translated(item)
        return other === item ? [] : [[itemId, other]]
      })
      const translations = { pt: { data: { document_data: Object.fromEntries(items) } } }
      return [id, structuredClone({ ...page, translations })]
    }),
  )

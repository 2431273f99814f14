// What reports, logs and outside services may hear of records and whole addresses.
import { mapValues } from 'es-toolkit'
import { reportableText, secrets } from './reportableText'

/** Scripts of other services read the page's address by themselves, with all that stands in it. */
export const holdsSecret = (address: string): boolean => /[?&;#](?:[^=&;#]*(?:token|password)[^=&;#]*|instance)=[^&;#]/i.test(address)

/** Any data: texts as above, and nothing under a name that says what it opens. */
export function reportableData(data: unknown, depth = 6): unknown {
  if (typeof data === 'string') return reportableText(data)
  if (typeof data !== 'object' || !data) return data
  // Records may hold themselves.
  if (!depth) return '...'
  if (Array.isArray(data)) return data.map(item => reportableData(item, depth - 1))
  return mapValues({ ...data }, (value, name) => {
    if (value && secretName.test(name)) return '***'
    return isNumbered(name, value) ? value : reportableData(value, depth - 1)
  })
}
/** Numbers of products and orders look like those of phones. */
const isNumbered = (name: string, value: unknown): boolean =>
  /(?:ids?|sku)$/i.test(name) && [value].flat().every(item => /^\d+$/.test(String(item)))

const secretName = new RegExp(`(?:${secrets})$`, 'i')

// Removes secrets from records before they go into reports, logs or to outside services.
import { mapValues } from 'es-toolkit'
import { numbers, reportableText, secrets } from './reportableText'

/**
 * Whether an address contains a secret or names the visitor. Scripts of other services read the page's whole address
 * themselves.
 */
export const holdsSecret = (address: string): boolean =>
  /[?&;#](?:[^=&;#]*(?:token|password|phone)[^=&;#]*|instance)=[^&;#]/i.test(address) ||
  /[^/?&=#](?:@|%40)[\w-]+\.\w/i.test(address)

/** Cleans all texts in a record, and hides values whose name says that they are secret. */
export function reportableData(data: unknown, depth = 6): unknown {
  if (typeof data === 'string') return reportableText(data)
  if (typeof data !== 'object' || !data) return data
  // A record may contain itself, so we stop at some depth.
  if (!depth) return '...'
  if (Array.isArray(data)) return data.map(item => reportableData(item, depth - 1))
  return mapValues({ ...data }, (value, name) => {
    if (value && secretName.test(name)) return '***'
    // Short numbers don't look like phone numbers, so the name must tell.
    if (value && typeof value !== 'boolean' && /phone(?:number)?$/i.test(name)) return '***'
    return isNumber(name, value) ? value : reportableData(value, depth - 1)
  })
}
/** Whether a value is an id, article number or amount. These can look like phone numbers, but are kept. */
export const isNumber = (name: string, value: unknown): boolean =>
  numberName.test(name) && [value].flat().every(item => /^[\d.,-]+$/.test(String(item)))
const numberName = new RegExp(`(?:${numbers})$`, 'i')

const secretName = new RegExp(`(?:${secrets})$`, 'i')

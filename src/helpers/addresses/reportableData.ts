// Removes secrets from records before they go into reports, logs or to outside services.
import { mapValues } from 'es-toolkit'
import { numbers, reportableText, secrets } from './reportableText'
import { isSecret } from './secrets'
import { withoutSecrets } from './withoutSecrets'

type IsHidden = (name: string, value: unknown) => boolean

/** Cleans all texts in a record, and hides values whose name says that they are secret. */
const cleanedBy = (clean: (text: string) => string, isHidden: IsHidden) =>
  function cleaned(data: unknown, depth = 6): unknown {
    if (typeof data === 'string') return clean(data)
    if (typeof data !== 'object' || !data) return data
    // A record may contain itself, so we stop at some depth.
    if (!depth) return '...'
    if (Array.isArray(data)) return data.map(item => cleaned(item, depth - 1))
    return mapValues({ ...data }, (value, name) => {
      if (value && isHidden(name, value)) return '***'
      return isNumber(name, value) ? value : cleaned(value, depth - 1)
    })
  }

/** For logs and reports of errors. Whatever looks like a secret is hidden in them. */
export const reportableData = cleanedBy(
  reportableText,
  // Short numbers don't look like phone numbers, so the name must tell.
  (name, value) => secretName.test(name) || (typeof value !== 'boolean' && /phone(?:number)?$/i.test(name)),
)
/** For those who count visits and sales: everything as it was said, but for the secrets. */
export const toldData = cleanedBy(
  withoutSecrets,
  (name, value) => typeof value !== 'boolean' && isSecret(name, String(value)),
)

/** Whether a value is an id, article number or amount. These can look like phone numbers, but are kept. */
export const isNumber = (name: string, value: unknown): boolean =>
  numberName.test(name) && [value].flat().every(item => /^[\d.,-]+$/.test(String(item)))
const numberName = new RegExp(`(?:${numbers})$`, 'i')

const secretName = new RegExp(`(?:${secrets})$`, 'i')

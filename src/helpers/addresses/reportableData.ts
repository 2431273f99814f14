// What reports, logs and outside services may hear of texts and records. They hold what visitors typed.
import { mapValues } from 'es-toolkit'
import { decoded } from './address'
import { reportableAddress } from './reportable'

/** Scripts of other services read the page's address by themselves, with all that stands in it. */
export const holdsSecret = (address: string): boolean => /[?&;#](?:[^=&;#]*(?:token|password)[^=&;#]*|instance)=[^&;#]/i.test(address)

/** Any text: the addresses in it too, encoded or cut in pieces, what opens an account, mails and phones. */
export const reportableText = (text: string): string =>
  text
    .replace(/[^\s"'<>]+/g, word => {
      const plain = /%(?:2[36f]|3[adf]|40)/i.test(word) ? decoded(word) : word
      return /[?#&;@]/.test(plain) && /[/=]/.test(plain) ? reportableAddress(plain) : plain
    })
    .replace(namedSecret, '$1***')
    .replace(signedRecord, '***')
    .replace(mailAddress, '***')
    .replace(phoneNumber, '***')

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

const secrets = 'token|password|secret|authorization|cookie|instance|signature|svsession'
const secretName = new RegExp(`(?:${secrets})$`, 'i')
/** `Authorization: Bearer x`, `{"token":"x"}`, also as text within another record. */
const namedSecret = new RegExp(
  String.raw`((?:${secrets})[\\"']*\s*[:=]\s*[\\"']*)(?:(?:bearer|basic)\s+)?[^\s\\"'&,;})\]]+`, 'gi',
)
/** Part by part in the letters of addresses. One is a record, which begins with "{". */
const signedRecord = /(?<![\w.-])[\w.-]*eyJ[\w-]{8,}[\w.-]*/g

// Each begins where a word does, and no sign can belong to two of its parts: a long text would take minutes.
const mailAddress = /(?<![^\s@/?&=:,;"'<>()])[^\s@/?&=:,;"'<>()]+@[^\s@/?&=:,;"'<>()]+\.[a-z]{2,}/gi
/** Standing alone: ids have long numbers too, and some machines have no name but four numbers. */
const phoneNumber = /(?<![\w-]|\d\.)(?!\d{1,3}(?:\.\d{1,3}){3}(?![\d.]))\+?\d[\d\s().-]{7,24}\d(?![\w-])/g

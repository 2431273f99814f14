// Removes secrets and personal data from texts before they go into reports, logs or to outside services. Such texts
// may contain what visitors typed.
import { decoded } from './address'
import { isAboutPlace, reportableAddress } from './reportable'
import { signedRecord } from './withoutSecrets'

/** The text without the values in addresses, tokens and passwords, mail addresses and phone numbers. */
export const reportableText = (text: string): string =>
  text
    .replace(/[^\s"'<>]+/g, word => {
      const plain = /%(?:2[36f]|3[adf]|40)/i.test(word) ? decoded(word) : word
      return /[?#&;@]/.test(plain) && /[/=]/.test(plain) ? reportableAddress(plain, isAboutPlace) : plain
    })
    .replace(namedSecret, '$1***')
    .replace(/[\w.-]+/g, word => (signedRecord.test(word) ? '***' : word))
    .replace(mailAddress, '$1***')
    .replace(numberOrPhoneNumber, (_, named?: string, before?: string, number = '***') => named ?? before + number)

/** Names whose values are secret. */
export const secrets = 'token|password|secret|authorization|cookie|instance|signature|svsession'
/** A secret after its name: `Authorization: Bearer x` or `{"token":"x"}`, even if that JSON is a text in other JSON. */
const namedSecret = new RegExp(
  String.raw`((?:${secrets})[\\"']*\s*[:=]\s*[\\"']*)(?:(?:bearer|basic)\s+)?[^\s\\"'&,;})\]]+`,
  'gi',
)

// These patterns begin at the start of a word, and each sign fits only one of their parts. Otherwise a long text would
// take minutes. Each match includes the sign before that word, because Safari before 16.4 can't look behind.
const mailAddress = /(^|[\s@/?&=:,;"'<>()])[^\s@/?&=:,;"'<>()]+@[^\s@/?&=:,;"'<>()]+\.\p{L}{2,}/gu
/** The ends of names whose values are ids, article numbers or amounts. These can look like phone numbers. */
export const numbers = 'ids?|skus?|price|amount|revenue|total|tax|shipping|discount|cost|quantity'
/** Such a name with its value, or with its list of values, in JSON: `"skus":["4711-0815-42","4711-0815-43"]`. */
const namedNumber = String.raw`(?:${numbers})[\\"']*[:=][\\"']*[\[\\"'\d.,-]+(?!\+)`
/** An amount like "120000.50", "1,200.50" or "1 200,50". */
const amount = String.raw`[1-9](?:\d*[.,]\d\d?|\d{0,2}(?:[ ,]\d{3}){1,4}\.\d\d|\d{0,2}(?:[ .]\d{3}){1,4},\d\d)(?![\w-]|[.,]\d)`
/** A date like "2026-12-23", "23.12.2026" or "12/23/2026", without more digits behind it. */
const date = String.raw`(?:(?:19|20)\d\d(?<a>[-./])[01]?\d\k<a>[0-3]?\d|[0-3]?\d(?<b>[-./])[0-3]?\d\k<b>(?:19|20)\d\d)(?![\w-]|\.\d)`
/**
 * A phone number that is not part of a longer word, since ids contain long numbers too. Addresses of servers, like
 * 192.168.0.1, don't match.
 */
const phoneNumber = String.raw`(?!\d{1,3}(?:\.\d{1,3}){3}(?![\d.]))\+?\d[\d\s().-]{7,24}\d(?![\w-])`
const numberOrPhoneNumber = new RegExp(
  String.raw`(${namedNumber})|(^\.?|\D\.|[^\w.-])(?:(${date}|${amount})|${phoneNumber})`,
  'gi',
)

// What reports, logs and outside services may hear of a text. It holds what visitors typed.
import { decoded } from './address'
import { reportableAddress } from './reportable'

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
    .replace(dateOrPhoneNumber, (_, date?: string) => date ?? '***')

/** Names of what opens something. */
export const secrets = 'token|password|secret|authorization|cookie|instance|signature|svsession'
/** `Authorization: Bearer x`, `{"token":"x"}`, also as text within another record. */
const namedSecret = new RegExp(
  String.raw`((?:${secrets})[\\"']*\s*[:=]\s*[\\"']*)(?:(?:bearer|basic)\s+)?[^\s\\"'&,;})\]]+`, 'gi',
)
/** Part by part in the letters of addresses. One is a record, which begins with "{". */
const signedRecord = /(?<![\w.-])[\w.-]*eyJ[\w-]{8,}[\w.-]*/g

// Each begins where a word does, and no sign can belong to two of its parts: a long text would take minutes.
const mailAddress = /(?<![^\s@/?&=:,;"'<>()])[^\s@/?&=:,;"'<>()]+@[^\s@/?&=:,;"'<>()]+\.[a-z]{2,}/gi
/** "2026-12-23", "23.12.2026", "12/23/2026": no more digits belong to it. */
const date = String.raw`(?:(?:19|20)\d\d([-./])[01]?\d\2[0-3]?\d|[0-3]?\d([-./])[0-3]?\d\3(?:19|20)\d\d)(?![\w-]|\.\d)`
/** Standing alone: ids have long numbers too, and some machines have no name but four numbers. */
const phoneNumber = String.raw`(?!\d{1,3}(?:\.\d{1,3}){3}(?![\d.]))\+?\d[\d\s().-]{7,24}\d(?![\w-])`
const dateOrPhoneNumber = new RegExp(String.raw`(?<![\w-]|\d\.)(?:(${date})|${phoneNumber})`, 'g')

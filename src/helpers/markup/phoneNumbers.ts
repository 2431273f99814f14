// Finds phone numbers in texts: crosses out what else has digits, and reads the numbers that are left.
//
// What else has digits has no end, so a new exception must be worth it. One that is missing costs little: on phones, a
// number that nobody can call is a link. One too many costs more: nobody can tap the owner's own number. Add one only
// for what stands on many sites of a country, such as prices or the numbers in footers, and where no phone number looks
// the same; and first see whether a pattern below can take it. What a single page shows may stay a link.
import { withoutHomeZero } from '../addresses/linkAddresses'
import { type Pattern, phoneLinks, type TextPiece } from './impliedLinks'

const afterArea = '(?: ?[/–] ?| - )'
const area = (digits: string, rest: number): string =>
  `\\(?(?:0(?! ?0)|(?:\\+|00)\\d\\d ?(?:\\(0\\) ?)?)${digits}\\)?${afterArea}(?=[1-9](?:[ .-]?\\d){${rest}})`
/**
 * "0171/", "+49 (0)30 / ", "0 61 31 – ", "01 71 / ", before the rest of a phone number. But "08 30 / 12 30" are hours, and
 * "09 2019 – 12 2024" are months.
 */
const areaCode = `(?:${area('\\d{1,5}', 3)}|(?!0\\d[ \\d]{1,8}[–-])${area('(?: ?\\d){2,5}', 4)})`
/** Digits with single signs between them. An area code in brackets, as in "030 901820 (0171) 1234567", begins a new row. */
const digits = '\\d(?:(?! \\(0[ \\d])[ ().-]{0,2}\\d)*'
/**
 * "030 40567 – 0", and "– 22" at the text's end. Elsewhere, that may be a house number or the time when somebody answers.
 * Only Germans and Austrians write it so: with "91 123 45 67 - 68", two numbers are meant.
 */
const extension = '(?:(?: - ?| ?– ?)(?:0(?![ ,]?\\d)|\\d{1,3}(?= ?$)))?'
const withExtension = `(?:${areaCode}\\d(?:[ .-]{0,2}\\d)*|\\(?(?=0|\\+4[39])\\+?${digits})${extension}`
/** What may be a phone number. A slash before it is taken in, see `afterSlash`. */
const rowOfDigits = RegExp(`${withExtension}|(?:/(?=[1-9]))?\\(?\\+?\\(?${digits}`, 'g')

/** Footers name the numbers of companies, licences, bank accounts and postcodes. Nobody can call those. */
const latinNames = [
  'VAT|EIN|Tax ID|(?:Company|[Cc]harity|Licen[cs]e)(?= ?[NnR#])|Registered in England(?: and Wales)?|ABN|ACN|ISBN',
  'USt-Id|St(?:euer)?\\.?-?(?:nummer|Nr)|UID|HRB|BLZ|Konto|CHE|SIRE[TN]|TVA|BTW|K[vV]K|IVA',
  'P\\.I\\.(?:V\\.?A)?|C\\.F\\.|CIF|NIF|NIPC?|REGON|KRS',
  'CVR|Org(?=\\.? ?[Nn])|Bankgiro|Plusgiro|Y-tunnus|IČO|CNPJ|CPF|CEP|CUIT|RUT|RUC|NIT|MST|STK|Mã số thuế|Số tài khoản',
  // Doctors and dentists must name theirs.
  'RPPS|ADELI|FINESS|LANR|BSNR|NPI|N?PWZ|[Cc]olegiad[oa](?: nº)?|AGB-code|BIG(?:-[a-z]+|(?= \\d{11}))',
  // Firms have such names, too, so what follows must look like a register's number.
  'REA(?=\\W{1,2}[A-Z]{2}\\W)',
  '(?:R\\.?C\\.?S\\.?(?: [A-Z][^\\d\\s]+)?|Sire[nt])(?=\\D{1,5}\\d{3}[ .]?\\d{3}[ .]?\\d{3}\\b)',
]
/** The word for "number". A firm's phone number may follow its name, too. */
const afterHebrew = "\\.?(?: מס(?:['׳]|פר))?(?!\\D{1,9}0\\d\\d?-)"
const otherNames = [
  'mã số thuế|số tài khoản|ИНН|КПП|ОГРН|ЄДРПОУ|Α\\.?Φ\\.?Μ|Γ\\.?Ε\\.?ΜΗ|खाता(?: संख्या)?',
  '〒|第|(?:法人|登録|許可|口座)番号|普通(?:預金)?|ICP[备備]|公网安[备備]|统一社会信用代码|統一編號|統編|[账帳][号號]',
  // But "בע״מ" is "Ltd."
  `(?:ח(?:["״.]|&quot;)?פ|(?:^|[^ב.])ע(?:["״.]|&quot;)[מר]|עוסק (?:מורשה|פטור)|עמותה(?: רשומה)?)${afterHebrew}`,
  `(?:רישיון(?: עסק)?|חשבון|מיקוד)${afterHebrew}`,
  '(?:س\\.ت|سجل تجاري|السجل التجاري|الضريبي|رقم الحساب|الرقم الوطني|ترخيص|الرمز البريدي)(?: رقم)?(?!\\D{1,9}0)',
  '(?:등록|사업자|신고|허가|계좌) ?번호|(?:은행|뱅크)(?= ?\\d{9})|ผู้เสียภาษี(?:อากร)?|เลขที่บัญชี|เลขทะเบียน',
]
/** "CHE" is one, but "CHEZ PAUL" is a restaurant. */
const name = `(?:\\b(?:${latinNames.join('|')})(?![A-Z]+\\b)|${otherNames.join('|')})`
/** "VAT Reg No: GB 123 4567 89" */
const afterName = '(?:[ .:：#]|-(?! )|[Nn][or]\\b|Reg\\b|[Nn]um[mb]er|[A-Z]){0,9}'

/**
 * What is no phone number, wherever it stands, in the order in which it is crossed out. Safari before 16.4 can't look
 * behind, so some take the sign before them along. Each pattern reads only a few signs before it gives up, or a long row
 * of digits would take minutes.
 */
const otherThings = {
  /** Of a page in the web */
  address: /\b(?:https?:|www\.)[^ ,|]+/g,
  /** "₦15000", "Rp 150.000", but not the end of "34 € 0341 123456" or "$$$ 212-555-0142" */
  priceAfterSign: /(?:^|[^\d \p{Sc}]) ?(?:\p{Sc}|\bRp\.?) ?\d[\d.,]*/gu,
  /** "12.500.000đ", and the end of "2500-3500 руб" */
  price:
    /\b(?:\d{1,3}(?:[ .]\d{3}){1,3}|\d{3,6}) ?(?:\p{Sc}(?! ?\d)|(?:đ|VNĐ|kr|руб|Kč|RSD|[Ee]uros?|Ft(?!\.? [A-Z]))(?!\p{L}))/gu,
  /** "VAT GB 123 4567 89" */
  namedNumber: RegExp(`${name}${afterName}(?!${areaCode})(?:\\d{7,}[\\d-]*|${digits})`, 'g'),
  /** "DE 123 456 789" in German imprints, and "ATU 12345678", whatever law or words stand before it */
  germanTaxNumber: /\b(?:DE [1-48]\d\d ?\d{3} ?\d{3}|ATU ?\d{8})\b(?! ?\d)/g,
  /** "DE89 3704 0044 0532 0130 00" */
  bankAccount: /\b[A-Z]{2}\d\d(?: ?[A-Z\d]{4}){2,7}(?: ?[A-Z\d]{1,3})?\b/g,
  /** Companies and bank accounts in Korea: "123-45-67890", "123456-01-123456" */
  koreanNumber: /(?:^|[^\w+-])[1-9]\d{2,5}-\d\d\d?-\d{5,6}\b/g,
  /** Numbers of taxpayers and registers: "27/123/45678", "2010/123456/07" */
  fileNumber: /(?:^|[^\d .+-]\.?) ?[1-9]\d{1,3}\/\d{3,6}\/\d{2,5}\b/g,
  /** "24.12.2026", "1. 9. 2026", "12/2026" */
  date: /(?:^|[^\d.+])\d\d?(?:([./-]) ?\d\d?\1 ?|\/)(?:19|20)\d\d\b/g,
  /** "2026-12-24" */
  dateFromYear: /(?:^|[^\d.+-])20\d\d([./-]) ?\d\d?\1 ?\d\d?\b/g,
  /** "2025/26", "2025/2026" */
  season: /\b20\d\d(?:\/(?:20)?\d\d)+\b/g,
  /** "08.00", "12.50", but not the pairs in "06 12.34.56.78" */
  timeOrPrice: /(?:^|[^\d.+])\d\d?\.\d\d(?!\.?\d)/g,
  /** "9:00", "8:30-5", "9時", "10~18" */
  clock: /\b[012]?\d ?(?::\d\d(?:-\d\d?(?::\d\d)?)?\b|[~〜～時时시点點])/g,
  /** "9-5", "9 – 17", "8-12 14-18", but not what begins like this and has more digits */
  hours: /(?:^|[^\w.+/-])\d(?:-| - | ?– ?)(?:1\d|2[0-4]|[1-9])(?: \d\d-\d\d)?(?! ?[.-]?(?:[1-9]|00)|\d)/g,
  /** "10 – 18 Uhr", "(10 – 18)". Two pairs as in "555 10-20" can end a phone number. */
  hoursFromTen: /\b[01]\d(?: - | ?– ?)(?:1\d|2[0-4])(?= ?(?:Uhr|uur|h\b|[),;|]|$))/g,
  /** "24/7" */
  allDay: /\b24\/7\b/g,
  /** "Springfield, IL 62704-1234", "São Paulo - SP, 01310-100" */
  postcodeOfState: /\b[A-Z]{2}(?:,| -)? \d{5}-\d{3,4}\b/g,
  /** "New York, NY 10001 212-555-0142", "105-0011 東京都" */
  postcode: /\b\d{5}(?:-\d{4})?(?= \(?\d{3}\)?[ .-]{1,2}\d{3}[ .-]\d{4})|\b\d{3}-\d{4}(?= ?[一-龠]{2,3}[都道府県])/g,
  /** "חיפה 3303123", but not "טלפון 8123456" */
  postcodeInIsrael:
    /(?:^|[^א-ת])(?![בהו]?(?:טל|נייד|פקס|חייגו|התקשרו|להזמנות|לפרטים))[א-ת]{2,12},? [1-9]\d{6}(?![\d-])/g,
  /** "Hall 5 0171/1234567" */
  houseNumber: RegExp(`(?:^|[^\\d ().+-]\\.?) ?\\d{1,4}(?=\\.? ${areaCode})`, 'g'),
  /** "020 7946 0142. 22 High Street" */
  nextSentence: /\. \d{1,6} ?[A-Za-z]/g,
  /** "030 901820/22 0171 1234567" */
  extension: /\/\d\d?(?=\. | \(?0\d\d)/g,
  /** "AB1234567", "1234567AB" */
  word: /\d{0,20}[A-Za-z_]\w*/g,
}

/** What a whole row of digits may be. Within a phone number, such groups come after others. */
const otherRows = {
  /** "4000-123 Porto" */
  postcode: /^[1-9]\d{3}-\d{3}$/,
  /** "2026-2027" */
  years: /^(?:19|20)\d\d-(?:19|20)\d\d(?!\d)/,
  /** "24.12.26" */
  shortDate: /^\d\d?\.\d\d?\.\d\d(?![.\d])/,
  /** "0900-1730" */
  hours: /^[01]\d(?:[03]0|15|45) ?[–-] ?[12]\d(?:[03]0|15|45)(?: [12]\d(?:[03]0|15|45))?$/,
  /** "1 250 000", "20.000.000". Others in groups of three, such as "67 123 456", are phone numbers in some countries. */
  amount: /^[1-9](?:[ .]\d{3}){2}$|^[1-9]\d{0,2}(?:[ .]000){2,}$/,
  /** What follows a slash would reach somebody else, unless it has its own area code. */
  afterSlash: /^\//,
}

/** The same text, as long as before, with one kind of space and hyphen. Japanese keyboards write wide ones. */
const plainlyWritten = (text: string): string => text.replace(/\s/g, ' ').replace(/[\u2010\u2011\uff0d\u30fc]/g, '-')

const withoutOtherThings = (text: string): string =>
  Object.values(otherThings).reduce((rest, thing) => rest.replace(thing, found => '|'.repeat(found.length)), text)

const phoneNumbers: Pattern = markup => {
  // Browser and server write a space that doesn't break as an entity, which would tear a number apart.
  const text = markup.replace(/&(?:nbsp|#160);/g, '\u00a0')
  // Most texts have few digits, and needn't be searched with all patterns.
  if (!/(?:\d\D{0,4}){7}/.test(text)) return [markup]
  const pieces: TextPiece[] = []
  let end = 0
  for (const { 0: row, index } of withoutOtherThings(plainlyWritten(text)).matchAll(rowOfDigits)) {
    const number = withoutHomeZero(row).replace(/[^\d+]/g, '')
    if (!/^\+?\d{7,15}$/.test(number) || Object.values(otherRows).some(other => other.test(row))) continue
    const found = text.slice(index, index + row.length)
    pieces.push(text.slice(end, index), { href: `tel:${number}`, 'data-content': found, 'data-type': 'phone' })
    end = index + row.length
  }
  return end ? [...pieces, text.slice(end)] : [markup]
}

/** From now on, phone numbers in texts become links on phones. */
export const addPhoneLinks = (): void => void (phoneLinks.pattern = phoneNumbers)

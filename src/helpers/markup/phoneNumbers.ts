// Tells phone numbers in texts from other digits.
import { withoutHomeZero } from '../addresses/linkAddresses'
import { type Pattern, phoneLinks } from './impliedLinks'

/** Times and prices ("08.00-12.30"), dates ("24.12.2026", "2026-12-24") and years ("2026-2027") in a row of digits. */
const timeOrPrice =
  /(?:^|[^+.\d])(?:\d\d?\.\d\d|(?:\d\d?([.-])\s?\d\d?\1\s?|(?:19|20)\d\d-)(?:19|20)\d\d|20\d\d([.-])\s?\d\d?\2\s?\d\d?)(?![.\d])/
/** "24.12.26". Within a phone number, such groups come after others. "8-12 14-18" is open twice a day. */
const shortDateOrHours = /^(?:\d\d?\.\d\d?\.\d\d(?![.\d])|\d\d?-\d\d?\s\d\d?-\d\d?$)/
/** "0900-1730", "0900 – 1730" */
const plainHours = /^[01]\d(?:[03]0|15|45)\s?[–-]\s?[12]\d(?:[03]0|15|45)(?:\s[12]\d(?:[03]0|15|45))?$/
/** "1 250 000", "20.000.000". Others in groups of three, such as "67 123 456", are phone numbers in some countries. */
const largeNumber = /^[1-9](?:[\s.]\d{3}){2}$|^[1-9]\d{0,2}(?:[\s.]000){2,}$/

/**
 * "0171/", "+49 30 / ", "06221 - ". The end of "250.000 – 300.000" looks like a short area code, so more digits must
 * follow there. After a short area code or a month comes no year or day.
 */
const areaBeforeSlash =
  /\(?(?:(?:\+|00)\d\d\s?(?:\(0\)\s?)?|0)(?:\d{2,4}\)?\s?\/\s?|\d{2}(?:\d{1,2}|(?=\)?\s?[–-]\s?(?:\d[\s.-]?){7}))\)?(?:\s?–\s?|\s-\s)(?!0|\d\d?(?:[\s.]\d{3})+(?![\s.-]?\d))|\d\/(?=\d{3}))(?!(?:19|20)\d\d(?!\d))/
/** "P.IVA 12345678901", "Company No. 01234567": footers name the numbers of companies, which nobody can call. */
const companyNumber =
  /(?:(?:VAT|IVA|TVA|BTW|SIRE[TN]|KvK|CVR|ABN|CNPJ|NIPC?|NIF|REGON|CHE|ISBN)\b[\s.:A-Z-]{0,5}|(?:Company|[Cc]harity|Org)\.?\s?(?:[Nn][or]|number)\b[\s.:]{0,3})(?=\d)/
/** What stands before the numbers of companies, licences, bank accounts and postcodes in other scripts. */
const otherNames = [
  '〒|(?:法人|登録|許可|口座)番号|普通|(?:ICP|公网安)[备備]|统一社会信用代码|統一編號|統編|[账帳][号號]',
  '(?:등록|사업자|신고|허가|계좌)\\s?번호',
  // Banks have phones, too.
  '(?:은행|뱅크)(?!\\s?(?:0\\d\\d?-\\d{3,4}|1[568]\\d\\d)-\\d{4}(?![\\d-]))',
  'ผู้เสียภาษี(?:อากร)?|เลขที่บัญชี|เลขทะเบียน',
  '[Mm]ã số thuế|MST|STK|[Ss]ố tài khoản',
  'Α\\.?Φ\\.?Μ\\.?|Γ\\.?Ε\\.?ΜΗ\\.?|खाता(?: संख्या)?',
]
const otherNumber = `(?:${otherNames.join('|')})[\\s.:：]{0,3}(?=\\d)`
/** Companies in Korea must show their number: "123-45-67890". */
const koreanCompany = /^\d{3}-\d\d-\d{5}$/
/** "New York, NY 10001 212-555-0142", "105-0011 東京都" */
const postcode = /\d{5}\s\(?\d{3}\)?[\s.-]{1,2}\d{3}[\s.-]\d{4}|\d{3}[-‐－ー]\d{4}\s?[一-龠]{2,3}[都道府県]/

/**
 * "020 7946 0142 (9-5)", "020 7946 0142. 22 High Street": hours or another sentence. With their digits, the number would
 * reach somebody else. Two pairs as in "555 10-20" can end a number.
 */
const afterPhone =
  /(?:\.?\s|\s?\()(?:[012]?\d[.:]\d\d\s?[–-]|(?:[012]?\d(?:\s[–-]|–)\s?|\d-)(?:1\d|2[0-4]|[1-9])(?![\s.-]{0,2}\d))|\.\s\d+\s?[A-Za-z]/

/** "1588-1234 10:00~18:00", "0120-123-456 (24時間)": these signs are in no phone number, however short it is. */
const clockTime = '(?:\\s|\\s?\\()[012]?\\d(?::\\d\\d|\\s?[~〜～時时시点點])'
/** "12.500.000đ" */
const dong = '\\s?[đ₫](?:[\\s.,;/)–-]|$)'

/** Word processors have a hyphen that doesn't break, and Japanese keyboards write wide ones. */
const hyphens = '\\u2010\\u2011\\uff0d\\u30fc-'

/**
 * A phone number has 7 to 15 digits. The pattern takes in longer rows and the letters of bank accounts, so that no part of
 * one is taken for a number. After a slash, only what has its own area code is one: the rest would reach somebody else.
 */
const phoneNumbers: Pattern = {
  hint: /\d/,
  text: new RegExp(
    `(^|[^\\w+/]|/(?=[+(0])|\\w(?=\\+))(${areaBeforeSlash.source}` +
      `\\d(?:(?!${afterPhone.source})[\\s.${hyphens}]{0,2}\\d){3,}(?!\\w)|` +
      `(?:${companyNumber.source}|${otherNumber}|[A-Z]{2}(?:\\d\\d\\s[A-Z]{4}\\s)?)?(?!${postcode.source})` +
      `\\+?\\(?\\d(?:(?!\\s24/7|${clockTime})[\\s().${hyphens}]{0,2}\\d){6,8}` +
      `(?:(?!\\s24/7|${clockTime}|${afterPhone.source})[\\s().${hyphens}]{0,2}\\d)*(?!\\w|${dong}))`,
  ),
  link(found) {
    const number = withoutHomeZero(found).replace(/[^\w+]/g, '')
    const plain = found.replace(RegExp(`[${hyphens}]`, 'g'), '-')
    const isOther = [timeOrPrice, shortDateOrHours, plainHours, largeNumber, koreanCompany, /^[^+(\d]/].some(pattern =>
      pattern.test(plain),
    )
    return /^\+?\d{7,15}$/.test(number) && !isOther
      ? { href: `tel:${number}`, 'data-content': found, 'data-type': 'phone' }
      : undefined
  },
}

/** From now on, phone numbers in texts become links on phones. */
export const addPhoneLinks = (): void => void (phoneLinks.pattern = phoneNumbers)

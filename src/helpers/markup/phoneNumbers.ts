// Tells phone numbers in texts from other digits.
import { type Pattern, phoneLinks } from './impliedLinks'

/** Times and prices ("08.00-12.30"), dates ("24.12.2026", "2026-12-24") and years ("2026-2027") in a row of digits. */
const timeOrPrice =
  /(?:^|[^+.\d])(?:\d\d?\.\d\d|(?:\d\d?([.-]) ?\d\d?\1 ?|(?:19|20)\d\d-)(?:19|20)\d\d|20\d\d-\d\d-\d\d)(?![.\d])/
/** "24.12.26". Within a phone number, such groups come after others. */
const shortDate = /^\d\d?\.\d\d?\.\d\d(?![.\d])/

/**
 * A phone number has 7 to 15 digits. The pattern takes in longer rows and the letters of bank accounts, so that no part of
 * one is taken for a number.
 */
const phoneNumbers: Pattern = {
  hint: /\d/,
  text: /(^|[^\w+])((?:[A-Z]{2}(?:\d\d [A-Z]{4} )?)?\+?\(?\d(?:[\s().-]{0,2}\d){6,})(?!\w)/,
  link(found) {
    const number = found.replace(/[^\d+A-Z]/g, '')
    return /^\+?\d{7,15}$/.test(number) && !timeOrPrice.test(found) && !shortDate.test(found)
      ? { href: `tel:${number}`, 'data-content': found, 'data-type': 'phone' }
      : undefined
  },
}

/** From now on, phone numbers in texts become links on phones. */
export const addPhoneLinks = (): void => void (phoneLinks.pattern = phoneNumbers)

// Secrets in addresses, and in what the site tells of its visitors: keys to somebody's account, mail addresses and phone
// numbers. They are known by their names and their form, so all other words arrive as they were said.
import { decoded } from './address'

const mailAddress = /[^\s/?&=#](?:@|%40)[\w-]+\.\w/i
/** Whether a named value is secret. A phone is one only by its number: "headphones=wireless" isn't. */
export const isSecret = (name: string, value: string): boolean =>
  value !== '' &&
  (/token|password|^instance$/i.test(name) || (/phone/i.test(name) && value.replace(/\D/g, '').length > 5))

function isSecretPair(pair: string): boolean {
  const [name = '', ...value] = pair.split('=')
  return isSecret(name.replace(/.*\//s, ''), value.join('='))
}

/** Whether an address contains a secret, also as part of another address. */
export const holdsSecret = (address: string): boolean =>
  mailAddress.test(address) ||
  address
    .split(/[?&;#]/)
    .flatMap(part => decoded(part).split(/[?&;#]/))
    .some(isSecretPair)

/** What of a page's query may stand in the addresses of the next ones, too. */
export const openParams = (query: Readonly<Record<string, string>>): Record<string, string> =>
  Object.fromEntries(Object.entries(query).filter(([name, value]) => !holdsSecret(`${name}=${value}`)))

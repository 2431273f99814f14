// Secrets in addresses, and in what the site tells of its visitors: keys to somebody's account, mail addresses and phone
// numbers. They are known by their names and their form, so all other words arrive as they were said.
import { omit } from 'es-toolkit'
import { decoded } from './address'

/** "Lamp 5W@12.5V" is none. */
const mailAddress = /[^\s/?&=#]@[\p{L}\d.-]+\.\p{L}{2}/u
/** Whether a named value is secret. A phone is one only by its number: "headphones=wireless" isn't. */
export const isSecret = (name: string, value: string): boolean =>
  value !== '' &&
  (/token|password|^instance$/i.test(name) || (/phone/i.test(name) && value.replace(/\D/g, '').length > 5))

function isSecretPair(pair: string): boolean {
  const [name = '', ...value] = pair.split('=')
  return isSecret(name.replace(/.*\//s, ''), value.join('='))
}

const partsOf = (text: string): string[] => text.split(/[?&;#]/)
const decodedParts = (text: string): string[] => partsOf(text).map(decoded)

/** Whether an address contains a secret, also as part of another address. What stands there is encoded twice. */
export const holdsSecret = (address: string): boolean =>
  decodedParts(address)
    .flatMap(decodedParts)
    .flatMap(partsOf)
    .some(part => mailAddress.test(part) || isSecretPair(part))

type Params = Readonly<Record<string, string>>
const open = new WeakMap<Params, Params>()
/** What of a page's query may stand in the addresses of other pages, too. Each link asks, so it is worked out once. */
export function openParams(query: Params): Params {
  const known = open.get(query)
  if (known) return known
  const secrets = Object.keys(query).filter(name => holdsSecret(`${name}=${query[name]}`))
  const rest = secrets.length ? omit(query, secrets) : query
  open.set(query, rest)
  return rest
}

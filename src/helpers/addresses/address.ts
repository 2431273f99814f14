// Takes addresses apart, puts them together, and compares them.
import type { ParsedUrl } from '../../page/records'

/** The parsed address, or `undefined` if it isn't absolute. With a base, relative addresses work too. */
export function toUrl(text: string | undefined | null, base?: string): URL | undefined {
  try {
    return new URL(text ?? '', base)
  } catch {
    return undefined
  }
}

/** Takes an address apart. If it isn't absolute, the fields for protocol and host are empty. */
export function parseUrl(address: string): ParsedUrl {
  const url = toUrl(address)
  if (!url) return { full: address, protocol: '', host: '', hostname: '', port: '', ...partsOf(address) }
  const { protocol, host, hostname, port, pathname, search, hash } = url
  return { full: address, protocol, host, hostname, port, path: pathname, search, hash, query: queryOf(search) }
}

/** Path, query and fragment of any text. */
const parts = /^([^?#]*)(\?[^#]*)?(#.*)?$/s

function partsOf(address: string): Pick<ParsedUrl, 'path' | 'search' | 'hash' | 'query'> {
  const [, path = '', search = '', hash = ''] = parts.exec(address) ?? []
  return { path, search, hash, query: queryOf(search) }
}

/** The parameters of a query by name. A value with a broken escape stays as it was typed. */
export const queryOf = (search: string): Record<string, string> =>
  Object.fromEntries(
    search
      .replace(/^\?/, '')
      .split('&')
      .filter(Boolean)
      .map(pair => {
        const [name = '', ...rest] = pair.split('=')
        return [decoded(name), decoded(rest.join('=').replaceAll('+', ' '))]
      }),
  )

export function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/**
 * Replaces half an emoji, as shortened texts may contain, by the sign for "unknown": encoding it would throw an error.
 */
export const wellFormed = (text: string): string => text.replace(/\p{Surrogate}/gu, '\uFFFD')
export const encoded = (text: string | number | boolean): string => encodeURIComponent(wellFormed(String(text)))

/** The encoded parts of a path. "." and ".." are left out, because they would lead to another folder. */
export const encodedPath = (path: readonly string[]): string[] =>
  path.filter(part => part !== '.' && part !== '..').map(encoded)

/**
 * A route as part of a path. Applications tell theirs as people write it, or as it stands in an address: each name is
 * encoded once.
 */
export const encodedRoute = (route: string): string => encodedPath(route.split('/').map(decoded)).join('/')

export type Query = Readonly<Record<string, string | number | boolean | null | undefined>>

/** A query string with encoded names and values. Parameters without a value are left out. */
export const toQueryString = (query: Query): string =>
  Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encoded(name)}=${encoded(value!)}`)
    .join('&')

/** Joins parts of an address with exactly one "/" between them. */
export const joinURL = (first: string, ...pieces: string[]): string =>
  pieces.reduce((address, piece) => `${address.replace(/\/$/, '')}/${piece.replace(/^\//, '')}`, first)

/** Builds an address. Each part of the path is encoded, and so is the query. */
export function address(base: string, path: readonly string[] = [], query: Query = {}): string {
  const text = toQueryString(query)
  const whole = path.length ? joinURL(base, encodedPath(path).join('/')) : base
  return text ? `${whole}${whole.includes('?') ? '&' : '?'}${text}` : whole
}

/** Sets query parameters of an address. Those given as null or undefined are removed. */
export function setUrlParams(full: string, query: Query): string {
  const [, place = '', , fragment = ''] = parts.exec(full) ?? []
  return address(place, [], { ...parseUrl(full).query, ...query }) + fragment
}

export const withoutProtocol = (full: string): string => full.replace(/^https?:\/\//, '')

/** Whether two addresses are equal, apart from a "/" at the end and capital letters. */
export const isSamePlace = (first: string, second: string | undefined): boolean =>
  second !== undefined && first.replace(/\/+$/, '').toLowerCase() === second.replace(/\/+$/, '').toLowerCase()

/** Protocol, host and the first segments of the path. */
export const getBaseUrlWithPath = ({ protocol, host, path }: ParsedUrl, segments: number): string =>
  [`${protocol}//${host}`, ...path.split('/').filter(Boolean).slice(0, segments)].join('/')

/** Whether an address names a host. */
export const isExternalUrl = (text: string): boolean => /^(https?:)?\/\//i.test(text)
export const isValidUrl = (text: string): boolean => /^https?:\/\//i.test(text) && toUrl(text) !== undefined

const escaped = (text: string): string => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** Sets a parameter in the query of an address. Without a value the parameter is removed. */
export function updateQueryStringParameter(address: string, name: string, value?: string): string {
  const [front = '', fragment = ''] = address.split(/(?=#)/)
  const [place = '', ...rest] = front.split('?')
  const key = encoded(name)
  const others = rest.join('?').split(/[&;]/).filter(Boolean)
  const at = others.findIndex(pair => new RegExp(`^${escaped(key)}=`, 'i').test(pair))
  const pair = value ? [`${key}=${encoded(value)}`] : []
  const next = at < 0 ? [...others, ...pair] : [...others.slice(0, at), ...pair, ...others.slice(at + 1)]
  return `${place}${next.length ? `?${next.join('&')}` : ''}${fragment}`
}

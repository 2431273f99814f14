// Addresses: taken apart, put together, compared.
import type { ParsedUrl } from '../../page/records'

/** An absolute address, or nothing. With a base, relative ones count too. */
export function toUrl(text: string | undefined | null, base?: string): URL | undefined {
  try {
    return new URL(text ?? '', base)
  } catch {
    return undefined
  }
}

/** Takes an absolute address apart. Anything else gives a record with what can be told of it. */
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

/** A value that is no valid encoding stays as it was typed. */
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

/** Half an emoji, as cut texts have it, has no encoding: the sign for "unknown" takes its place. */
export const wellFormed = (text: string): string => text.replace(/\p{Surrogate}/gu, '\uFFFD')
export const encoded = (text: string | number | boolean): string => encodeURIComponent(wellFormed(String(text)))

/** The parts of a path. "." and ".." would lead out of their folder, however they are written: they are left out. */
export const encodedPath = (path: readonly string[]): string[] => path.filter(part => part !== '.' && part !== '..').map(encoded)

type Query = Readonly<Record<string, string | number | boolean | null | undefined>>

/** Names and values, encoded. What is absent stays out. */
export const toQueryString = (query: Query): string =>
  Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encoded(name)}=${encoded(value!)}`)
    .join('&')

/** One "/" between neighbours. */
export const joinURL = (first: string, ...pieces: string[]): string =>
  pieces.reduce((address, piece) => `${address.replace(/\/$/, '')}/${piece.replace(/^\//, '')}`, first)

/** Builds an address. Each part of the path is encoded, and so is the query. */
export function address(base: string, path: readonly string[] = [], query: Query = {}): string {
  const text = toQueryString(query)
  const whole = path.length ? joinURL(base, encodedPath(path).join('/')) : base
  return text ? `${whole}${whole.includes('?') ? '&' : '?'}${text}` : whole
}

/** What is given as absent leaves the address. */
export function setUrlParams(full: string, query: Query): string {
  const [, place = '', , fragment = ''] = parts.exec(full) ?? []
  return address(place, [], { ...parseUrl(full).query, ...query }) + fragment
}

export const withoutProtocol = (full: string): string => full.replace(/^https?:\/\//, '')

/** The same place, whatever stands behind the last "/" and however the host is written. */
export const isSamePlace = (first: string, second: string | undefined): boolean =>
  second !== undefined && first.replace(/\/+$/, '').toLowerCase() === second.replace(/\/+$/, '').toLowerCase()

/** Protocol, host and the first segments of the path. */
export const getBaseUrlWithPath = ({ protocol, host, path }: ParsedUrl, segments: number): string =>
  [`${protocol}//${host}`, ...path.split('/').filter(Boolean).slice(0, segments)].join('/')

/** Names its own scheme and host. */
export const isExternalUrl = (text: string): boolean => /^(https?:)?\/\//i.test(text)
export const isValidUrl = (text: string): boolean => /^https?:\/\//i.test(text) && toUrl(text) !== undefined

const escaped = (text: string): string => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** Without a value the parameter goes. */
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

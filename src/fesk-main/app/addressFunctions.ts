// Addresses, as the viewer's values and features ask for them by name.

export const isHttps = (address: string): boolean => /^https:/i.test(address)

export const stringifyQuery = (query: Record<string, unknown>): string =>
  Object.entries(query)
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&')

/** Values stay encoded. */
export const parseQueryParams = (query: string): Record<string, string | undefined> =>
  Object.fromEntries(query.split('&').map(pair => pair.split('=') as [string, string?]))

export const setProtocol = (address: string, protocol: string): string =>
  address && address.replace(/https?:/, () => protocol)

const escaped = (text: string): string => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** Without a value the parameter goes. */
export function updateQueryStringParameter(address: string, name: string, value?: string): string {
  const [front = '', fragment = ''] = address.split(/(?=#)/)
  const [place = '', ...rest] = front.split('?')
  const key = encodeURIComponent(name)
  const others = rest.join('?').split(/[&;]/).filter(Boolean)
  const at = others.findIndex(pair => new RegExp(`^${escaped(key)}=`, 'i').test(pair))
  const pair = value ? [`${key}=${encodeURIComponent(value)}`] : []
  const next = at < 0 ? [...others, ...pair] : [...others.slice(0, at), ...pair, ...others.slice(at + 1)]
  return `${place}${next.length ? `?${next.join('&')}` : ''}${fragment}`
}

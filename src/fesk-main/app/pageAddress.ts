// What the page's address asks of the viewer: switches for developers and for the editor.
import { toUrl } from '../../coreUtils/address'

export interface QueryReader {
  /** The first one of that name, or an empty text. */
  getParameterByName(name: string): string
  isParameterTrue(name: string): boolean
}

export function createQueryReader(address: string): QueryReader {
  const query = new URLSearchParams(toUrl(address)?.search)
  const getParameterByName = (name: string): string => query.get(name) ?? ''
  return { getParameterByName, isParameterTrue: name => getParameterByName(name) === 'true' }
}

const isLocal = (address: string): boolean => toUrl(address)?.hostname === 'localhost'

export function flagsOf({ getParameterByName: valueOf, isParameterTrue }: QueryReader) {
  const isqa = valueOf('isqa')
  return {
    isDebug:
      Boolean(valueOf('debug')) ||
      isParameterTrue('ssrDebug') ||
      isParameterTrue('nebrinDebug') ||
      isLocal(valueOf('FeskSource')),
    isQA: isqa !== '' && isqa !== 'false',
    /** The page stands inside the editor. */
    isDS: isParameterTrue('isEdited') || isParameterTrue('ds'),
  }
}

// ---- Addresses, as the viewer's values ask for them by name

const escaped = (text: string): string => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

export const addressFunctions = {
  isHttps: (address: string): boolean => /^https:/i.test(address),

  stringifyQuery: (query: Record<string, unknown>): string =>
    Object.entries(query)
      .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
      .join('&'),

  /** Values stay encoded. */
  parseQueryParams: (query: string): Record<string, string | undefined> =>
    Object.fromEntries(query.split('&').map(pair => pair.split('=') as [string, string?])),

  /** The name is found in any case, the value stays encoded. */
  getQueryParamValue(address: string, name: string): string | undefined {
    const [, query = ''] = /\?([^#]*)/.exec(address) ?? []
    return query
      .split('&')
      .map(pair => pair.split('='))
      .find(([key]) => key!.toLowerCase() === name.toLowerCase())?.[1]
  },

  setProtocol: (address: string, protocol: string): string => address && address.replace(/https?:/, () => protocol),

  /** Without a value the parameter goes. */
  updateQueryStringParameter(address: string, name: string, value?: string): string {
    const [front = '', fragment = ''] = address.split(/(?=#)/)
    const [place = '', ...rest] = front.split('?')
    const key = encodeURIComponent(name)
    const others = rest.join('?').split(/[&;]/).filter(Boolean)
    const at = others.findIndex(pair => new RegExp(`^${escaped(key)}=`, 'i').test(pair))
    const pair = value ? [`${key}=${encodeURIComponent(value)}`] : []
    const next = at < 0 ? [...others, ...pair] : [...others.slice(0, at), ...pair, ...others.slice(at + 1)]
    return `${place}${next.length ? `?${next.join('&')}` : ''}${fragment}`
  },

  /** Without a new host the first label becomes "www". */
  updateHost: (host: string, address: string, newHost?: string): string =>
    address.replace(host, () => newHost || host.replace(/^[^.]+/, DEFAULT_SUB_DOMAIN)),
}
const DEFAULT_SUB_DOMAIN = 'www'

// Functions for addresses. Features and values of the view model call them by these names.
import { encoded } from '../../helpers/addresses/address'

export const isHttps = (address: string): boolean => /^https:/i.test(address)

export const stringifyQuery = (query: Record<string, unknown>): string =>
  Object.entries(query)
    .map(([name, value]) => `${name}=${encoded(String(value))}`)
    .join('&')

/** Parses a query into a record. The values stay encoded. */
export const parseQueryParams = (query: string): Record<string, string | undefined> =>
  Object.fromEntries(query.split('&').map(pair => pair.split('=') as [string, string?]))

export const setProtocol = (address: string, protocol: string): string => address.replace(/^https?:/, () => protocol)

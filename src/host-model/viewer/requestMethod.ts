// The way external packages send requests: with one record of options, which also holds the callbacks for the answer.
import { isPlainObject } from 'es-toolkit'
import { address, toQueryString } from '../../helpers/addresses/address'
import { type RequestOptions as AjaxOptions, createAjaxLibrary } from '../../helpers/requests'
import type { BodyType, FetchFunction } from '../services'

const JSON_TYPE = 'application/json'

function headersOf({ headers = {}, contentType, data, type = 'GET' }: AjaxOptions): Record<string, string> {
  const fallback = data || type === 'GET' || type === 'DELETE' ? undefined : JSON_TYPE
  const content = headers['Content-Type'] ?? contentType ?? fallback
  return {
    ...headers,
    ...(content && { 'Content-Type': content }),
    ...(content?.includes(JSON_TYPE) && !headers['Accept'] && { Accept: JSON_TYPE }),
  }
}

type Pairs = Record<string, string>

/** The request for such options. A GET has no body, so its data goes into the address. */
function requestOf(options: AjaxOptions): [address: string, request: RequestInit] {
  const { url, type = 'GET', data, xhrFields } = options
  const headers = headersOf(options)
  const credentials = (xhrFields as { withCredentials?: boolean } | undefined)?.withCredentials && 'include'
  const request: RequestInit = { method: type, headers, ...(credentials && { credentials }) }
  if (data === undefined) return [url, request]
  if (type === 'GET') return [isPlainObject(data) ? address(url, [], data as Pairs) : url, request]
  const isJson = headers['Content-Type']?.includes(JSON_TYPE)
  const encoded = () => (isJson ? JSON.stringify(data) : new URLSearchParams(toQueryString(data as Pairs)))
  return [url, { ...request, body: isPlainObject(data) ? encoded() : (data as BodyInit) }]
}

/** Adds the text of a failed response to it. */
const withText = async (failure: unknown): Promise<unknown> =>
  failure instanceof Response ? Object.assign(failure, { response: await failure.clone().text() }) : failure

export function createRequestLibrary(fetch: FetchFunction) {
  const library = createAjaxLibrary()
  library.register(async options => {
    const { dataType, success, error } = options
    try {
      const answer = await fetch(...requestOf(options), dataType as BodyType | undefined)
      success?.(answer)
    } catch (failure) {
      if (error) error(await withText(failure))
      else console.error(failure)
    }
  })
  return library
}

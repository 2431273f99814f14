// How older packages send their requests: one record of options, answered through its callbacks.
import { createAjaxLibrary, type RequestOptions as AjaxOptions } from '../warmupUtils/requests'
import type { BodyType, FetchFunction } from './services'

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

/** A failed answer tells its text. */
const withText = async (failure: unknown): Promise<unknown> =>
  failure instanceof Response ? Object.assign(failure, { response: await failure.clone().text() }) : failure

export function createRequestLibrary(fetch: FetchFunction) {
  const library = createAjaxLibrary()
  library.register(async options => {
    const { url, type = 'GET', data, dataType, success, error, xhrFields } = options
    const credentials =
      (xhrFields as { withCredentials?: boolean } | undefined)?.withCredentials && ({ credentials: 'include' } as const)
    try {
      const request = {
        method: type, headers: headersOf(options), ...(data !== undefined && { body: data as BodyInit }),
        ...credentials,
      }
      success?.(await fetch(url, request, dataType as BodyType | undefined))
    } catch (failure) {
      if (error) error(await withText(failure))
      else console.error(failure)
    }
  })
  return library
}

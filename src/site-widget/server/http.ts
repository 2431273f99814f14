// Requests to the services of the chat. They are all at the frame's own origin.
import { type Query, toQueryString, toUrl } from '../../helpers/addresses/address'
import { isRecord, parseJson } from '../../helpers/records'
import { readInstance } from '../../helpers/visitor/instance'
import type { LanguageSettings } from '../start/page'

/** A request that was refused, or that got no answer. Then the status is 0. */
export class RequestFailure extends Error {
  constructor(
    path: string,
    readonly status: number,
    /** Whether the same request may succeed later. */
    readonly isPassing = status === 0 || status === 408 || status === 429 || status >= 500,
    options?: ErrorOptions,
  ) {
    super(status ? `${path} has answered with status ${status}.` : `${path} can't be reached.`, options)
  }
}

export interface RequestOptions {
  query?: Query
  /** A record is sent as JSON. */
  body?: object | FormData | string
  headers?: Readonly<Record<string, string>>
  /** The size of what is sent, in bytes, if that may take long. */
  size?: number
}
export type Http = (method: string, path: string, options?: RequestOptions) => Promise<unknown>

/** The services answer in this language. */
export function linguistHeader(instance: string, settings: LanguageSettings): string | undefined {
  const instanceId = readInstance(instance)?.['instanceId']
  const { lang, dateNumberFormat, isPrimaryLanguage } = settings
  return instanceId ? [lang, dateNumberFormat, isPrimaryLanguage, instanceId].join('|') : undefined
}

/** After so many milliseconds, a request counts as failed. */
const PATIENCE = 30_000
/** Files get more time: the slowest line that still counts as one carries so many bytes in a millisecond. */
const SLOWEST = 5

const isPage = /^\s*<(?:!doctype|html)\b/i

export function createHttp(
  { fetch, location }: Pick<typeof globalThis, 'fetch'> & { location: Pick<Location, 'origin'> },
  instance: string,
  languages: LanguageSettings,
): Http {
  const linguist = linguistHeader(instance, languages)
  return async (method, path, { query = {}, body, headers, size = 0 } = {}) => {
    const url = toUrl(path, location.origin)
    if (!url) throw new Error(`"${path}" is no address.`)
    const isOurs = url.origin === location.origin && url.pathname.startsWith('/_api/')
    const text = toQueryString(query)
    const unreachable = (cause: unknown): never => {
      throw new RequestFailure(url.pathname, 0, true, { cause })
    }
    const isJson = isRecord(body) && !(body instanceof FormData)
    const answer = await fetch(url.href + (text && `${url.search ? '&' : '?'}${text}`), {
      method,
      signal: AbortSignal.timeout?.(PATIENCE + Math.round(size / SLOWEST)),
      headers: {
        ...(isJson && { 'content-type': 'application/json' }),
        ...(isOurs && { 'X-Quv-Client-Artifact-Id': 'chat-widget', ...(linguist && { 'x-quv-linguist': linguist }) }),
        ...headers,
      },
      ...(body !== undefined && { body: isJson ? JSON.stringify(body) : (body as BodyInit) }),
    }).catch(unreachable)
    const received = await answer.text().catch(unreachable)
    if (!answer.ok) throw new RequestFailure(url.pathname, answer.status)
    // The login page of a hotel's network, which answers in place of the service until the visitor has signed in.
    if (isPage.test(received)) unreachable(new Error('A page came in place of the answer.'))
    return unwrapped(parseJson(received) ?? received, url.pathname)
  }
}

/** Many services put their data into an envelope, and refusals too. */
function unwrapped(data: unknown, path: string): unknown {
  if (!isRecord(data)) return data
  if (data['success'] === false) throw new RequestFailure(path, 500, false)
  if (data['success'] !== true || data['payload'] === undefined) return data
  const { payload, success, errorCode, errorDescription, ...rest } = data
  return isRecord(payload) || payload === null ? { ...rest, ...payload } : payload
}

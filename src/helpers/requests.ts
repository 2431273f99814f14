// The request functions for external packages. The host registers the function that sends the requests.
import { omitBy } from 'es-toolkit'

export interface RequestOptions {
  url: string
  type?: string
  data?: unknown
  dataType?: string
  contentType?: string
  processData?: boolean
  asForm?: boolean
  headers?: Record<string, string>
  success?: (answer: unknown) => void
  error?: (failure: unknown) => void
  [option: string]: unknown
}
type Send = (options: RequestOptions) => unknown

export function createAjaxLibrary() {
  let send: Send = () => {
    throw new Error('There is no function that sends requests yet. Call register with one first.')
  }
  return {
    register(method: Send): void {
      if (typeof method !== 'function') throw new Error('ajaxMethod must be a function')
      send = method
    },
    ajax: (options: RequestOptions): unknown => send({ ...options, ...encoding(options) }),
    get: (
      url: string | RequestOptions,
      data?: unknown,
      success?: RequestOptions['success'],
      dataType?: string,
    ): unknown =>
      send(
        typeof url === 'object' ? url : { url, ...omitBy({ data, success, dataType }, value => value === undefined) },
      ),
  }
}

function encoding({ asForm, type, dataType, data, contentType }: RequestOptions): Partial<RequestOptions> {
  if (asForm) return { contentType: 'application/x-www-form-urlencoded' }
  if (type !== 'POST' || dataType !== 'json' || typeof data !== 'object' || data === null) return {}
  return {
    data: JSON.stringify(data),
    contentType: contentType ?? 'application/json; charset=utf-8',
    processData: false,
  }
}

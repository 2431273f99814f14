// The ways to send a request from a page, frame or worker. Each rejects if the request could not be sent.
import { APINotSupportedError } from './constants'
import { globalScope, isWebWorker } from './environment'

type Fields = Readonly<Record<string, unknown>>
type Method = 'GET' | 'POST'

const failure = (way: string): Error => new Error(`Transport Error: Cannot send bi using ${way}`)

export const hasBeaconSend = (): boolean => typeof globalScope()['navigator']?.sendBeacon === 'function'
/**
 * False means that the browser has no beacons or refused to queue this one, for example because
 * too much data is waiting. True means queued, not delivered.
 */
export const sendBeacon = (address: string, body?: string): boolean =>
  hasBeaconSend() && navigator.sendBeacon(address, body)

/**
 * A single event already has its fields in the query of the address, so only a batch gets a body.
 */
export async function beaconTransport(address: string, fields: Fields, isBatch: boolean): Promise<void> {
  if (!sendBeacon(address, isBatch ? JSON.stringify(fields) : undefined)) throw failure('beacon')
}

export const pixelTransport = (address: string, image: HTMLImageElement = new Image(0, 0)): Promise<void> =>
  new Promise((resolve, reject) => {
    // The handlers are set before src, because setting src starts the request.
    image.onload = () => resolve()
    image.onerror = () => reject(failure('pixel'))
    image.src = address
  })

export async function fetchTransport(address: string, fields: Fields, method: Method = 'GET'): Promise<void> {
  // Read as a property, so that a missing fetch gives undefined and the error that makes request
  // try XHR, instead of a ReferenceError.
  const { fetch } = globalScope()
  if (!fetch) throw new APINotSupportedError('fetch')
  // With keepalive, a single event's request may outlast the page.
  const body = method === 'POST' ? { body: JSON.stringify(fields) } : { keepalive: true }
  const { ok, status } = await fetch(address, { method, credentials: 'include', ...body })
  // Fetch also resolves for answers such as 404 or 500, so the status has to be checked.
  if (!ok) throw failure(`fetch. Status: ${status}`)
}

export const xhrTransport = (address: string, fields: Fields, method: Method = 'GET'): Promise<void> =>
  new Promise((resolve, reject) => {
    const request = new XMLHttpRequest()
    // Fires for an answer with whatever status, so unlike with fetch, a 500 counts as sent here.
    request.onload = () => resolve()
    request.onerror = () => reject(failure('xhr.'))
    request.open(method, `${location.protocol}${address}`)
    // Sends cookies to another origin too, like credentials: 'include' does for fetch.
    request.withCredentials = true
    request.send(method === 'POST' ? JSON.stringify(fields) : undefined)
  })

type Post = (message: unknown, target?: string) => unknown

/**
 * In a worker, the second argument of postMessage would be a list of objects to transfer, so the
 * target is given only outside of one. The call sets this to the global object, because the
 * function was taken off it.
 */
export const postMessageTransport = (message: unknown, post: Post = globalScope()['postMessage']): unknown =>
  isWebWorker() ? post.call(globalThis, message) : post.call(globalThis, message, '*')

// Publishers: they turn an event or a batch into a request to the reporting service.
import { encoded, withoutProtocol } from '../../../helpers/addresses/address'
import { rareSettings } from '../../../helpers/rareSettings'
import { own } from '../../../helpers/records'
import type { Batch } from './batch'
import { APINotSupportedError, biLoggerConstants, type PublishMethod, PublishMethods } from './constants'
import { isWebWorker } from './environment'
import { beaconTransport, fetchTransport, pixelTransport, postMessageTransport, xhrTransport } from './transports'

export type Fields = Record<string, unknown>
/** Options of one event. They are not sent. */
export interface SendContext {
  /** Milliseconds without a further event, after which the batch leaves. */
  useBatch?: boolean | number | undefined
  endpoint?: string
  category?: string
  image?: HTMLImageElement
  [more: string]: unknown
}
export interface PublisherOptions {
  publishMethod?: PublishMethod
  host?: string | (() => string | undefined)
  endpoint?: string
  useBatch?: boolean | number
}
export type Publisher = (record: Fields, context: SendContext) => unknown
type Transform = (record: Fields) => Fields
export type Transformer = Transform | { postMessage?: Transform }
export interface PublishFunctions {
  postMessage: (message: unknown, target?: string) => unknown
}

/**
 * Shared by the whole module. It wins over the brand's host, but a host in a publisher's options
 * wins over it. An empty string undoes the choice.
 */
let chosenHost: string | undefined
/** Sets the host for all loggers. A protocol in front is cut off. */
export const setHost = (host: string): void => void (chosenHost = host && withoutProtocol(host).replace(/\/$/, ''))

/**
 * A brand without an entry in the map uses the host of the default brand, so a brand unknown here
 * doesn't leave the address without a host.
 */
export function getHost(brand: string = biLoggerConstants.DefaultBrand): string {
  const { BrandToHostMap, DefaultBrand } = biLoggerConstants
  return chosenHost || rareSettings.reportHosts[own(BrandToHostMap, brand) ?? DefaultBrand]
}

/** Makes each address unique, so that no cache answers it. */
let count = 0

/**
 * The address starts with // and so takes the protocol of the page. An endpoint in the event's
 * context replaces the one in the options, even if it is empty.
 */
function buildBiUrl({ host, endpoint = '' }: PublisherOptions, record: Fields, context: SendContext): string {
  const place = `//${(typeof host === 'function' ? host() : host) || getHost()}/${context.endpoint ?? endpoint}`
  // A batch travels in the body of the request, so its address needs no query.
  if (context.useBatch) return place
  // The counter is appended as text, which separates events of the same millisecond: at time 1000,
  // counts 0 and 1 give 10000 and 10001.
  record['_'] = `${Date.now()}${count++}`
  const pairs = Object.entries(record).map(([name, value]) => `${encoded(name)}=${encoded(String(value))}`)
  return `${place}?${pairs.join('&')}`
}

const beaconPublisher =
  (options: PublisherOptions): Publisher =>
  async (record, context) => {
    const address = buildBiUrl(options, record, context)
    try {
      await beaconTransport(address, record, Boolean(context.useBatch))
    } catch {
      // The fallback for a missing or refused beacon. A pixel can only load an address, which is
      // enough for a single event, whose fields are all in the query. A batch needs a request with
      // a body.
      await (context.useBatch ? request(address, record, 'POST') : pixelTransport(address, context.image))
    }
  }

const fetchPublisher =
  (options: PublisherOptions): Publisher =>
  (record, context) =>
    request(buildBiUrl(options, record, context), record, context.useBatch ? 'POST' : 'GET')

/**
 * Turns to XHR only where fetch doesn't exist. Other errors are passed on, because the request may
 * have reached the service and a second one could count the event twice.
 */
async function request(address: string, record: Fields, method: 'GET' | 'POST'): Promise<void> {
  try {
    await fetchTransport(address, record, method)
  } catch (error) {
    if (!(error instanceof APINotSupportedError)) throw error
    await xhrTransport(address, record, method)
  }
}

function resolvePublisher(options: PublisherOptions, functions?: PublishFunctions): Publisher {
  // Here the message is the record alone: no address is built, and host and endpoint play no part.
  if (options.publishMethod === PublishMethods.PostMessage)
    return record => postMessageTransport(record, functions?.postMessage)
  // A worker has no Image for the pixel fallback, so it uses fetch.
  return isWebWorker() ? fetchPublisher(options) : beaconPublisher(options)
}

export function getPublisher(
  options: PublisherOptions,
  transformer?: Transformer,
  functions?: PublishFunctions,
): Publisher {
  const publish = resolvePublisher(options, functions)
  // An object as transformer has an effect only when publishing by postMessage. In the other
  // cases, the record passes through unchanged.
  const own =
    options.publishMethod === PublishMethods.PostMessage
      ? (transformer as { postMessage?: Transform })?.postMessage
      : undefined
  const transform = own ?? (typeof transformer === 'function' ? transformer : (record: Fields) => record)
  // The version is added before the transformer runs, so the transformer sees it and can rename or
  // remove it. The spread leaves the caller's record as it was.
  const complete = (fields: Fields): Fields => transform({ ...fields, _lv: biLoggerConstants.LoggerVersion })

  return function publisher(record, context) {
    if (!context.useBatch) return publish(complete(record), context)
    const { e, ...batch } = record as unknown as Batch
    // Each event in a batch is completed by itself, while the shared part stays as it is. Since
    // one request carries them all, _rp keeps the endpoint of each: its own, else that of the
    // batch, else that of the options. It is added after the transformer, which therefore doesn't
    // see it.
    const entries = e.map(({ dt, f, context: own }) => ({
      dt,
      f: { ...complete(f), _rp: own.endpoint ?? context.endpoint ?? options.endpoint },
    }))
    return publish({ ...batch, e: entries }, context)
  }
}

// The parts of the browser that the host uses: requests, timers, the address, and the container of the page.
import { toUrl } from '../../helpers/addresses/address'
import type { FetchFunction, HostServices } from '../../host-model'

/** Requests are given up after this many milliseconds, but not by Safari before 16. */
const LIMIT = 30_000

export function browserServices(window: Window): Pick<HostServices, 'fetch' | 'wait' | 'openAddress'> {
  /** Addresses of services may have no protocol. Only browsers know which one is meant. */
  const whole = (address: string): string => address.replace(/^(?=\/\/)/, window.location.protocol)
  /** The login page of a hotel's network may have come in place of a document. The browser can keep that for days. */
  let cache: RequestCache | undefined
  const fetch: FetchFunction = async (address, options, type = 'json') => {
    const response = await window.fetch(whole(address), { cache, signal: AbortSignal.timeout?.(LIMIT), ...options })
    if (!response.ok && !options?.allowErrors) throw response
    const body = response[type]()
    body.catch(() => (cache = 'reload'))
    return body
  }
  return {
    fetch,
    wait: time => new Promise(resolve => window.setTimeout(resolve, time)),
    /** Opens an address that a router of an application gave us. It can be on any site, but must be a web page. */
    openAddress(address, isRedirect = false) {
      const url = toUrl(whole(address))
      if (!url || !['http:', 'https:'].includes(url.protocol)) return
      if (isRedirect) window.location.replace(url.href)
      else window.location.assign(url.href)
    },
  }
}

export function containerOf({ document }: Window): HTMLElement {
  const known = document.getElementById('SITE_CONTAINER')
  if (known) return known
  const container = Object.assign(document.createElement('div'), { id: 'SITE_CONTAINER' })
  document.body.append(container)
  return container
}

// What the host gets of the browser: its network, its clock, its address, and the place for the page.
import { toUrl } from '../../helpers/addresses/address'
import type { FetchFunction, HostServices } from '../../host-model'

/** Nobody waits for an answer without end. */
const LIMIT = 30_000

export function browserServices(window: Window): Pick<HostServices, 'fetch' | 'wait' | 'openAddress'> {
  const fetch: FetchFunction = async (address, options, type = 'json') => {
    const response = await window.fetch(address, { signal: AbortSignal.timeout(LIMIT), ...options })
    if (!response.ok && !options?.allowErrors) throw response
    return response[type]()
  }
  return {
    fetch,
    wait: time => new Promise(resolve => window.setTimeout(resolve, time)),
    /** Routers of applications may send visitors anywhere, but only to pages. */
    openAddress(address) {
      const url = toUrl(address.startsWith('//') ? window.location.protocol + address : address)
      if (url && ['http:', 'https:'].includes(url.protocol)) window.location.assign(url.href)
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

// What the host gets of the browser: its network, its clock, its address, and the place for the page.
import { toUrl } from '../../helpers/addresses/address'
import type { FetchFunction, HostServices } from '../../host-model'

export function browserServices(window: Window): Pick<HostServices, 'fetch' | 'wait' | 'openAddress'> {
  const fetch: FetchFunction = async (address, options, type = 'json') => {
    const response = await window.fetch(address, options ?? undefined)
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

/** Nobody shall sit before an empty window. */
export function tellVisitor(window: Window): void {
  const container = containerOf(window)
  if (container.childElementCount) return
  const { document, location } = window
  const message = Object.assign(document.createElement('p'), { textContent: 'This page didn’t load. ' })
  const link = Object.assign(document.createElement('a'), { href: location.href, textContent: 'Try again' })
  message.style.cssText = 'margin: 20vh 10vw; font: 18px/1.5 sans-serif; text-align: center'
  link.style.textDecoration = 'underline'
  message.append(link)
  container.append(message)
}

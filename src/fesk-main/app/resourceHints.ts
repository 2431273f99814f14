// Connects to the servers of the hosting service's own applications before their iframes load, to save time.
import { toUrl } from '../../helpers/addresses/address'
import type { ApplicationEntry, RendererModel } from '../../page/records'

function serverOf({ widgets, sectionUrl, sectionMobileUrl, appWorkerUrl }: ApplicationEntry): string | undefined {
  const widget = Object.values(widgets ?? {})[0]
  return toUrl(widget?.widgetUrl || widget?.mobileUrl || sectionUrl || sectionMobileUrl || appWorkerUrl)?.origin
}

export function addResourceHints({ document, location }: Window, { clientSpecMap }: RendererModel): void {
  const applications = Object.values(clientSpecMap) as ApplicationEntry[]
  const servers = new Set(applications.filter(app => app.isQuvTPA && !app.permissions?.revoked).map(serverOf))
  for (const href of servers) {
    if (!href || href === location.origin) continue
    document.head.append(Object.assign(document.createElement('link'), { rel: 'preconnect', href }))
  }
}

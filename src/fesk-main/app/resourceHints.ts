// Opens connections to the servers of the hosting service's own applications before their frames and widgets ask for them.
import { toUrl } from '../../coreUtils/address'
import type { ApplicationEntry, RendererModel } from '../../page/records'

function serverOf({ widgets, sectionUrl, sectionMobileUrl, appWorkerUrl }: ApplicationEntry): string | undefined {
  const widget = Object.values(widgets ?? {})[0]
  return toUrl(widget?.widgetUrl || widget?.mobileUrl || sectionUrl || sectionMobileUrl || appWorkerUrl)?.origin
}

export function addResourceHints({ document, location }: Window, { clientSpecMap }: RendererModel): void {
  const own = (Object.values(clientSpecMap) as ApplicationEntry[]).filter(app => app.isQuvTPA && !app.permissions?.revoked)
  for (const href of new Set(own.map(serverOf))) {
    if (href && href !== location.origin) document.head.append(Object.assign(document.createElement('link'), { rel: 'preconnect', href }))
  }
}

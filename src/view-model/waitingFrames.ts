// Iframes wait for their addresses until the page was laid out. Few pages have one, so the code for them loads on demand.
import { kept, type ViewerSite } from './input/inputModel'
import { codeFor } from './lately'

const waiting = '#SITE_CONTAINER iframe[data-src]'

const code = kept(site => codeFor(site, () => import('./startFrames')))

export function startWaitingFrames(site: ViewerSite, document: Document): void {
  if (!document.querySelector(waiting)) return
  void site.$read(code).then(({ startFrames }) => startFrames(site, document, waiting))
}

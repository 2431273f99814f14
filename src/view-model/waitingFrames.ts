// Iframes wait for their addresses until the page was laid out. Few pages have one, so the code for them loads on demand.
import type { ViewerSite } from './input/inputModel'

const waiting = '#SITE_CONTAINER iframe[data-src]'

export function startWaitingFrames(site: ViewerSite, document: Document): void {
  if (!document.querySelector(waiting)) return
  void import('./startFrames').then(({ startFrames }) => startFrames(site, document, waiting))
}

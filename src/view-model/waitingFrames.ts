// Iframes wait for their addresses until the page was laid out. Few pages have one, so the code for them loads on demand.
import { kept, type ViewerSite } from './input/inputModel'
import { codeFor } from './lately'

/** Applications on later slides may be needed at once. Players there wait, and start with their slide. */
const waiting = '#SITE_CONTAINER iframe[data-src]:not([data-slide=hidden] [id$=videoFrame] > *)'

/** The hidden frames of applications, in which they only remember things. */
const seen = `${waiting}:not([id^=tpaWorker_])`

const load = () => import('./startFrames')
const code = kept(site => codeFor(site, load))
/** The visitor misses no frame that he wouldn't see. */
const codeForHidden = kept(site => codeFor(site, load, false))

export function startWaitingFrames(site: ViewerSite, document: Document): void {
  if (!document.querySelector(waiting)) return
  void site
    .$read(document.querySelector(seen) ? code : codeForHidden)
    .then(({ startFrames }) => startFrames(site, document, waiting))
}

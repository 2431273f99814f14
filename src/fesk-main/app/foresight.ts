// Prepares the page that the visitor is about to open. While the pointer rests on a link, its page's document is asked
// for. When the finger comes down, the page is loaded with all that it needs, so that it can stand when the finger has
// left.
import { own } from '../../helpers/records'
import type { HostInstance } from '../../host-model'
import {
  type PageRequest,
  pageDocuments,
  pageRequests,
  resolvedSiteData,
  resolveNavigationInfo,
} from '../../host-model/viewer'

/** How many milliseconds the pointer must rest on a link. Crossing it means nothing. */
const REST = 80
/** After so many milliseconds without a click, the visitor has changed his mind. */
const PATIENCE = 3000

export function foreseePages({ document, navigator }: Window, host: HostInstance): void {
  const { connection } = navigator as { connection?: { saveData?: boolean } }
  if (connection?.saveData) return

  /** What the page behind a link needs, if this visitor may open it and hasn't done so yet. */
  const requestFor = ({ href }: HTMLAnchorElement): PageRequest | undefined => {
    const { pageId } = resolveNavigationInfo(host.$read(resolvedSiteData), href) ?? {}
    return pageId && !host.$read(pageDocuments, pageId) ? host.$read(pageRequests, pageId) : undefined
  }
  const ask = (link: HTMLAnchorElement): void => {
    const { address } = requestFor(link) ?? {}
    if (address) host.$call('askEarly', [address])
  }
  const linkAt = ({ target }: Event) =>
    target instanceof Element ? target.closest<HTMLAnchorElement>('a[href]:not([target="_blank"])') : null

  let timer: ReturnType<typeof setTimeout> | undefined
  document.addEventListener('pointerover', event => {
    clearTimeout(timer)
    const link = event.pointerType === 'mouse' && linkAt(event)
    if (link) timer = setTimeout(ask, REST, link)
  })

  /** Ends the wish for the last page. If the visitor goes there, the page is loaded anyway. */
  let forget = (): void => {}
  document.addEventListener('pointerdown', event => {
    clearTimeout(timer)
    const link = linkAt(event)
    const { pageId } = (link && requestFor(link)) || {}
    // Others may wait for the page already, and want to hear when it arrives.
    if (!pageId || own(host.$model.pagesLoadingModel.additionalPagesToLoad, pageId)) return
    forget()
    host.setAdditionalPageToLoad(pageId, {})
    const patience = setTimeout(() => forget(), PATIENCE)
    forget = () => {
      forget = () => {}
      clearTimeout(patience)
      host.setAdditionalPageToLoad(pageId, undefined)
    }
  })
  // The navigation asks for its page itself. If the visitor then turns to another one, that one needn't wait for this.
  document.addEventListener('click', () => setTimeout(() => forget()), true)
  // The finger scrolls the page.
  document.addEventListener('pointercancel', () => forget())
}

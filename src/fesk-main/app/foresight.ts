// Asks for the document of a page that the visitor is about to open: when his finger comes down on a link, or when the
// pointer rests there. The page needs a second or two less of the way then.
import type { HostInstance } from '../../host-model'
import { pageDocuments, pageRequests, resolvedSiteData, resolveNavigationInfo } from '../../host-model/viewer'

/** How many milliseconds the pointer must rest on a link. Crossing it means nothing. */
const REST = 80

export function foreseePages({ document, navigator }: Window, host: HostInstance): void {
  const { connection } = navigator as { connection?: { saveData?: boolean } }
  if (connection?.saveData) return

  const ask = ({ href }: HTMLAnchorElement): void => {
    const { pageId } = resolveNavigationInfo(host.$read(resolvedSiteData), href) ?? {}
    if (!pageId || host.$read(pageDocuments, pageId)) return
    const { address } = host.$read(pageRequests, pageId) ?? {}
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
  document.addEventListener('pointerdown', event => {
    const link = linkAt(event)
    if (link) ask(link)
  })
}

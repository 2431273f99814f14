// Prepares the first page's markup from the server, before the viewer adopts it.
import { BEATS } from '../../features/reports/host'
import type { HostInstance } from '../../host-model'
import type { HostOptions } from './init'

/**
 * Makes links to anchors of this page jump there, until the viewer handles clicks. The server wrote them as full
 * addresses. Returns a function that restores those.
 */
function leadWithinPage({ document, location }: Window): () => void {
  const pageOf = (address: string): string => address.split(/[?#]/)[0]!.replace(/\/$/, '')
  const links = [...document.querySelectorAll<HTMLAnchorElement>('a[data-anchor][href]')]
    .filter(link => !link.href.includes('#') && pageOf(link.href) === pageOf(location.href))
    .map(link => ({ link, href: link.getAttribute('href')! }))
  for (const { link } of links) link.setAttribute('href', `#${link.dataset['anchorCompId'] ?? ''}`)
  return () => links.forEach(({ link, href }) => link.setAttribute('href', href))
}

export const createWarmupLibrary = ({ window, reportBeatEvent, logger, watcher }: HostOptions) => ({
  async warmup(this: HostInstance): Promise<void> {
    const { clientSideRender, warmupData, startWatch } = window
    if (clientSideRender !== false || !warmupData) return this.setDoneWarmup(true)
    const restore = leadWithinPage(window)
    try {
      if (!this.$model.rendererModel.siteMetaData.isResponsive) {
        const { layOutWarmup } = await import('../../features/pageLayout/warmup')
        await layOutWarmup(window, warmupData)
      }
    } catch (error) {
      // The server's markup is still usable without this layout.
      logger.captureError(error, { level: 'warning', tags: { phase: 'warmup' } })
    }
    startWatch?.reveal()
    const { beatNumber, eventName } = BEATS.DONE_WARMUP
    reportBeatEvent(beatNumber, eventName, { pageId: warmupData.rootNavigationInfo.pageId })
    await watcher?.isLaidOut()
    restore()
    this.setSsrSucceeded(true)
    this.setDoneWarmup(true)
  },
})

// Reports of navigations. The first can only come once the page stands.
import type { QuvBiSession } from '../../page/globals'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { BEATS } from './host'
import { pageWindow, report } from './moments'
import { soon } from './whenLeaving'

/** Reports wait this long, in milliseconds: sending at once would delay the answer to a click by 18 ms. */
const AFTER_ANSWER = 50

/** Writes the session record, which the page's scripts share: the beats are sent from it. */
function startPage(site: ViewerSite, pageNumber: number, initialTimestamp: number): void {
  const initialRequestTimestamp = performance.timeOrigin
  const news: Partial<QuvBiSession> = { pn: pageNumber, initialTimestamp, initialRequestTimestamp }
  Object.assign(pageWindow(site)?.quvBiSession ?? {}, news)
  site.$runInBatch(() => {
    for (const [name, item] of Object.entries(news)) site.updateQuvBiSessionProperty(name, item)
    site.setPageNumber(pageNumber)
    site.setPageLoadStart(initialTimestamp)
    site.setNetworkPageLoadStart(initialRequestTimestamp)
  })
}

export function reportPageNavigation(this: ViewerSite, pageId?: string): void {
  const start = Date.now()
  soon(pageWindow(this), AFTER_ANSWER, () => {
    const pageNumber = this.$model.biAspect.pageNumber + 1
    report(this, BEATS.PAGE_NAVIGATION, pageId, pageNumber)
    startPage(this, pageNumber, start)
  })
}

export function reportPageNavigationDone(this: ViewerSite, pageId?: string): void {
  soon(pageWindow(this), AFTER_ANSWER, () => report(this, BEATS.PAGE_NAVIGATION_DONE, pageId))
}

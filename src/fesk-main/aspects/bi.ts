// The page's own reports: when it can be used, and each way to another page.
import { BEATS, type BsiManager, type ReportBeatEvent } from '../../analytics'
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'

interface State {
  /** Within this page load. */
  pageNumber: number
  bsiManager: BsiManager | null
  reportedInteractive: boolean
}
const stateOf = (site: FeskInstance): State => site.$model['biAspect']

function report(site: FeskInstance, { beatNumber, eventName }: { beatNumber: number; eventName: string }, pageId = site.$model.navigationInfos.primaryPage?.pageId): void {
  const { pageNumber, bsiManager } = stateOf(site)
  const send = site.$model['reportBeatEvent'] as ReportBeatEvent | undefined
  send?.(beatNumber, eventName, { pageId, pageNumber, bsi: bsiManager?.getBsi(pageNumber) })
}

export const biAspect: Aspect<FeskInstance> = {
  name: 'biAspect',
  defaultModel: { pageNumber: 1, pageLoadStart: 0, networkPageLoadStart: 0, reportedInteractive: false, pageInteractive: false, biLogger: null, bsiManager: null },
  functionLibrary: {
    reportInteractive(this: FeskInstance): void {
      if (stateOf(this).reportedInteractive) return
      report(this, BEATS.INTERACTIVE)
      this.$runInBatch(() => {
        this.setReportedInteractive(true)
        this.setPageInteractive(true)
      })
      report(this, BEATS.PAGE_INTERACTIVE)
    },
    reportPageNavigation(this: FeskInstance, pageId?: string): void {
      this.$runInBatch(() => {
        this.setPageNumber(stateOf(this).pageNumber + 1)
        this.setPageLoadStart(Date.now())
        this.setNetworkPageLoadStart(performance.timeOrigin)
      })
      report(this, BEATS.PAGE_NAVIGATION, pageId)
    },
    reportPageNavigationDone(this: FeskInstance, pageId?: string): void {
      report(this, BEATS.PAGE_NAVIGATION_DONE, pageId)
    },
  },
  init(instance) {
    const session = instance.$model['quvBiSession']
    instance.$runInBatch(() => {
      instance.setPageLoadStart(session?.initialTimestamp ?? Date.now())
      instance.setNetworkPageLoadStart(session?.initialRequestTimestamp ?? performance.timeOrigin)
    })
  },
}

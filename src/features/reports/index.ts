// Reports: when the page can be used, each navigation, and the events of other features.
import { handOverBi, type ReportBI } from '../../fesk-custom-elements'
import { tellParent } from '../../frames/door'
import { value } from '../../model-runtime'
import type { QuvBiSession } from '../../page/globals'
import { feature } from '../../view-model/feature'
import { input, type ViewerSite } from '../../view-model/input/inputModel'
import { sharedBy } from '../../view-model/joints'
import { answersFrom } from '../../view-model/lately'
import { isInSSR } from '../../view-model/site/site'
import { attemptReport } from './attemptReport'
import { sendInShort } from './early'
import type { BiLogger } from './events'
import { isWanted } from './gate'
import { BEATS, type BiEventDefinition, type BsiManager } from './host'
import { currentPageId, pageWindow, report } from './moments'
import { takeWaiting, waitingReports } from './waiting'
import { soon, whenLeaving } from './whenLeaving'

export { coreErrors } from './coreErrors'
export { soon } from './whenLeaving'

interface BiReport {
  reported: boolean
  /** Settles when the logger has sent the report. */
  promise?: unknown
}

const answers = answersFrom(() => import('./answers'))

/** Milliseconds between the first usable components and the report, because others may still be settling. */
const SETTLING = 100

const isPlatformReady = value(
  $ => !$(input('platformModel/hasPlatform')) || Boolean($(input('platformModel/isWidgetReady'))),
)
const isUsable = value($ => Boolean($(input('biAspect/reportedInteractive'))) && $(isPlatformReady))

function reportPageInteractive(site: ViewerSite): void {
  site.setPageInteractive(true)
  // If the visitor has already left the first page, nobody saw it finished, and nothing is reported.
  if (site.$model.biAspect.pageNumber !== 1) return
  report(site, BEATS.PAGE_INTERACTIVE)
  const window = pageWindow(site)
  if (window && !window.publicModel) for (const text of ['dorvoReady', 'viewerReady'] as const) tellParent(window, text)
}

/** The model has a copy of the session record. Beats and loggers read the page's own, so they must learn who came. */
function shareVisitor({ $model }: ViewerSite, { quvBiSession: session }: Window): void {
  const { visitorId, siteMemberId } = $model.quvBiSession ?? {}
  if (session) Object.assign(session, visitorId && { visitorId }, siteMemberId !== undefined && { siteMemberId })
}

export const reports = feature({
  state: {
    /** Within this page load. */
    pageNumber: 1,
    pageLoadStart: 0,
    networkPageLoadStart: 0,
    reportedInteractive: false,
    pageInteractive: false,
    biLogger: null as BiLogger | null,
    /** Without consent it gives no session. */
    bsiManager: null as BsiManager | null,
  },
  setters: {
    setBsiManager: 'bsiManager',
    setPageNumber: 'pageNumber',
    setPageLoadStart: 'pageLoadStart',
    setNetworkPageLoadStart: 'networkPageLoadStart',
    setReportedInteractive: 'reportedInteractive',
    setPageInteractive: 'pageInteractive',
    setBiLogger: 'biLogger',
  },
  functions: {
    ...answers('reportPageNavigation', 'reportPageNavigationDone'),
    reportBI(definition: BiEventDefinition, values: Record<string, unknown> = {}): BiReport {
      const window = pageWindow(this)
      const { currentUrl, ssrModel } = this.$model
      // The server draws pages without a visitor, so it reports nothing.
      if (!window || ssrModel.isInSSR) return { reported: false }
      if (!attemptReport(() => isWanted(definition, window, currentUrl.query))) return { reported: false }
      const late = sharedBy(this.$read, 'biAspect')
      if (late) return { reported: true, promise: late.report(this, { definition, values }) }
      this.$read(waitingReports).push({ definition, values, time: Date.now() })
      return { reported: true }
    },
    /** Called after each layout, with the number of layouts before it. */
    reportInteractive(layoutCounter: number): void {
      if (layoutCounter !== 0 || this.$model.biAspect.pageNumber !== 1) return
      // Sending takes some milliseconds, and this is the task in which the page became live.
      soon(pageWindow(this), 0, () => {
        report(this, BEATS.INTERACTIVE)
        this.setReportedInteractive(true)
      })
    },
    /** Prolongs the browser session when the visitor is active. */
    handleBsiActivity(): string | null | undefined {
      return attemptReport(() => this.$model.biAspect.bsiManager?.getBsi(this.$model.biAspect.pageNumber))
    },
    getBITimeObject(): { loadingTime: number; totalLoadingTime: number } {
      const { pageLoadStart, pageNumber } = this.$model.biAspect
      const loadingTime = Date.now() - pageLoadStart
      return { loadingTime, totalLoadingTime: pageNumber === 1 ? Math.round(performance.now()) : loadingTime }
    },
  },

  // This code loads once the page can be used.
  wanted: ($): boolean => !$(isInSSR) && $(input('biAspect/pageInteractive')),
  late: () => import('./late'),

  init(instance) {
    const session: QuvBiSession | undefined = instance.$model.quvBiSession
    const holder = instance.$model.bsiInstanceWrapper
    instance.$runInBatch(() => {
      instance.setPageLoadStart(session?.initialTimestamp ?? Date.now())
      instance.setNetworkPageLoadStart(session?.initialRequestTimestamp ?? performance.timeOrigin)
      if (holder) instance.setBsiManager(holder.instance)
    })
    holder?.registerToBsiChanges(bsi => instance.updateCommonConfigProperty('bsi', bsi))
    instance.$watch(isUsable, () => {
      if (instance.$read(isUsable)) setTimeout(() => reportPageInteractive(instance), SETTLING)
    })

    const window = pageWindow(instance)
    if (!window) return
    shareVisitor(instance, window)
    instance.$watch(input('quvBiSession'), () => shareVisitor(instance, window))
    whenLeaving(window, () => takeWaiting(instance, window).forEach(report => sendInShort(window, report)))
    const pageData = {
      getPageId: () => currentPageId(instance),
      getPageNumber: () => instance.$model.biAspect.pageNumber,
      getPageLoadStart: () => instance.$model.biAspect.pageLoadStart,
      getNetworkPageLoadStart: () => instance.$model.biAspect.networkPageLoadStart,
    }
    const reportBI: ReportBI = (definition, values) =>
      void instance.$call('reportBI', definition as BiEventDefinition, values)
    handOverBi(window, pageData, reportBI)
  },
})

// Reports: when the page can be used, each navigation, and the events of other features.
import { handOverBi, type ReportBI } from '../../fesk-custom-elements'
import { tellParent } from '../../frames/door'
import { value } from '../../model-runtime'
import type { QuvBiSession } from '../../page/globals'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { input, type ViewerSite } from '../../view-model/input/inputModel'
import { sharedBy } from '../../view-model/joints'
import { isInSSR } from '../../view-model/site/site'
import { attemptReport } from './attemptReport'
import { sendInShort } from './early'
import type { BiLogger } from './events'
import { isWanted } from './gate'
import { BEATS, type BiEventDefinition, type BsiManager } from './host'
import { takeWaiting, waitingReports } from './waiting'
import { soon, whenLeaving } from './whenLeaving'

export { coreErrors } from './coreErrors'
export { soon } from './whenLeaving'

interface BiReport {
  reported: boolean
  /** Settles when the logger has sent the report. */
  promise?: unknown
}

const pageWindow = (site: ViewerSite) => site.$read(windowObject) as Window | undefined
const currentPageId = (site: ViewerSite): string | undefined => site.$model.navigationInfos.primaryPage?.pageId

interface Beat {
  beatNumber: number
  eventName: string
}
function report(
  site: ViewerSite,
  beat: Beat,
  pageId = currentPageId(site),
  pageNumber = site.$model.biAspect.pageNumber,
): void {
  attemptReport(() => {
    const bsi = site.$model.biAspect.bsiManager?.getBsi(pageNumber)
    site.$model.reportBeatEvent?.(beat.beatNumber, beat.eventName, { pageId, pageNumber, bsi })
  })
}

/** Reports wait this long, in milliseconds: sending at once would delay the answer to a click by 18 ms. */
const AFTER_ANSWER = 50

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
    reportPageNavigation(pageId?: string): void {
      const start = Date.now()
      soon(pageWindow(this), AFTER_ANSWER, () => {
        const pageNumber = this.$model.biAspect.pageNumber + 1
        report(this, BEATS.PAGE_NAVIGATION, pageId, pageNumber)
        startPage(this, pageNumber, start)
      })
    },
    reportPageNavigationDone(pageId?: string): void {
      soon(pageWindow(this), AFTER_ANSWER, () => report(this, BEATS.PAGE_NAVIGATION_DONE, pageId))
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

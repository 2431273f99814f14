// The page's own reports: when it can be used, each way to another page, and what features tell of themselves.
import {
  BEATS, sendReport, type BiEventDefinition, type BiLogger, type BiReport, type BsiInstanceWrapper, type BsiManager,
  type ReportBeatEvent,
} from '../../analytics'
import { handOverBi, type ReportBI } from '../../fesk-custom-elements'
import { value, type Aspect } from '../../model-runtime'
import type { PageWindow, QuvBiSession } from '../../page/globals'
import type { FeskInstance } from '../../view-model'
import { windowObject } from '../../view-model/input/browser'
import { input } from '../../view-model/input/inputModel'

/**
 * Keeps the number and start times of the current page and sends the beats that depend on them.
 * The first layout marks the site as reported, a watcher in `init` waits until the platform is
 * ready as well, and a short timer then declares the page interactive. Each navigation reports
 * first and only then moves the state on to the next page. `init` also hands the page's scripts
 * functions that read this state, so they count from the same values.
 */
interface State {
  /** Within this page load. */
  pageNumber: number
  /**
   * Milliseconds since the epoch. It restarts with each navigation, and getBITimeObject measures
   * from it.
   */
  pageLoadStart: number
  /**
   * The time origin of the document, which stays the same when the viewer moves to another page
   * without a new load.
   */
  networkPageLoadStart: number
  reportedInteractive: boolean
  pageInteractive: boolean
  biLogger: BiLogger | null
  /** Without consent it gives no session. */
  bsiManager: BsiManager | null
}
const stateOf = (site: FeskInstance): State => site.$model['biAspect']
const pageWindow = (site: FeskInstance) => site.$read(windowObject) as PageWindow | undefined
const currentPageId = (site: FeskInstance): string | undefined => site.$model.navigationInfos.primaryPage?.pageId

interface Beat {
  beatNumber: number
  eventName: string
}
/**
 * The defaults are worked out at each call, from the state at that moment. An undefined `pageId`
 * therefore means the current page, and a caller that reports ahead of a state change has to pass
 * the page number itself.
 */
function report(site: FeskInstance, beat: Beat, pageId = currentPageId(site), pageNumber = stateOf(site).pageNumber): void {
  const send = site.$model['reportBeatEvent'] as ReportBeatEvent | undefined
  const bsi = stateOf(site).bsiManager?.getBsi(pageNumber)
  send?.(beat.beatNumber, beat.eventName, { pageId, pageNumber, bsi })
}

/** Components may still be settling when the first of them can be used. */
const SETTLING = 100

/**
 * A site without the platform counts as ready at once. With it, the widget has to be ready first.
 */
const isPlatformReady = value($ => !$(input('platformModel/hasPlatform')) || Boolean($(input('platformModel/isWidgetReady'))))
const isUsable = value($ => Boolean($(input('biAspect/reportedInteractive'))) && $(isPlatformReady))

/**
 * The flag is set on whatever page the visitor is now, while the beat and the messages belong to
 * the first page alone. The page number is read here, after the delay, because a navigation may
 * have happened meanwhile.
 */
function reportPageInteractive(site: FeskInstance): void {
  site.setPageInteractive(true)
  // Who has left the first page already never saw it finished.
  if (stateOf(site).pageNumber !== 1) return
  report(site, BEATS.PAGE_INTERACTIVE)
  const window = pageWindow(site)
  // The parent hears these messages only if the window carries no `publicModel`.
  if (window && !window.publicModel) for (const text of ['dorvoReady', 'viewerReady']) window.parent.postMessage(text, '*')
}

/** The page's scripts have the same record, and send the beats from it. */
function startPage(site: FeskInstance, pageNumber: number): void {
  const [initialTimestamp, initialRequestTimestamp] = [Date.now(), performance.timeOrigin]
  const news: Partial<QuvBiSession> = { pn: pageNumber, initialTimestamp, initialRequestTimestamp }
  // Changes the window's record in place, so whoever holds that object sees the new values.
  // Without such a record the values land in a throwaway object, and the model below is still
  // updated.
  Object.assign(pageWindow(site)?.quvBiSession ?? {}, news)
  // The number and the start times belong together, so they change in one batch.
  site.$runInBatch(() => {
    for (const [name, item] of Object.entries(news)) site.updateQuvBiSessionProperty(name, item)
    site.setPageNumber(pageNumber)
    site.setPageLoadStart(initialTimestamp)
    site.setNetworkPageLoadStart(initialRequestTimestamp)
  })
}

export const biAspect: Aspect<FeskInstance> = {
  name: 'biAspect',
  defaultModel: {
    pageNumber: 1, pageLoadStart: 0, networkPageLoadStart: 0, reportedInteractive: false, pageInteractive: false,
    biLogger: null, bsiManager: null,
  },
  functionLibrary: {
    // Without a window nothing is sent, and the answer says so.
    reportBI(this: FeskInstance, definition: BiEventDefinition, values: Record<string, unknown> = {}): BiReport {
      const window = pageWindow(this)
      if (!window) return { reported: false }
      const { currentUrl, isMobileView } = this.$model
      const { biLogger } = stateOf(this)
      return sendReport(definition, values, { window, query: currentUrl.query, isMobileView, biLogger })
    },
    /** After each layout, with the number of those before it. */
    reportInteractive(this: FeskInstance, layoutCounter: number): void {
      // Only layout 0 of page 1 counts. A first layout on page 2, or a second one on page 1, sends
      // nothing.
      if (layoutCounter !== 0 || stateOf(this).pageNumber !== 1) return
      report(this, BEATS.INTERACTIVE)
      this.setReportedInteractive(true)
    },
    // The order matters. Going from page 1 to page 2, the beat is sent with number 2 while the
    // state still says 1, then startPage stores 2. reportPageNavigationDone relies on that and
    // reports 2 by default.
    reportPageNavigation(this: FeskInstance, pageId?: string): void {
      const pageNumber = stateOf(this).pageNumber + 1
      report(this, BEATS.PAGE_NAVIGATION, pageId, pageNumber)
      startPage(this, pageNumber)
    },
    reportPageNavigationDone(this: FeskInstance, pageId?: string): void {
      report(this, BEATS.PAGE_NAVIGATION_DONE, pageId)
    },
    /** Who is active keeps the browser session. */
    handleBsiActivity(this: FeskInstance): string | null | undefined {
      return stateOf(this).bsiManager?.getBsi(stateOf(this).pageNumber)
    },
    // On a later page both times are equal: with a start at 10000 and the clock at 10450, each is
    // 450. On page 1 the total counts from the document's time origin instead, so it also covers
    // the time before the recorded start.
    getBITimeObject(this: FeskInstance): { loadingTime: number; totalLoadingTime: number } {
      const { pageLoadStart, pageNumber } = stateOf(this)
      const loadingTime = Date.now() - pageLoadStart
      return { loadingTime, totalLoadingTime: pageNumber === 1 ? Math.round(performance.now()) : loadingTime }
    },
  },
  init(instance) {
    const session: QuvBiSession | undefined = instance.$model['quvBiSession']
    const holder = instance.$model['bsiInstanceWrapper'] as BsiInstanceWrapper | null | undefined
    instance.$runInBatch(() => {
      // The session's own times come first, so that the model and the page's scripts count from
      // the same start. The clock serves only where the session has none.
      instance.setPageLoadStart(session?.initialTimestamp ?? Date.now())
      instance.setNetworkPageLoadStart(session?.initialRequestTimestamp ?? performance.timeOrigin)
      if (holder) instance.setBsiManager(holder.instance)
    })
    holder?.registerToBsiChanges(bsi => instance.updateCommonConfigProperty('bsi', bsi))
    // The value is read again in the callback, so a change to false starts no timer.
    instance.$watch(isUsable, () => {
      if (instance.$read(isUsable)) setTimeout(() => reportPageInteractive(instance), SETTLING)
    })

    const window = pageWindow(instance)
    if (!window) return
    // These are functions rather than values because the page number and times change with each
    // navigation.
    const pageData = {
      getPageId: () => currentPageId(instance),
      getPageNumber: () => stateOf(instance).pageNumber,
      getPageLoadStart: () => stateOf(instance).pageLoadStart,
      getNetworkPageLoadStart: () => stateOf(instance).networkPageLoadStart,
    }
    const reportBI: ReportBI = (definition, values) => void instance.$call('reportBI', definition, values)
    handOverBi(window as Parameters<typeof handOverBi>[0], pageData, reportBI)
  },
}

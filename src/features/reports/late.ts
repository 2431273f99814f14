// The late code of reports. It sends the events that have waited, later ones, and how the page loaded.
import { windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { effect, input, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { attemptReport } from './attemptReport'
import type { Report } from './early'
import { type BiLogger, sendReport } from './events'
import type { ReportingWindow } from './logger/siteContext'
import { followOtherTabs } from './otherTabs'
import { startPageLoadReports } from './pageLoad'
import { takeWaiting } from './waiting'
import { soon } from './whenLeaving'

export function report(site: ViewerSite, { definition, values, ...when }: Report): unknown {
  const { currentUrl, isMobileView, biAspect } = site.$model
  const window = site.$read(windowObject) as Window
  const source = { window, query: currentUrl.query, isMobileView, biLogger: biAspect.biLogger, ...when }
  return attemptReport(() => sendReport(definition, values, source))
}

async function openLogger(site: ViewerSite): Promise<void> {
  const { factory, setHost } = await import('./biLogger')
  setHost(site.$model.serviceTopology.biServerUrl)
  const bsi = () => site.$model.biAspect.bsiManager?.getBsi(site.$model.biAspect.pageNumber)
  site.setBiLogger(factory().updateDefaults({ bsi }).logger() as BiLogger)
}

const reportsFromNowOn = effect(sendWaiting, $ => [$(isOpen, 'bv_biLoggerUpgrade')])
async function sendWaiting(this: ViewerSite, hasOwnLogger: boolean): Promise<void> {
  if (hasOwnLogger) await attemptReport(() => openLogger(this))
  for (const waiting of takeWaiting(this, this.$read(windowObject) as Window)) report(this, waiting)
}

const pageLoadReports = effect(reportPageLoad, $ => [$(windowObject) as Window | undefined])
function reportPageLoad(this: ViewerSite, window: Window | undefined): void {
  if (window?.quvBiSession?.sendBeacon) startPageLoadReports(window, this.$model.currentUrl.query)
}

/** The host hears of the visitor's choice in a later task. After so many milliseconds it knows. */
const AFTER_HOST = 50
/** Who refuses loses the id of his session at once, and not only with the next report. */
const sessionFollowsChoice = effect(renewSession, $ => [$(input('commonConfig/consentPolicy'))])
function renewSession(this: ViewerSite): void {
  soon(this.$read(windowObject) as Window | undefined, AFTER_HOST, () => this.$call('handleBsiActivity'))
}

const otherTabs = effect(
  (window: Window) => followOtherTabs(window),
  $ => Boolean($(windowObject)) && [$(windowObject) as Window],
)

/** Opens a client for an application that reports its errors to a service of its own. */
async function openOwnClient(site: ViewerSite, place: { dsn?: string; release?: string; environment?: string }) {
  const { openOwnClient: open } = await import('./logger/errorService')
  return open(site.$read(windowObject) as unknown as ReportingWindow, place)
}

export default part({
  effects: [reportsFromNowOn, pageLoadReports, sessionFollowsChoice, otherTabs],
  shared: { report, openOwnClient },
})

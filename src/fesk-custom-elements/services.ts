// The services that all our custom elements share. One of them keeps the elements' reports until the viewer can send
// them.
import type { ImageSurroundings } from '../helpers/pictures'
import type { Nearness } from './nearness'
import type { Scheduler } from './scheduler'

export interface ReportDefinition {
  eventId: number
  src?: number
  adapter?: string
  /** Maps each name in the report to the name of the parameter with its value. */
  params: Readonly<Record<string, string>>
}
type ReportParams = Readonly<Record<string, unknown>>
export type ReportBI = (definition: ReportDefinition, params: ReportParams) => void

/** What the viewer knows about the current page. */
export interface PageBiData {
  getPageId(): string | undefined
  getPageNumber(): number
  getPageLoadStart(): number
  getNetworkPageLoadStart(): number
}
/** A report about the iframe of an app. */
interface FrameReport {
  reportDef: ReportDefinition
  params: ReportParams
  compId: string
  isQuvTPA: boolean
  widgetId?: string | undefined
  appDefinitionId?: string | undefined
}
interface BiService {
  reportBI: ReportBI
  reportTpaBiEvent(report: FrameReport): void
}

export interface Services {
  scheduler: Scheduler
  biService: BiService
  nearness: Nearness
  surroundings: ImageSurroundings
  /** False in the editor's preview. */
  isViewerMode: boolean
}

/** Creates the service that sends reports. Reports wait until the viewer calls `handOver`. */
export function createBiService(): BiService & { handOver(biData?: PageBiData, reportBI?: ReportBI): void } {
  let waiting: [ReportDefinition, ReportParams][] = []
  let waitingFrames: FrameReport[] = []
  let viewer: { biData: PageBiData; reportBI: ReportBI } | undefined

  const reportFrame = (frame: FrameReport, { biData, reportBI }: NonNullable<typeof viewer>): void => {
    const { reportDef, params, compId, widgetId, appDefinitionId } = frame
    const now = Date.now()
    reportBI(reportDef, {
      compId,
      widgetId,
      appDefinitionId,
      pageId: biData.getPageId(),
      pageNo: biData.getPageNumber(),
      loadingTime: now - biData.getPageLoadStart(),
      totalLoadingTime: now - biData.getNetworkPageLoadStart(),
      ...params,
    })
  }
  return {
    reportBI: (...report) => (viewer ? viewer.reportBI(...report) : void waiting.push(report)),
    reportTpaBiEvent: frame => (viewer ? reportFrame(frame, viewer) : void waitingFrames.push(frame)),
    handOver(biData, reportBI) {
      if (!biData || !reportBI) return
      const [reports, frames] = [waiting, waitingFrames]
      waiting = []
      waitingFrames = []
      viewer = { biData, reportBI }
      for (const report of reports) reportBI(...report)
      for (const frame of frames) reportFrame(frame, viewer)
    },
  }
}

// What the page's elements share, and the reports that they send before the viewer can take them.
import type { ImageSurroundings } from '../helpers/pictures'
import type { Nearness } from './nearness'
import type { Parallax } from './parallax'
import type { Scheduler } from './scheduler'

export interface ReportDefinition {
  eventId: number
  src?: number
  adapter?: string
  /** From the name in the report to the field that holds its value. */
  params: Readonly<Record<string, string>>
}
type ReportParams = Readonly<Record<string, unknown>>
export type ReportBI = (definition: ReportDefinition, params: ReportParams) => void

/** What the viewer tells about the page that is shown. */
export interface PageBiData {
  getPageId(): string | undefined
  getPageNumber(): number
  getPageLoadStart(): number
  getNetworkPageLoadStart(): number
}
/** Of a frame that an application shows. */
export interface FrameReport {
  reportDef: ReportDefinition
  params: ReportParams
  compId: string
  isQuvTPA: boolean
  widgetId?: string | undefined
  appDefinitionId?: string | undefined
}
export interface BiService {
  reportBI: ReportBI
  reportTpaBiEvent(report: FrameReport): void
}

export interface Services {
  scheduler: Scheduler
  biService: BiService
  nearness: Nearness
  parallax: Parallax
  surroundings: ImageSurroundings
  /** Not in the editor's preview. */
  isViewerMode: boolean
}

/** Reports wait until the viewer hands over who sends them. */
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

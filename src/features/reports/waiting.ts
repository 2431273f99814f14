// Reports that were made before those who write them have come.
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { BiEventDefinition } from './gate'

export interface Report {
  definition: BiEventDefinition
  values: Record<string, unknown>
  time?: number
}

const waiting = new WeakMap<ViewerSite, Report[]>()

export function waitingReports(site: ViewerSite): Report[] {
  const reports = waiting.get(site) ?? []
  waiting.set(site, reports)
  return reports
}

// Keeps reports until the code that sends them has loaded.
import { currentPolicy, mayUseChannel } from '../../helpers/visitor/consent'
import { kept, type ViewerSite } from '../../view-model/input/inputModel'
import type { Report } from './early'

export const waitingReports = kept((): Report[] => [])

/** Takes the waiting reports. There are none if the visitor has withdrawn his consent since. */
export function takeWaiting(site: ViewerSite, window: Window): Report[] {
  const reports = site.$read(waitingReports).splice(0)
  return mayUseChannel(currentPolicy(window), 'events') ? reports : []
}

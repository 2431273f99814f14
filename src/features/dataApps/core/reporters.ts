// The reports of lists and of what all parts share.
import { callback } from '../../../view-model/input/inputModel'

/** The fields of events and errors that their definitions leave out. */
const listEvent = { type: 40, adapter: 'lists', category: 2, src: 60 }
const listError = {
  desc: 'QuvApps unspecified error',
  errorCode: -20000,
  type: 10,
  issue: 0,
  severity: 30,
  category: 2,
  src: 60,
}

/** A function for components. The fields that a definition has are never replaced. */
export const reportsWith = (defaults: object) =>
  callback((site, definition: object, values?: Record<string, unknown>) => {
    site.$call('reportBI', { ...defaults, ...definition }, values)
  })
export const listsReportEvent = reportsWith(listEvent)
export const listsReportError = reportsWith(listError)

// Decides whether a report is sent. Most are not, so only this comes with the viewer, and the code that sends comes
// later.
import { currentPolicy, mayUseChannel } from '../../helpers/visitor/consent'
import { createExperiments } from '../../helpers/visitor/experiments'

export type Severity = 'recoverable' | 'warning' | 'error' | 'fatal' | number

/** Defines a report. Each feature has a table of them. Older tables use shorter names for some fields. */
export interface BiEventDefinition {
  reportType?: 'event' | 'error'
  eventId?: number
  evid?: number
  src?: number
  /** The endpoint at the reporting service. */
  adapter?: string
  endpoint?: string
  /** The values to send: by their names, or from the name in the report to the name of the value. Without it, all. */
  params?: readonly string[] | Readonly<Record<string, string>>
  /** One visit in so many reports it. 0 stands for every visit. */
  sampleRatio?: number
  /** The sample ratio on the hosting company's own sites. */
  vidEzizSampleRatio?: number
  /** The most reports of this kind in one page load. */
  callLimit?: number
  errorCode?: number
  errc?: number
  errorName?: string
  severity?: Severity
  sev?: Severity
  packageName?: string
  description?: string
  [field: string]: unknown
}

/** The query of the page's address. */
export type Query = Readonly<Record<string, string>>

const callCounts = new WeakMap<BiEventDefinition, number>()

export function isWanted(definition: BiEventDefinition, window: Window, query: Query): boolean {
  if (query['suppressbi'] === 'true' || !mayUseChannel(currentPolicy(window), 'events')) return false
  const calls = (callCounts.get(definition) ?? 0) + 1
  callCounts.set(definition, calls)
  return calls <= (definition.callLimit ?? Infinity) && isInSample(ratioOf(definition, window), window, query)
}

function ratioOf(definition: BiEventDefinition, { rendererModel }: Window): number {
  const ownRatio = rendererModel.siteInfo.documentType === 'VidEziz' ? definition.vidEzizSampleRatio : undefined
  const usual = definition.errorCode || definition.endpoint === 'editor' ? 0 : 10
  return ownRatio ?? definition.sampleRatio ?? usual
}

/** Whether this visit belongs to the sample. It is decided once for the whole visit. */
export function isInSample(ratio: number | undefined, window: Window, query: Query): boolean {
  const { viewerSessionId, requestId } = window.quvBiSession ?? {}
  if (!ratio || ratio < 1 || !viewerSessionId || query['sampleratio'] === 'none') return true
  if (Number.parseInt(viewerSessionId, 16) % ratio === 0) return true
  return createExperiments(window).isOpen('biSampleByRequestId') && Number.parseInt(requestId ?? '', 10) % ratio === 0
}

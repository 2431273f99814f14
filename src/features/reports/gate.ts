// Decides whether a report is sent. Most are not, so only this comes with the viewer, and the code that sends comes
// later.
import { currentPolicy, mayUseChannel } from '../../helpers/visitor/consent'
import { createExperiments } from '../../helpers/visitor/experiments'
import type { QuvBiSession } from '../../page/globals'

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

/** By these numbers a visit belongs to a sample or not. Site code and packages read them on the session record. */
export const coinsOf = ({ coin, viewerSessionId, requestId }: QuvBiSession) => ({
  coin: coin ?? Number.parseInt(viewerSessionId, 16),
  coinByRequestId: requestId ? Number.parseInt(requestId, 10) : undefined,
})

/** Whether this visit belongs to the sample. It is decided once for the whole visit. */
export function isInSample(ratio: number | undefined, window: Window, query: Query): boolean {
  const session = window.quvBiSession
  if (!ratio || ratio < 1 || !session?.viewerSessionId || query['sampleratio'] === 'none') return true
  const { coin, coinByRequestId } = coinsOf(session)
  return (
    coin % ratio === 0 || (createExperiments(window).isOpen('biSampleByRequestId') && coinByRequestId! % ratio === 0)
  )
}

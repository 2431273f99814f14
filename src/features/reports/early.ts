// Reports from the time before the code for them has loaded. It runs before there is a viewer.
import { joinURL, toQueryString } from '../../helpers/addresses/address'
import { currentPolicy, mayUseChannel } from '../../helpers/visitor/consent'
import type { QuvBiSession } from '../../page/globals'
import { deadCode, endpointOf, isError, selected } from './definitions'
import { type BiEventDefinition, isInSample, type Query } from './gate'
import { valuesFor } from './values'

export interface Report {
  definition: BiEventDefinition
  values: Record<string, unknown>
  time?: number
}

/** Takes the reports that site code, external packages and the page's scripts have left on the session. */
export function takeEarly(window: Window, query: Query): Report[] {
  const early = window.quvBiSession?.earlyReports?.splice(0) ?? []
  if (!mayUseChannel(currentPolicy(window), 'performance')) return []
  return early.flatMap(([name, given]): Report[] => {
    if (name !== 'sendBI') {
      const [definition, ...values] = name === 'sendError' ? given : [deadCode, ...given]
      const named = values.map((value, index) => [`p${index + 1}`, value])
      return [{ definition: definition as BiEventDefinition, values: Object.fromEntries(named) }]
    }
    const [adapter, evid, src, pairs, ratio] = given as Parameters<NonNullable<QuvBiSession['sendBI']>>
    return isInSample(ratio, window, query) ? [{ definition: { adapter, evid, src }, values: { ...pairs } }] : []
  })
}

/** Sends a short form of a report, for visitors who leave before the code for full ones has loaded. */
export function sendInShort(window: Window, { definition, values, time = Date.now() }: Report): void {
  const { quvBiSession: session, rendererModel, serviceTopology } = window
  const { eventId, evid, errorCode, errc, errorName: errn, src } = definition
  const told = {
    ...(isError(definition)
      ? { src: 44, evid: 10, errc: errorCode ?? errc, errn }
      : { src: src ?? 42, evid: eventId ?? evid }),
    ts: time - (session?.initialTimestamp ?? time),
    ...(valuesFor(definition, selected(definition, values)) as Record<string, string>),
    rid: session?.requestId,
    msid: rendererModel.metaSiteId,
    vsi: session?.viewerSessionId,
  }
  session?.sendBeacon?.(`${joinURL(serviceTopology.biServerUrl, endpointOf(definition))}?${toQueryString(told)}`)
}

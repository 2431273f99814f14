// Sends reports of the page as a whole, and those of site code and external packages.
import { mapKeys, mapValues } from 'es-toolkit'
import { address, joinURL } from '../../../helpers/addresses/address'
import { reportableText } from '../../../helpers/addresses/reportableText'
import { own } from '../../../helpers/records'
import { currentPolicy, mayUseChannel } from '../../../helpers/visitor/consent'
import type { QuvBiSession } from '../../../page/globals'
import { deadCode } from '../definitions'
import { type BiEventDefinition, isInSample, type Query } from '../gate'
import { toldValue } from '../values'

type Pairs = Readonly<Record<string, unknown>>
type Senders = Required<Pick<QuvBiSession, 'sendBI' | 'sendError' | 'suspectDeadCode'>>

/** From the session's names for values to those of the service. */
const eventNames = { dc: 'server', data_center: 'dc', sid: 'did', uuid: 'uid' }

export function createSenders(window: Window, query: Query): Senders {
  const session = window.quvBiSession!
  const { rendererModel, publicModel, dorvoBase = '' } = window

  function send(endpoint: string, pairs: Pairs): void {
    // Asked anew for each report, so a changed consent counts from the next one on.
    if (!mayUseChannel(currentPolicy(window), 'performance')) return
    const site = { did: rendererModel.siteInfo.siteId, msid: rendererModel.metaSiteId, vsi: session.viewerSessionId }
    // Later names win: pairs may replace c, but not majorVer or the ids of site and visit.
    const values = { c: Date.now(), ...pairs, majorVer: window.clientSideRender ? 3 : 4, ...site }
    session.sendBeacon(
      address(joinURL(window.serviceTopology.biServerUrl, endpoint), [], values as Parameters<typeof address>[2]),
    )
  }

  function sendError(definition: BiEventDefinition, ...values: unknown[]): void {
    // An error is sent without a draw of the sample, unlike the events of sendBI.
    const { errorName, errorCode, severity = 40 } = definition
    send('trg', {
      errn: errorName,
      errc: errorCode,
      sev: severity,
      errscp: 'core',
      cat: 2,
      iss: 1,
      et: session.et,
      is_rollout: session.is_rollout ?? 0,
      dc: session.dc ?? '',
      visitor_id: session.viewerSessionId,
      ...shortened(values),
      evid: 10,
      src: 44,
      ver: /[\d.]*$/.exec(dorvoBase)![0],
      response_time: Date.now() - session.initialTimestamp,
    })
  }

  return {
    sendBI(endpoint, evid, src, pairs, ratio) {
      if (!isInSample(ratio, window, query)) return
      // mapKeys looks up the original names and builds a new object, so no name is changed twice:
      // { dc: 'a', data_center: 'b' } becomes { server: 'a', dc: 'b' }.
      const named = mapKeys(pairs as Record<string, unknown>, (_, name) => own(eventNames, name) ?? name)
      const told = mapValues(named, toldValue)
      // evid, src and uid stand after the told values and so win over pairs of the same name.
      send(endpoint, { ...told, evid, src, uid: rendererModel.userId, tsp: publicModel?.timeSincePublish })
    },
    sendError,
    // callers must be called right here. It drops three lines, which in Chrome are the heading,
    // callers and this function; one more function in between would let a line of this file into
    // the report.
    suspectDeadCode: value => sendError(deadCode, value, callers()),
  }
}

const ALL_VALUES = 1024
/**
 * Each value may have this many characters even when the room is used up, so four values can reach
 * 1024 + 3 × 32 = 1120.
 */
const LEAST = 32

/** At most four values, cut off once they are too long together. */
function shortened(values: readonly unknown[]): Pairs {
  let room = ALL_VALUES
  return Object.fromEntries(
    values.slice(0, 4).map((value, index) => {
      const text = reportableText(String(value)).slice(0, Math.max(room, LEAST))
      // The room may fall below 0, which the maximum above evens out. A short value leaves its
      // unused share to the next ones.
      room -= text.length
      return [`p${index + 1}`, text]
    }),
  )
}

/** The stack trace without the lines of this file. */
const callers = (): string =>
  (new Error().stack ?? '')
    .split('\n')
    .slice(3, 19)
    .map(line => line.trim())
    .join('\n')

// Sends the viewer's steps without the logger, for visitors who leave before it has loaded.
import { reportableText } from '../../../helpers/addresses/reportableText'
import { currentPolicy, mayUseChannel } from '../../../helpers/visitor/consent'

/** The event number of each operation, and whether it ends another one. */
const operations = {
  appLoadingPhaseStart: [28],
  appLoadingPhaseFinish: [22, true],
  appLoaded: [23, true],
  interactionStarted: [24],
  interactionEnded: [25, true],
} as const

export interface Step {
  operation: keyof typeof operations
  name?: string
  /** In milliseconds since the page began. */
  time: number
  /** For steps that end something: when that began. */
  start: number
}
export const isEnd = (operation: Step['operation']): boolean => operations[operation].length > 1

/** Sends the steps as one batch, in the same form as the logger's. */
export function sendStepsInShort(window: Window, steps: readonly Step[]): void {
  const { suvaro, quvBiSession: session, publicModel, rendererModel, serviceTopology } = window
  if (!steps.length || !publicModel || session?.suppressbi || !mayUseChannel(currentPolicy(window), 'operations'))
    return
  const about = { appName: 'fesk-viewer', src: 72, session_id: suvaro?.sessionId, _rp: 'fesk-performance' }
  const events = steps.map(({ operation, name, time, start }) => {
    const own = {
      ...(name && { name: reportableText(name) }),
      ...(isEnd(operation) && { duration: Math.floor(time - start) }),
    }
    return {
      dt: 0,
      f: { ...about, evid: operations[operation][0], _: Math.round(performance.timeOrigin + time), ...own },
    }
  })
  const all = { vsi: session?.viewerSessionId, _msid: rendererModel.metaSiteId }
  window.navigator.sendBeacon(serviceTopology.biServerUrl, JSON.stringify({ dt: 0, e: events, g: all }))
}

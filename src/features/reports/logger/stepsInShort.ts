// How far the viewer came, for a visitor who leaves before those have come who tell of it.
import { reportableText } from '../../../helpers/addresses/reportableText'
import { currentPolicy, mayUseChannel } from '../../../helpers/visitor/consent'
import type { PageWindow } from '../../../page/globals'

/** By their numbers at the service, and whether they end something. */
const operations = {
  appLoadingPhaseStart: [28], appLoadingPhaseFinish: [22, true], appLoaded: [23, true],
  interactionStarted: [24], interactionEnded: [25, true],
} as const

export interface Step {
  operation: keyof typeof operations
  name?: string
  /** On the page's own clock. */
  time: number
}

/** In the form of a batch, as the service's own logger has it. */
export function sendStepsInShort(window: PageWindow, steps: readonly Step[]): void {
  const { suvaro, quvBiSession: session, publicModel, rendererModel, serviceTopology } = window
  if (!steps[0] || !publicModel || session?.suppressbi || !mayUseChannel(currentPolicy(window), 'operations')) return
  const opened = suvaro?.apps?.['fesk-viewer']?.startLoadTime ?? 0
  const starts: Record<string, number> = {}
  const parsed: Step = { operation: 'appLoadingPhaseFinish', name: 'code-parsing-phase', time: steps[0].time }
  const about = { appName: 'fesk-viewer', src: 72, session_id: suvaro?.sessionId, _rp: 'fesk-performance' }
  const events = [parsed, ...steps].map(({ operation, name = '', time }) => {
    const [evid, isEnd] = operations[operation]
    const duration = isEnd && Math.floor(time - (starts[name] ?? opened))
    if (!isEnd) starts[name] = time
    const when = Math.round(performance.timeOrigin + time)
    return { dt: 0, f: { ...about, evid, _: when, ...(name && { name: reportableText(name) }), ...(isEnd && { duration }) } }
  })
  const all = { vsi: session?.viewerSessionId, _msid: rendererModel.metaSiteId }
  window.navigator.sendBeacon(serviceTopology.biServerUrl, JSON.stringify({ dt: 0, e: events, g: all }))
}

// The viewer's own operations: the phases of its start, and later interactions.
import { type BiLogger, type Fields, manager, setHost } from '../../biLogger'
import { startMeasurements } from '../../performance'
import { type ReportingWindow, releaseOf } from '../siteContext'
import type { SuvaroAppLogger } from './appLogger'
import { create } from './create'
import { presetsTypes } from './presets'
import { followConsent } from './session'
import { servedFields, viewerFactory } from './viewerEvents'

export interface Operations {
  /**
   * Lets the logger report something that happened at `time` on the page. If it was already sent in another way, the
   * logger only remembers it.
   */
  at(time: number, tell: (logger: SuvaroAppLogger) => void, already?: { isSent: boolean }): void
  /** Sends the waiting events of all loggers on the page. */
  flushAll(): void
}

export function openOperations(window: ReportingWindow): Operations {
  const { documentServicesModel, serviceTopology } = window
  const loggers: BiLogger[] = []
  // Registered before the viewer's own logger is created, because a logger made earlier would be
  // missing from the list that `flushAll` goes through.
  manager.onLoggerCreated(logger => loggers.push(logger))
  setHost(serviceTopology.biServerUrl)

  const isInEditor = Boolean(documentServicesModel)
  const presetType = isInEditor ? presetsTypes.DS : presetsTypes.FESK
  const biLoggerFactory = viewerFactory(window, { useBatch: true }, presetType).updateDefaults(
    isInEditor ? editorFields(window) : visitFields(window),
  )

  // The time of the step being told, set only while `at` runs. A step taken at 1200 ms but told at
  // 4000 ms is thus timed at 1200.
  let past: number | undefined
  const logger = create(isInEditor ? 'fesk-ds' : 'fesk-viewer', {
    presetType,
    biLoggerFactory,
    isServerSide: false,
    reportBlackbox: true,
    phasesConfig: 'SEND_START_AND_FINISH',
    now: () => past ?? performance.now(),
  })!
  followConsent()
  startMeasurements(window)
  return {
    at(time, tell, already) {
      // Read anew at each call, because muting for a step that was already sent must end in the
      // session's own setting, not simply in unmuted.
      const isMuted = Boolean(window.quvBiSession?.suppressbi)
      past = time
      biLoggerFactory.setMuted(isMuted || Boolean(already?.isSent))
      try {
        tell(logger)
      } finally {
        // Runs even if `tell` throws; otherwise later events would keep the old time or stay
        // muted. Only what `tell` does synchronously sees the past time.
        past = undefined
        biLoggerFactory.setMuted(isMuted)
      }
    },
    // Goes through the list at the time of the call, so loggers created after opening are
    // included.
    flushAll: () => loggers.forEach(one => void one.flush()),
  }
}

/**
 * The server sends the same fields except `vsi`, which is added only here.
 */
const visitFields = (window: ReportingWindow): Fields => ({
  ...servedFields(window),
  vsi: window.quvBiSession?.viewerSessionId,
})

const editorFields = (window: ReportingWindow): Fields => {
  const { rendererModel, documentServicesModel, quvBiSession: session } = window
  const start = session?.initialTimestamp ?? performance.timeOrigin
  return {
    // A function, so that it gives the time elapsed when it is called, not when the logger was
    // opened.
    ts: () => Math.round(Date.now() - start),
    esi: documentServicesModel?.editorSessionId,
    pages_count: rendererModel.pageList.pages.length,
    dm_version: releaseOf(window),
    origin: session?.['origin'],
  }
}

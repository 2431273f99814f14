// The viewer's own operations: how long it took to start, and what visitors wait for later.
import { factory, manager, setHost, type BiLogger, type Fields } from '../../biLogger'
import { startMeasurements } from '../../performance'
import { releaseOf, type ReportingWindow } from '../siteContext'
import type { SuvaroAppLogger } from './appLogger'
import { create } from './create'
import { presetLoader, presetsTypes, renumbered } from './presets'

export interface Operations {
  /** Tells the logger of something that happened at that time of the page. */
  at(time: number, tell: (logger: SuvaroAppLogger) => void): void
  /** Sends what waits in all loggers of the page. */
  flushAll(): void
}

export function openOperations(window: ReportingWindow): Operations {
  const { rendererModel, publicModel, quvBiSession: session, documentServicesModel, serviceTopology } = window
  const loggers: BiLogger[] = []
  manager.onLoggerCreated(logger => loggers.push(logger))
  setHost(serviceTopology.biServerUrl)

  const isInEditor = Boolean(documentServicesModel)
  const presetType = isInEditor ? presetsTypes.DS : presetsTypes.FESK
  const visitor = publicModel?.sessionInfo
  const biLoggerFactory = factory({ useBatch: true })
    .setMuted(Boolean(session?.suppressbi))
    .withUoUContext({ msid: rendererModel.metaSiteId })
    // He may sign in later.
    .withNonEssentialContext({
      visitorId: () => session?.visitorId ?? visitor?.visitorId, siteMemberId: () => session?.siteMemberId ?? visitor?.siteMemberId,
    })
    .updateDefaults({ is_rollout: session?.is_rollout ?? 0, ...(isInEditor ? editorFields(window) : visitFields(window)) })
    .withTransformer(event => ({ type: 'reportBI', ...event, evid: renumbered(event['evid'], presetLoader(presetType)) }))

  let past: number | undefined
  const logger = create(isInEditor ? 'fesk-ds' : 'fesk-viewer', {
    presetType, biLoggerFactory, isServerSide: false, reportBlackbox: true, phasesConfig: 'SEND_START_AND_FINISH',
    now: () => past ?? performance.now(),
  })!
  startMeasurements(window)
  return {
    at(time, tell) {
      past = time
      try {
        tell(logger)
      } finally {
        past = undefined
      }
    },
    flushAll: () => loggers.forEach(one => void one.flush()),
  }
}

const visitFields = ({ quvBiSession: session }: ReportingWindow): Fields => ({
  is_cached: Boolean(session?.isCached),
  dc: session?.dc ?? '',
  ish: Boolean(session?.maybeBot),
  is_sav_rollout: session?.isSAVrollout ?? 0,
  is_dac_rollout: session?.isDACrollout ?? 0,
  vsi: session?.viewerSessionId,
})

const editorFields = (window: ReportingWindow): Fields => {
  const { rendererModel, documentServicesModel, quvBiSession: session } = window
  const start = session?.initialTimestamp ?? performance.timeOrigin
  return {
    ts: () => Math.round(Date.now() - start),
    esi: documentServicesModel?.editorSessionId,
    pages_count: rendererModel.pageList.pages.length,
    dm_version: releaseOf(window),
    origin: session?.['origin'],
  }
}

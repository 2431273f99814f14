// Makes the page's one viewer instance, once the host has everything for it.
import { addPageStructureAndData, flattenStructure, hostApiOf, viewerInputOf, type HostInstance } from '../../host-model'
import type { ReportBeatEvent, ViewerLogger } from '../../analytics'
import type { BatchingStrategy, FunctionLibrary } from '../../model-runtime'
import type { PageWindow } from '../../page/globals'
import type { ClientSpecMap } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import { updateHistory } from './history'
import { addressFunctions } from './pageAddress'
import type { PlatformStorage } from './platformStorage'
import type { Viewer } from './viewer'

export interface ViewerSettings {
  window: PageWindow & { feskInstance?: FeskInstance }
  logger: ViewerLogger
  reportBeatEvent: ReportBeatEvent
  storage: PlatformStorage
  strategy: BatchingStrategy
  /** The applications before the address took some of them away. */
  initialClientSpecMap: ClientSpecMap
}

/** Functions of the host that the viewer's values and features call by name. */
const sharedNames = ['fetch', 'ajax', 'requireFn', 'requireSync', 'requireTPANativeCode', 'getPackageJsonVersion', 'reportActionStart', 'reportActionEnd']

export function createFeskInstance(host: HostInstance, library: FunctionLibrary, viewer: Viewer, settings: ViewerSettings): FeskInstance {
  const { window, logger, reportBeatEvent, storage, strategy, initialClientSpecMap } = settings
  const input = viewerInputOf(host)
  const { captureError, interactionStarted, interactionEnded } = logger
  const { isHttps, stringifyQuery, parseQueryParams } = addressFunctions
  const instance = viewer.createFeskInstance({
    model: {
      ...input,
      storage, initialClientSpecMap, reportBeatEvent,
      renderFlags: window.renderFlags ?? {},
      dorvoBase: window.dorvoBase,
      getWindowObject: () => window,
      loadedFonts: {},
      uploadedFonts: {},
      activeModes: {},
      templatesRefs: {},
      activeVariants: {},
      runtime: { data: {}, behaviors: [], state: {} },
      runtimeEvents: { data: {} },
      rootStyleIds: ['CSS_CONTAINER'],
      rootCompIds: ['FESK_SITE'],
      viewModeSwitchCount: { count: 0 },
    },
    hostApi: hostApiOf(host),
    hostFunctions: {
      ...Object.fromEntries(sharedNames.map(name => [name, library[name]!])),
      ...({
        flattenStructure, addPageStructureAndData, captureError, interactionStarted, interactionEnded, isHttps, stringifyQuery, parseQueryParams,
        prefersReducedMotion: () => window.matchMedia('(prefers-reduced-motion: reduce)').matches,
      } as unknown as FunctionLibrary),
    },
    logger,
    strategy,
  })
  window.feskInstance = instance
  if (input.navigationInfos.primaryPage?.replaceHistory) updateHistory(window, input.navigationInfos, input.currentUrl.full)
  if (/^#!./.test(window.location.hash)) logger.captureError(new Error('received hashbang url'), { level: 'warning' })
  return instance
}

// Makes the page's one viewer instance, once the host has everything for it.
import { pick } from 'es-toolkit'
import type { ReportBeatEvent, ViewerLogger } from '../../analytics'
import { addPageStructureAndData, flattenStructure, hostApiOf, viewerInputOf } from '../../host-model'
import type { HostInstance } from '../../host-model'
import type { BatchingStrategy, FunctionLibrary } from '../../model-runtime'
import type { PageWindow } from '../../page/globals'
import type { ClientSpecMap } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import { updateHistory } from './history'
import { addressFunctions } from './pageAddress'
import type { PlatformStorage } from './platformStorage'
import type { Viewer } from './viewer'

interface ViewerSettings {
  viewer: Viewer
  window: PageWindow & { feskInstance?: FeskInstance }
  logger: ViewerLogger
  reportBeatEvent: ReportBeatEvent
  storage: PlatformStorage
  strategy: BatchingStrategy
  /** The applications before the address took some of them away. */
  initialClientSpecMap: ClientSpecMap
}

/** What fills while the page lives. */
const emptyState = () => ({
  loadedFonts: {},
  uploadedFonts: {},
  activeModes: {},
  activeVariants: {},
  templatesRefs: {},
  runtime: { data: {}, behaviors: [], state: {} },
  runtimeEvents: { data: {} },
  viewModeSwitchCount: { count: 0 },
})

/** Functions of the host that the viewer's values and features call by name. */
const sharedNames = [
  'fetch', 'ajax', 'requireFn', 'requireSync', 'requireTPANativeCode', 'getPackageJsonVersion', 'reportActionStart',
  'reportActionEnd',
]

function hostFunctions({ window, logger }: ViewerSettings, library: FunctionLibrary): FunctionLibrary {
  const own = {
    ...pick(logger, ['captureError', 'interactionStarted', 'interactionEnded']),
    ...pick(addressFunctions, ['isHttps', 'stringifyQuery', 'parseQueryParams']),
    flattenStructure,
    addPageStructureAndData,
    prefersReducedMotion: () => window.matchMedia('(prefers-reduced-motion: reduce)').matches,
  }
  return { ...pick(library, sharedNames), ...(own as unknown as FunctionLibrary) }
}

export function createFeskInstance(host: HostInstance, library: FunctionLibrary, settings: ViewerSettings) {
  const { window, viewer, logger, strategy } = settings
  const input = viewerInputOf(host)
  const instance = viewer.createFeskInstance({
    model: {
      ...input,
      ...emptyState(),
      ...pick(settings, ['storage', 'initialClientSpecMap', 'reportBeatEvent']),
      renderFlags: window.renderFlags ?? {},
      dorvoBase: window.dorvoBase,
      getWindowObject: () => window,
      rootStyleIds: ['CSS_CONTAINER'],
      rootCompIds: ['FESK_SITE'],
    },
    hostApi: hostApiOf(host),
    hostFunctions: hostFunctions(settings, library),
    logger,
    strategy,
  })
  window.feskInstance = instance
  const { navigationInfos, currentUrl } = input
  if (navigationInfos.primaryPage?.replaceHistory) updateHistory(window, navigationInfos, currentUrl.full)
  if (/^#!./.test(window.location.hash)) logger.captureError(new Error('received hashbang url'), { level: 'warning' })
  return instance
}

// The functions that the host can call once the viewer's code is loaded. They create the page's only viewer instance.
import { pick } from 'es-toolkit'
import { createDevice } from '../../helpers/visitor/device'
import { type HostInstance, isOtherPageDrawn } from '../../host-model'
import {
  addPageStructureAndData,
  createFetchAndRequireLibrary,
  flattenStructure,
  hostApiOf,
  viewerInputOf,
  viewerUpdates,
} from '../../host-model/viewer'
import type { BatchingStrategy, FunctionLibrary, ViewerLogger } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { createHistoryLibrary } from './history'
import type { HostOptions } from './init'
import { followReleases } from './releases'
import { createVisitorLibrary } from './visitor'

/**
 * Builds the viewer from the host's data and makes it known to the page. One call of
 * createViewerLibrary sets up the network and history functions, and both the returned library and
 * the viewer's host functions use these same objects. createFeskInstance then runs with the host
 * as `this`: it turns the host's input into a model, hands that to the given builder, and stores
 * the result on the window and on the host. An error on this path goes to `onFatal` instead of to
 * the caller.
 */
export interface ViewerOptions {
  model: Record<string, unknown>
  hostApi: FunctionLibrary
  hostFunctions: FunctionLibrary
  logger: ViewerLogger
  strategy: BatchingStrategy
}
type BuildViewer = (options: ViewerOptions) => FeskInstance
export type LibraryOptions = HostOptions & { onFatal(error: unknown): void }

/** The functions of the host that features and values of the view model call by name. */
export const createHostFunctions = (
  window: Window,
  logger: ViewerLogger,
  network: ReturnType<typeof createFetchAndRequireLibrary>,
  history: ReturnType<typeof createHistoryLibrary>,
) => ({
  ...network,
  ...pick(logger, ['captureError', 'interactionStarted', 'interactionEnded']),
  ...{ flattenStructure, addPageStructureAndData, goToEntry: history.goToEntry },
  /** Shows a message in place of a part that broke, if that part held the whole page. */
  tellVisitor: (place: Element): void => window.startWatch?.tellVisitor(place),
  prefersReducedMotion: (): boolean => window.matchMedia('(prefers-reduced-motion: reduce)').matches,
})

export function createViewerLibrary(options: LibraryOptions, buildViewer: BuildViewer) {
  const { window, logger, records, batching, reportBeatEvent, onFatal } = options
  const network = createFetchAndRequireLibrary(options)
  const history = createHistoryLibrary(window, logger)
  const hostFunctions = createHostFunctions(window, logger, network, history)

  function createViewer(host: HostInstance): FeskInstance {
    const input = viewerInputOf(host)
    // The host is asked only when the start watch is absent or has not noted that the visitor
    // left.
    const isPageLeft = window.startWatch?.isPageLeft || host.$read(isOtherPageDrawn)
    // Later entries of the model win over earlier ones of the same name. So the empty state
    // replaces fields of the input, and `ssrModel` is spread again to keep its own fields beside
    // `isPageLeft`.
    const viewer = buildViewer({
      model: {
        ...input,
        ...emptyState(),
        ...pick(options, ['rawSeoTags', 'tpaSeoInfoServiceUrl']),
        ssrModel: { ...input.ssrModel, isPageLeft },
        device: createDevice(input.requestModel, options.isOnServer ? undefined : window),
        initialClientSpecMap: records.initialClientSpecMap,
        reportBeatEvent,
        renderFlags: window.renderFlags ?? {},
        dorvoBase: window.dorvoBase,
        getWindowObject: () => window,
        rootStyleIds: ['CSS_CONTAINER'],
        rootCompIds: ['FESK_SITE'],
      },
      hostApi: hostApiOf(host),
      hostFunctions: hostFunctions as unknown as FunctionLibrary,
      logger,
      strategy: batching.viewer,
    })
    const { navigationInfos, currentUrl } = input
    const { primaryPage } = navigationInfos
    // This needs the finished viewer's input but not the viewer, and nobody waits for the result,
    // so the viewer is returned at once.
    if (primaryPage?.replaceHistory) {
      const addresses = { next: currentUrl.full, current: window.location.href }
      void history.writeEntry(window, primaryPage, addresses)
    }
    return viewer
  }

  return {
    ...network,
    ...history,
    ...createVisitorLibrary(window, options),
    ...viewerUpdates,
    // The window gets the instance before the host does, so whatever reacts to `setFeskInstance`
    // can already find it there. Releases are followed last, and not on a server. The action ends
    // after the catch, so a failed start is closed too, provided that `onFatal` returns.
    createFeskInstance(this: HostInstance): void {
      const action = network.reportActionStart('createFeskInstance')
      try {
        const feskInstance = createViewer(this)
        Object.assign(window, { feskInstance })
        this.setFeskInstance(feskInstance)
        if (!options.isOnServer) followReleases(window, this)
      } catch (error) {
        onFatal(error)
      }
      network.reportActionEnd(action)
    },
  }
}

/** The parts of the viewer's state that are empty at the start. */
const emptyState = () => ({
  uploadedFonts: {},
  activeModes: {},
  activeVariants: {},
  templatesRefs: {},
  runtimeEvents: { data: {} },
  viewModeSwitchCount: { count: 0 },
})

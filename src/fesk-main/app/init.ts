// The start-up host: puts the host's first state together and lets the host model run, until the page is done.
import { createAnalyticsLibrary, type ReportBeatEvent } from '../../features/reports/host'
import {
  createHostModel, createLoadingLibrary, createRouterLibrary, VIEWER, withEarlyAnswers, type HostInstance, type HostModelInstance,
  type HostServices, type LoadingOptions, type ViewerPackage,
} from '../../host-model'
import type { FunctionLibrary } from '../../model-runtime'
import type { PageWindow } from '../../page/globals'
import type { FeskInstance } from '../../view-model'
import type { createBatching } from './batching'
import type { EditorModels } from './editing'
import { firstState } from './firstState'
import type { flagsOf } from './pageAddress'
import type { AdjustedRecords } from './records'
import type { Viewer } from './viewer'
import { createWarmupLibrary } from './warmup'

export interface HostOptions extends HostServices {
  window: PageWindow
  records: AdjustedRecords
  flags: ReturnType<typeof flagsOf>
  batching: ReturnType<typeof createBatching>
  reportBeatEvent: ReportBeatEvent
  editor?: EditorModels | undefined
  /** There is nobody to see the page, only its markup counts. */
  isOnServer?: boolean
}

export interface Done {
  host: HostModelInstance
  viewer: Viewer
  feskInstance: FeskInstance
  /** The server's markup of this page stands in the container, ready to be adopted. */
  isHydrating: boolean
}

/** How long nobody wonders. */
const PATIENCE = 5000

/** What the host model calls before the viewer's code is there. */
export const createHostLibrary = (
  options: HostOptions, loading: LoadingOptions, { askEarly }: Pick<ReturnType<typeof withEarlyAnswers>, 'askEarly'>,
  onDone: (done: Done) => void,
) => ({
  ...createLoadingLibrary(loading),
  ...createRouterLibrary(options),
  askEarly,
  ...createAnalyticsLibrary(options.window),
  ...createWarmupLibrary(options),
  done(this: HostInstance): void {
    const { feskInstance, ssrModel, packages } = this.$model
    onDone({
      host: this as HostModelInstance, viewer: packages[VIEWER] as Viewer, feskInstance: feskInstance!,
      // Back and forward may have led to another page meanwhile.
      isHydrating: ssrModel.ssrSucceeded && !options.window.startWatch?.isPageLeft,
    })
  },
})

export function init(given: HostOptions): Promise<Done> {
  const early = withEarlyAnswers(given.fetch)
  const options = { ...given, fetch: early.fetch }
  const { window, batching, wait, editor } = options
  return new Promise((resolve, reject) => {
    let isSettled = false
    const settle = <T>(tell: (result: T) => void) => (result: T): void => {
      isSettled = true
      tell(result)
    }
    const onFatal = settle<unknown>(reject)
    const loading = {
      ...options,
      onFatal,
      fetchPageFromDs: editor?.fetchPage,
      onViewer: (viewer: ViewerPackage) => void Object.assign(library, (viewer as Viewer).createLibrary({ ...options, onFatal })),
    }
    const library = createHostLibrary(options, loading, early, settle(resolve)) as unknown as FunctionLibrary

    const host = createHostModel(firstState(options), library, batching.host)
    Object.assign(window, { hostInstance: host })
    whenReady(window.document, () => feedWarmupData(host, window))
    void wait(PATIENCE).then(() => {
      if (!isSettled) console.warn(`This page is still on its way. It waits for: ${host.missingConditions.join(', ')}.`)
    })
  })
}

function whenReady(document: Document, act: () => void): void {
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', act, { once: true })
  else act()
}

/** The server's record stands behind its markup. Of a router's page it knows more than the address tells. */
function feedWarmupData(host: HostModelInstance, { isStreaming, warmupData, startWatch }: PageWindow): void {
  if (!isStreaming || !warmupData || startWatch?.isPageLeft) return host.setWarmupData({ runtime: 'EMPTY' })
  const { currentUrl, rootNavigationInfo } = warmupData
  const infos = host.navigationInfos
  const isBetter = rootNavigationInfo && !infos.primaryPage?.pageId
  host.setParsedUrl(currentUrl)
  if (isBetter) host.setNavigationInfos({ ...infos, primaryPage: rootNavigationInfo })
  host.setWarmupData(warmupData)
}

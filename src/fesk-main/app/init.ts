// Starts the host: creates its first state and its library, and waits until the first page is complete.
import { createAnalyticsLibrary, type ReportBeatEvent } from '../../features/reports/host'
import {
  createHostModel,
  createLoadingLibrary,
  createRouterLibrary,
  type HostInstance,
  type HostModel,
  type HostModelInstance,
  type HostServices,
  isOtherPageDrawn,
  type LoadingOptions,
  VIEWER,
  type ViewerPackage,
  withEarlyAnswers,
} from '../../host-model'
import type { FunctionLibrary } from '../../model-runtime'
import type { SiteTags } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import type { createBatching } from './batching'
import type { Watcher } from './developers'
import type { EditorModels } from './editing'
import { firstState } from './firstState'
import type { flagsOf } from './pageAddress'
import type { AdjustedRecords } from './records'
import { createSiteCodeLibrary } from './siteCode'
import type { Viewer } from './viewer'
import { createWarmupLibrary } from './warmup'

export interface HostOptions extends HostServices, SiteTags {
  window: Window
  records: AdjustedRecords
  flags: ReturnType<typeof flagsOf>
  batching: ReturnType<typeof createBatching>
  reportBeatEvent: ReportBeatEvent
  editor?: EditorModels | undefined
  unpublished?: HostModel['unpublished']
  watcher?: Watcher | undefined
  /** Whether we render on the server, where only the markup is needed. */
  isOnServer?: boolean
}

export interface Done {
  host: HostInstance & HostModelInstance
  viewer: Viewer
  feskInstance: FeskInstance
  /** Whether the container has the server's markup of this page, which the viewer can adopt. */
  isHydrating: boolean
}

/** After this many milliseconds, the console says what the page is still waiting for. */
const SLOW_START = 5000

/** The functions that the host model needs before the viewer's code is loaded. */
export const createHostLibrary = (
  options: HostOptions,
  loading: LoadingOptions,
  { askEarly }: Pick<ReturnType<typeof withEarlyAnswers>, 'askEarly'>,
  onDone: (done: Done) => void,
) => ({
  ...createLoadingLibrary(loading),
  ...createRouterLibrary(options),
  askEarly,
  ...createAnalyticsLibrary(options.window),
  ...createWarmupLibrary(options),
  ...createSiteCodeLibrary(options),
  done(this: HostInstance): void {
    const { feskInstance, ssrModel, packages } = this.$model
    // The viewer has just got the last classes, and some of those components need more data. This is called again.
    if (feskInstance!.dataRequirementsState === false) return
    // The visitor may have gone to another page by "back" or "forward" meanwhile.
    const isLeft = options.window.startWatch?.isPageLeft || this.$read(isOtherPageDrawn)
    onDone({
      host: this as Done['host'],
      viewer: packages[VIEWER] as Viewer,
      feskInstance: feskInstance!,
      isHydrating: ssrModel.ssrSucceeded && !isLeft,
    })
  },
})

export async function init(given: HostOptions): Promise<Done> {
  const unpublished = given.window.publicModel ? undefined : await import('../../host-model/viewer/unpublished')
  const early = withEarlyAnswers(given.fetch)
  return new Promise((resolve, reject) => {
    let isSettled = false
    const settle =
      <T>(tell: (result: T) => void) =>
      (result: T): void => {
        isSettled = true
        tell(result)
      }
    const { onSsrRouteRedirect: redirect } = given
    const options = {
      ...given,
      unpublished,
      fetch: early.fetch,
      ...(redirect && { onSsrRouteRedirect: settle(redirect) }),
    }
    const { window, batching, wait, editor } = options
    const onFatal = settle<unknown>(reject)
    const loading = {
      ...options,
      window: options.isOnServer ? undefined : window,
      onFatal,
      fetchPageFromDs: editor?.fetchPage,
      onViewer: (viewer: ViewerPackage) =>
        void Object.assign(library, (viewer as Viewer).createLibrary({ ...options, onFatal })),
    }
    const library = createHostLibrary(options, loading, early, settle(resolve)) as unknown as FunctionLibrary

    const host = createHostModel(firstState(options), library, batching.host)
    Object.assign(window, { hostInstance: host })
    whenReady(window, () => feedWarmupData(host, window))
    void wait(SLOW_START).then(() => {
      if (!isSettled) console.warn(`This page is still loading. It waits for: ${host.missingConditions.join(', ')}.`)
    })
  })
}

/** The record is the last that the viewer needs of the document. The owner's scripts after it may be slow. */
function whenReady({ document, warmupData }: Window, act: () => void): void {
  if (document.readyState === 'loading' && !warmupData)
    document.addEventListener('DOMContentLoaded', act, { once: true })
  else act()
}

/**
 * Hands the server's record about its markup to the host. For pages of a router the record knows the page, which the
 * address alone doesn't tell.
 */
function feedWarmupData(
  host: HostModelInstance,
  { isStreaming, warmupData, startWatch, location: { hash } }: Window,
): void {
  if (!isStreaming || !warmupData || startWatch?.isPageLeft) return host.setWarmupData({ runtime: 'EMPTY' })
  const { currentUrl, rootNavigationInfo } = warmupData
  const infos = host.navigationInfos
  const isRouterPage = rootNavigationInfo && !infos.primaryPage?.pageId
  // The server never sees the fragment, which names the page in older addresses.
  host.setParsedUrl({ ...currentUrl, hash })
  if (isRouterPage) host.setNavigationInfos({ ...infos, primaryPage: rootNavigationInfo })
  host.setWarmupData(warmupData)
}

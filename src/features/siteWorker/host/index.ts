// The host's half of site code. It starts the workers and what runs in them, long before there is a viewer.
import { patiently } from '../../../helpers/visitor/patience'
import type { HostServices } from '../../../host-model'
import { value } from '../../../host-model/kernel'
import { primaryPageId } from '../../../host-model/navigation'
import type { RunningCode, SiteCodePackage } from '../../../host-model/platform'
import { effect, type HostInstance, input, isPreview } from '../../../host-model/state'
import { viewerPackage } from '../../../host-model/viewerPackage'
import type { FeskInstance } from '../../../view-model'
import { reportStage } from '../reports'
import { platformStorage } from '../storage'
import { programsOf } from './applications'
import { type Context, contexts, rootsOf, shownContexts } from './contexts'
import { openFrames } from './frames'
import { findOwnPrograms, frameOptions, workerAddress } from './programs'
import { bootstrapMessage, isOfService, loadingRound, loadMessage, mayLoad, scriptsOf } from './startMessages'
import { SiteWorkers } from './workers'

type Services = Pick<HostServices, 'fetch' | 'logger'> & { window: Window }

/**
 * The applications are those of the context's own page, but pageId is that of the primary page.
 * For a popup the two differ.
 */
function reportBootstrap({ $read }: HostInstance, context: Context): void {
  const facts = { apps_in_site: programsOf($read, context.pageId).map(({ id }) => id), pageId: $read(primaryPageId) }
  reportStage($read(input('quvBiSession')), 'bootstrap', facts)
}

/**
 * The own programs are awaited first, because the addresses of the worker and of the frames depend
 * on them. In a preview the contexts run in frames, elsewhere in workers.
 */
export async function openSiteCode(
  host: HostInstance,
  { window, fetch, logger }: Services,
): Promise<Required<SiteCodePackage>> {
  const own = await findOwnPrograms(host.$read)
  const workers = new SiteWorkers(
    window,
    workerAddress(host.$read, window, own),
    host.$read(isPreview) ? openFrames(frameOptions(host.$read, window, own)) : undefined,
  )
  // Called inside the write functions below, so a message carries the stored values of the moment
  // in which it is written.
  const stored = (): string => platformStorage(window).serialize()

  const bootstrap = effect(
    function (current: readonly Context[]) {
      for (const context of current) {
        // Until the viewer has loaded, contexts count as shown right away, and their ids are found
        // again if the visitor returns. Later tell() keeps this set.
        if (!this.$model.viewerLoaded) this.$read(shownContexts).add(context.id)
        const write = () => bootstrapMessage(this.$read, context, stored())
        if (workers.sendOnce(context.id, 'quv_code_worker_bootstrap', write)) reportBootstrap(this, context)
      }
    },
    $ => [$(contexts)],
  )

  // Addresses are noted before the download starts, so an effect that runs meanwhile doesn't fetch
  // them again. They are never taken out.
  const asked = new Set<string>()
  async function fetchScript(url: string): Promise<void> {
    asked.add(url)
    const failed = (cause: unknown): void => {
      const failure = new Error('A script for site code could not be loaded.', { cause })
      // The tag leaves out the query: 'a.js?x=1' is reported as 'a.js'.
      logger.captureError(failure, { tags: { script: url.split('?')[0] } })
    }
    // A notice about an application's script would stand on every page, also where nobody misses it.
    const patience = { failed, isMissed: isOfService(host.$read, url), isSeen: true }
    const bytes = await patiently(window, () => fetch(url, null, 'arrayBuffer'), patience)
    workers.addScript(url, bytes as ArrayBuffer)
  }
  // Contexts with the same application share its script, so the addresses pass through a Set. The
  // outer array holds the arguments of the effect, the inner one the addresses. In a preview
  // nothing is fetched here.
  const scripts = effect(
    (urls: readonly string[]) => urls.filter(url => !asked.has(url)).forEach(url => void fetchScript(url)),
    $ => !$(isPreview) && [[...new Set($(contexts).flatMap(({ pageId }) => scriptsOf($, pageId)))]],
  )

  // A new round lets sendOnce send the load message again to a context that has already had one.
  const load = effect(
    function (current: readonly Context[], round: number) {
      for (const context of current) {
        const write = () => loadMessage(this.$read, context, stored())
        workers.sendOnce(context.id, 'quv_code_worker_load', write, round)
      }
    },
    $ => $(mayLoad) && [$(contexts), $(loadingRound)],
  )

  /** The late half of the viewer has to be there when the page's components are. */
  const viewersHalf = effect(
    () => void import('../late').catch(() => {}),
    $ => $(viewerPackage) && $(contexts).length > 0 && [],
  )
  // The contexts are among the arguments so that this runs again after a new page has taken the
  // spare worker.
  const spare = effect(
    () => workers.prepareNext(),
    $ => !$(isPreview) && $(input('renderPhase')) && [$(contexts)],
  )

  // The records share the context ids as keys. For contextsMap, a page 'home' gives ['masterPage',
  // 'home'] and a popup 'offer' only ['offer'].
  const platform = value(
    ($): RunningCode => ({
      hasPlatform: $(contexts).length > 0,
      shouldResetMasterPageContext: $(input('inEditMode')),
      quvCodeAppApi: Object.fromEntries($(contexts).map(({ id }) => [id, workers.connectionTo(id)])),
      contextsMap: Object.fromEntries($(contexts).map(context => [context.id, rootsOf(context)])),
      currentContexts: Object.fromEntries($(contexts).map(({ id, pageId }) => [id, pageId])),
    }),
  )
  function tell(viewer: FeskInstance, isDrawn: boolean): void {
    const { quvCodeAppApi, currentContexts, contextsMap } = host.$read(platform)
    const known = Object.keys(viewer.$model.platformModel.quvCodeAppApi ?? {})
    // Ids that the viewer still knows but that are gone from the new record get undefined, which
    // clears their connection.
    for (const id of new Set([...known, ...Object.keys(quvCodeAppApi)])) viewer.setAppApi(id, quvCodeAppApi[id])
    // What the visitor has done before the code came must stay.
    if (isDrawn) for (const id of Object.keys(currentContexts)) viewer.setContextWasReset(id, true)
    viewer.setCurrentContexts(currentContexts)
    viewer.setContextsMap(contextsMap)

    // The ids of the page before stay in the set until here, so a visitor whose next page fails
    // can return to them. The set is changed in place, because the contexts read the same one.
    const shown = host.$read(shownContexts)
    shown.clear()
    for (const id of Object.keys(currentContexts)) shown.add(id)
    // Comes last, when the viewer has already been given the new connections. After a change from
    // home to pots, the worker of home is stopped here.
    workers.keepOnly([...shown])
  }

  return { effects: [bootstrap, scripts, load, viewersHalf, spare], platform, tell }
}

// The host's half of site code. It starts the workers and what runs in them, long before there is a viewer.
import { isTrustedScript } from '../../../helpers/addresses/trustedScript'
import type { HostServices } from '../../../host-model'
import { isExperimentOpen } from '../../../host-model/experiments'
import { type Read, value } from '../../../host-model/kernel'
import { currentUrl, primaryPageId } from '../../../host-model/navigation'
import type { RunningCode, SiteCodePackage } from '../../../host-model/platform'
import { effect, type HostInstance, input, isPreview, publicModel, serviceTopology } from '../../../host-model/state'
import { viewerPackage } from '../../../host-model/viewerPackage'
import type { FeskInstance } from '../../../view-model'
import { platformStorage } from '../storage'
import { programsOf, siteCode } from './applications'
import { contexts, rootsOf, shownContexts } from './contexts'
import { openFrames } from './frames'
import { bootstrapMessage, loadMessage, mayLoad, scriptsOf } from './startMessages'
import { SiteWorkers } from './workers'

type Services = Pick<HostServices, 'fetch' | 'logger'> & { window: Window }

/** The first browser version whose worker gets the newer program. */
const MODERN_CHROME = 60
function workerAddress({ $read }: HostInstance, { feskVersion }: Window): string {
  const developers = $read(currentUrl).query['workerUrlOverride']
  if (developers && isTrustedScript(developers)) return developers
  const { browserType, browserVersion = 0 } = $read(publicModel)?.deviceInfo ?? {}
  const isModern = browserType === 'Chrome' && Number(browserVersion) >= MODERN_CHROME
  const folder = `/_partials/quv-fesk/${feskVersion}/node_modules/viewer-platform-worker/dist`
  return `${folder}/${isModern ? 'fesk-worker' : 'quvcode-worker'}.js`
}

/** The page that runs site code in the editor's preview. It is on a server of its own, away from the editor. */
function frameAddress($read: Read, { feskVersion }: Window): string {
  const { quvCloudBaseDomain, serverName } = $read(serviceTopology)
  const { instanceId } = $read(siteCode) ?? {}
  const host = instanceId ? `${instanceId}.dev.${quvCloudBaseDomain}` : `editor.${serverName}`
  return `https://${host}/_partials/quv-fesk/${feskVersion}/node_modules/viewer-platform-worker/workerIframeWrapper.html`
}

/** Only one visit of ten is reported. */
const BOOTSTRAP_EVENT = { id: 432, source: 42, ratio: 10 }
function reportBootstrap(host: HostInstance, pageId: string): void {
  const session = host.$read(input('quvBiSession'))
  const facts = {
    apps_in_site: programsOf(host.$read, pageId).map(({ id }) => id),
    stage: 'bootstrap',
    pageId: host.$read(primaryPageId),
    pn: session?.pn,
  }
  session?.sendBI?.('ugc-viewer', BOOTSTRAP_EVENT.id, BOOTSTRAP_EVENT.source, facts, BOOTSTRAP_EVENT.ratio)
}

export function openSiteCode(host: HostInstance, { window, fetch, logger }: Services): SiteCodePackage {
  const worker = workerAddress(host, window)
  const page = host.$read(isPreview) ? frameAddress(host.$read, window) : undefined
  const isShared = isExperimentOpen(host.$read, 'ds_experimentalIframeWorkerWrapper')
  const isDebug = host.$read(input('isDebug'))
  const workers = new SiteWorkers(
    window,
    worker,
    page ? openFrames({ window, page, worker, isDebug, isShared }) : undefined,
  )
  const stored = (): string => platformStorage(window).serialize()

  const bootstrap = effect(
    function (ids: readonly string[]) {
      for (const context of this.$read(contexts)) {
        if (!ids.includes(context.id)) continue
        if (!this.$model.viewerLoaded) this.$read(shownContexts).add(context.id)
        const write = () => bootstrapMessage(this.$read, context, stored())
        if (workers.sendOnce(context.id, 'quv_code_worker_bootstrap', write)) reportBootstrap(this, context.pageId)
      }
    },
    $ => [$(contexts).map(({ id }) => id)],
  )

  const asked = new Set<string>()
  async function fetchScript(url: string): Promise<void> {
    asked.add(url)
    try {
      workers.addScript(url, (await fetch(url, null, 'arrayBuffer')) as ArrayBuffer)
    } catch (error) {
      asked.delete(url)
      const failure = new Error('A script for site code could not be loaded.', { cause: error })
      logger.captureError(failure, { tags: { script: url.split('?')[0] } })
    }
  }
  const scripts = effect(
    (urls: readonly string[]) => urls.filter(url => !asked.has(url)).forEach(url => void fetchScript(url)),
    $ => !$(isPreview) && [[...new Set($(contexts).flatMap(({ pageId }) => scriptsOf($, pageId)))]],
  )

  const load = effect(
    function (ids: readonly string[]) {
      for (const context of this.$read(contexts)) {
        const write = () => loadMessage(this.$read, context, stored())
        if (ids.includes(context.id)) workers.sendOnce(context.id, 'quv_code_worker_load', write)
      }
    },
    $ => $(mayLoad) && [$(contexts).map(({ id }) => id)],
  )

  /** The late half of the viewer has to be there when the page's components are. */
  const viewersHalf = effect(
    () => void import('../late').catch(() => {}),
    $ => $(viewerPackage) && $(contexts).length > 0 && [],
  )
  const spare = effect(
    () => workers.prepareNext(),
    $ => !$(isPreview) && $(input('renderPhase')) && [$(contexts)],
  )

  const platform = value(
    ($): RunningCode => ({
      hasPlatform: $(contexts).length > 0,
      shouldResetMasterPageContext: $(input('inEditMode')),
      quvCodeAppApi: Object.fromEntries($(contexts).map(({ id }) => [id, workers.connectionTo(id)])),
      contextsMap: Object.fromEntries($(contexts).map(context => [context.id, rootsOf(context)])),
      currentContexts: Object.fromEntries($(contexts).map(({ id, pageId }) => [id, pageId])),
    }),
  )
  function tell(viewer: FeskInstance): void {
    const { quvCodeAppApi, currentContexts, contextsMap } = host.$read(platform)
    const known = Object.keys(viewer.$model.platformModel.quvCodeAppApi ?? {})
    for (const id of new Set([...known, ...Object.keys(quvCodeAppApi)])) viewer.setAppApi(id, quvCodeAppApi[id])
    viewer.setCurrentContexts(currentContexts)
    viewer.setContextsMap(contextsMap)

    const shown = host.$read(shownContexts)
    shown.clear()
    for (const id of Object.keys(currentContexts)) shown.add(id)
    workers.keepOnly([...shown])
  }

  return { effects: [bootstrap, scripts, load, viewersHalf, spare], platform, tell }
}

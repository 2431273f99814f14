// Where the worker's program is, and the page that runs it in the editor's preview.
import { isTrustedScript } from '../../../helpers/addresses/trustedScript'
import { isExperimentOpen } from '../../../host-model/experiments'
import type { Read } from '../../../host-model/kernel'
import { currentUrl } from '../../../host-model/navigation'
import { input, publicModel, serviceTopology } from '../../../host-model/state'
import { siteCode } from './applications'
import type { FrameOptions } from './frames'

const PACKAGE = 'node_modules/viewer-platform-worker'
const folderOf = ({ feskVersion }: Window): string => `/_partials/quv-fesk/${feskVersion}/${PACKAGE}`

/** Developers can run the program, and the page around it, from their own machine. */
function ownPrograms($: Read): { worker?: string; page?: string } {
  const base = $(input('feskBase'))
  const folder = base && isTrustedScript(base) ? `${base}/${PACKAGE}` : undefined
  const page = folder && `${folder}/workerIframeWrapper.html`
  const asked = $(currentUrl).query['workerUrlOverride']
  const worker = asked || (folder && `${folder}/dist/quvcode-worker.js`)
  if (!worker || isTrustedScript(worker)) return { ...(worker && { worker }), ...(page && { page }) }
  console.error('workerUrlOverride should be a url served from localhost')
  return {}
}

/** The first browser version whose worker gets the newer program. */
const MODERN_CHROME = 60
function servedProgram($: Read, window: Window): string {
  const { browserType, browserVersion = 0 } = $(publicModel)?.deviceInfo ?? {}
  const isModern = browserType === 'Chrome' && Number(browserVersion) >= MODERN_CHROME
  return `${folderOf(window)}/dist/${isModern ? 'fesk-worker' : 'quvcode-worker'}.js`
}
export function workerAddress($: Read, window: Window): string {
  const [own, here] = [ownPrograms($).worker, `${window.location.origin}/`]
  // A program of the page's own server needs no detour.
  return own?.replace(here, '/') ?? servedProgram($, window)
}

/** The page is on a server of its own, away from the editor. */
function servedPage($: Read, window: Window): string {
  const { quvCloudBaseDomain, serverName } = $(serviceTopology)
  const { instanceId } = $(siteCode) ?? {}
  const host = instanceId ? `${instanceId}.dev.${quvCloudBaseDomain}` : `editor.${serverName}`
  return `https://${host}${folderOf(window)}/workerIframeWrapper.html`
}
export function frameOptions($: Read, window: Window): FrameOptions {
  const isShared = isExperimentOpen($, 'ds_experimentalIframeWorkerWrapper')
  const { page, worker } = ownPrograms($)
  const programs =
    isShared && page && worker ? { page, worker } : { page: servedPage($, window), worker: servedProgram($, window) }
  return { ...programs, window, isShared, isDebug: $(input('isDebug')) }
}

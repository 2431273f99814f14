// Where the worker's program is, and the page that runs it in the editor's preview.
import { isExperimentOpen } from '../../../host-model/experiments'
import type { Read } from '../../../host-model/kernel'
import { currentUrl } from '../../../host-model/navigation'
import { input, publicModel, serviceTopology } from '../../../host-model/state'
import { siteCode } from './applications'
import type { FrameOptions } from './frames'

export const PACKAGE = 'node_modules/viewer-platform-worker'
const folderOf = ({ feskVersion }: Window): string => `/_partials/quv-fesk/${feskVersion}/${PACKAGE}`

/** A developer's own. */
export interface OwnPrograms {
  worker?: string | undefined
  page?: string | undefined
}
export async function findOwnPrograms($: Read): Promise<OwnPrograms> {
  const isWanted = $(currentUrl).query['workerUrlOverride'] || $(input('feskBase')).includes('//localhost')
  return isWanted ? (await import('./ownPrograms')).ownPrograms($) : {}
}

/** The first browser version whose worker gets the newer program. */
const MODERN_CHROME = 60
function servedProgram($: Read, window: Window): string {
  const { browserType, browserVersion = 0 } = $(publicModel)?.deviceInfo ?? {}
  const isModern = browserType === 'Chrome' && Number(browserVersion) >= MODERN_CHROME
  return `${folderOf(window)}/dist/${isModern ? 'fesk-worker' : 'quvcode-worker'}.js`
}
/** A program of the page's own server needs no detour, so its address gets no host. */
export const workerAddress = ($: Read, window: Window, own: OwnPrograms): string =>
  own.worker?.replace(`${window.location.origin}/`, '/') ?? servedProgram($, window)

/** The page is on a server of its own, away from the editor. */
function servedPage($: Read, window: Window): string {
  const { quvCloudBaseDomain, serverName } = $(serviceTopology)
  const { instanceId } = $(siteCode) ?? {}
  const host = instanceId ? `${instanceId}.dev.${quvCloudBaseDomain}` : `editor.${serverName}`
  return `https://${host}${folderOf(window)}/workerIframeWrapper.html`
}
/** Only a frame that all contexts share can have a developer's page, and only with his program. */
export function frameOptions($: Read, window: Window, { page, worker }: OwnPrograms): FrameOptions {
  const isShared = isExperimentOpen($, 'ds_experimentalIframeWorkerWrapper')
  const programs =
    isShared && page && worker ? { page, worker } : { page: servedPage($, window), worker: servedProgram($, window) }
  return { ...programs, window, isShared, isDebug: $(input('isDebug')) }
}

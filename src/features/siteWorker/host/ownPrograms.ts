// Lets developers run the worker's program, and the page around it, from their own machine. Only they load this.
import { isTrustedScript } from '../../../helpers/addresses/trustedScript'
import type { Read } from '../../../host-model/kernel'
import { currentUrl } from '../../../host-model/navigation'
import { input } from '../../../host-model/state'
import { type OwnPrograms, PACKAGE } from './programs'

export function ownPrograms($: Read): OwnPrograms {
  const base = $(input('feskBase'))
  const folder = isTrustedScript(base) ? `${base}/${PACKAGE}` : undefined
  const page = folder && `${folder}/workerIframeWrapper.html`
  const worker = $(currentUrl).query['workerUrlOverride'] || (folder && `${folder}/dist/quvcode-worker.js`)
  if (!worker || isTrustedScript(worker)) return { page, worker }
  console.error('workerUrlOverride should be a url served from localhost')
  return {}
}

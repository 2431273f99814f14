// The id of the browser session, which joins the reports of the page and those of its frames. The page makes it, and the
// frame keeps a copy in its own cookie.
import { readSession, writeSession } from '../../helpers/visitor/browserSession'
import { mayUseChannel } from '../../helpers/visitor/consent'
import type { HostBridge } from '../host/bridge'

/** The cookie is written anew so many milliseconds before it ends, and at most so often. */
const EARLY = 1000

type Host = Pick<HostBridge, 'getCommonConfig' | 'getConsent' | 'onCommonConfigChanged' | 'reportVisitorActivity'>

export function createSession(document: Pick<Document, 'cookie' | 'URL'>, host: Host) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const known = (): string | undefined => {
    if (!mayUseChannel(host.getConsent(), 'events')) return undefined
    const id = host.getCommonConfig('bsi')
    return typeof id === 'string' && id ? id : readSession(document)
  }
  function extend(): void {
    clearTimeout(timer)
    const id = known()
    const end = writeSession(document, id)
    if (id) timer = setTimeout(extend, Math.max(EARLY, end - Date.now() - EARLY))
  }
  host.onCommonConfigChanged(extend)
  extend()
  return {
    getBsi(): string | undefined {
      host.reportVisitorActivity()
      return known()
    },
  }
}

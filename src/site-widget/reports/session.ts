// The id of the browser session, which joins the reports of the page and those of its frames. The page makes it, and the
// frame keeps a copy in its own cookie.

import { mayUseChannel } from '../../helpers/visitor/consent'
import { parseCookieString } from '../../helpers/visitor/cookies'
import type { HostBridge } from '../host/bridge'

const COOKIE = 'bSession'
const LASTS = 1_800_000
/** The cookie is written anew so long before it ends, and at most so often. */
const EARLY = 1000

type Host = Pick<HostBridge, 'getCommonConfig' | 'getConsent' | 'onCommonConfigChanged' | 'reportVisitorActivity'>

function endOf(now: number): number {
  const tomorrow = new Date(now + 86_400_000)
  return Math.min(now + LASTS, tomorrow.setHours(0, 0, 0, 0))
}

export function createSession(document: Pick<Document, 'cookie'>, host: Host) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const isAllowed = (): boolean => mayUseChannel(host.getConsent(), 'events')
  const write = (value: string, end: number): void => {
    document.cookie = `${COOKIE}=${value}; expires=${new Date(end).toUTCString()}; path=/; SameSite=None; Secure`
  }
  const known = (): string | undefined => {
    const id = host.getCommonConfig('bsi')
    return typeof id === 'string' && id ? id : parseCookieString(document.cookie)[COOKIE]
  }
  function extend(): void {
    clearTimeout(timer)
    const id = isAllowed() ? known() : undefined
    if (!id) return write('', 0)
    const now = Date.now()
    const end = endOf(now)
    write(id, end)
    timer = setTimeout(extend, Math.max(EARLY, end - now - EARLY))
  }
  host.onCommonConfigChanged(extend)
  extend()
  return {
    getBsi(): string | undefined {
      host.reportVisitorActivity()
      return isAllowed() ? known() : undefined
    },
  }
}

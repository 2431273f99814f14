// The browser session: an id that a visitor's pages share for half an hour, with their count. It needs consent.
import { mayUseChannel } from '../../helpers/visitor/consent'
import { parseCookieString } from '../../helpers/visitor/cookies'
import type { CommonConfig, ConsentCategories } from '../../page/records'

const COOKIE = 'bSession'
const DURATION = 30 * 60_000

type Listener = (bsi: string | null) => void
/** A policy, or the record around it. */
export type Policy = ConsentCategories | { policy?: ConsentCategories }

export interface BsiManager {
  /** The session's id, "|", and the count of its pages up to this one of the load. Each call prolongs the session. */
  getBsi(pageNumber?: number): string | null
  destroy(): void
}
export interface BsiInstanceWrapper {
  instance: BsiManager
  registerToBsiChanges(listener: Listener): void
  notifyListenersOnBsiChange: Listener
}
export interface BsiOptions {
  initialPolicy: Policy | undefined
  /** The current settings. They are read for each call, so that a withdrawn consent counts at once. */
  getCommonConfig(): CommonConfig | undefined
  setCommonConfigValue(key: 'bsi', value: string | null): void
}

export function createBsiManager(window: Window, options: BsiOptions): BsiInstanceWrapper {
  const { initialPolicy, getCommonConfig, setCommonConfigValue } = options
  const listeners: Listener[] = []
  const notifyListenersOnBsiChange: Listener = bsi => listeners.forEach(listener => listener(bsi))
  /** The page of this load on which the session was started or found, and the session's count there. */
  let start = { count: 1, page: 1 }
  let current: string | null | undefined
  let renewal: number | undefined

  function begin(page: number): string | null {
    start = { count: 1, page }
    return prolong(newId(), page)
  }

  function prolong(id: string, page: number): string | null {
    const mayExist = isAllowed(getCommonConfig()?.consentPolicy ?? initialPolicy)
    const bsi = mayExist ? `${id}|${start.count + page - start.page}` : null
    const expiry = Math.min(Date.now() + DURATION, new Date().setHours(24, 0, 0, 0))
    writeSession(window, bsi, expiry)
    if (bsi !== current || !bsi) tell(bsi)
    window.clearTimeout(renewal)
    if (bsi) renewal = window.setTimeout(() => begin(page), expiry - Date.now())
    return bsi
  }

  function tell(bsi: string | null): void {
    current = bsi
    if (getCommonConfig()) setCommonConfigValue('bsi', bsi)
    notifyListenersOnBsiChange(bsi)
  }

  function getBsi(page = 1): string | null {
    // Without cookies the session lasts as long as the page.
    const [id, count] = (readSession(window) || current || '').split('|')
    if (!id) return begin(page)
    if (current === undefined) start = { count: Number.parseInt(count ?? '', 10) || 1, page }
    return prolong(id, page)
  }

  getBsi()
  return {
    instance: { getBsi, destroy: () => window.clearTimeout(renewal) },
    registerToBsiChanges: listener => void listeners.push(listener),
    notifyListenersOnBsiChange,
  }
}

function isAllowed(policy: Policy | undefined): boolean {
  const categories = policy && 'policy' in policy ? policy.policy : (policy as ConsentCategories | undefined)
  return mayUseChannel(categories, 'events')
}

export const newId = (): string =>
  [...crypto.getRandomValues(new Uint32Array(4))].map(part => part.toString(36)).join('')

function readSession({ document }: Window): string | undefined {
  try {
    return parseCookieString(document.cookie)[COOKIE]
  } catch {
    return undefined
  }
}

/** In a sandboxed frame, access to cookies throws. */
function writeSession({ document }: Window, bsi: string | null, expiry: number): void {
  try {
    document.cookie = `${COOKIE}=${bsi}; expires=${new Date(bsi ? expiry : 0).toUTCString()}; path=/; SameSite=None; Secure`
  } catch {
    // Without cookies the session lasts as long as the page.
  }
}

// The browser session: an id that a visitor's pages share for half an hour, with their count. It needs consent.
import { newId } from '../../helpers/newId'
import { readSession, writeSession } from '../../helpers/visitor/browserSession'
import { mayUseChannel } from '../../helpers/visitor/consent'
import type { CommonConfig, ConsentCategories } from '../../page/records'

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
    const end = writeSession(window.document, bsi)
    if (bsi !== current || !bsi) tell(bsi)
    window.clearTimeout(renewal)
    if (bsi) renewal = window.setTimeout(() => begin(page), end - Date.now())
    return bsi
  }

  function tell(bsi: string | null): void {
    current = bsi
    if (getCommonConfig()) setCommonConfigValue('bsi', bsi)
    notifyListenersOnBsiChange(bsi)
  }

  function getBsi(page = 1): string | null {
    // Without cookies the session lasts as long as the page.
    const [id, count] = (readSession(window.document) || current || '').split('|')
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

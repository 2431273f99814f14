// What the loggers of a page share with each other and with the script in its head.
import { currentPolicy, mayUseChannel } from '../../../../helpers/visitor/consent'
import type { PageWindow } from '../../../../page/globals'
import { newId } from '../../browserSession'

type Shared = NonNullable<PageWindow['suvaro']>
const page = (): PageWindow => globalThis as unknown as PageWindow

const KEY = 'suvaro.logger.sessionId'

/** One for the browser, over many visits: it stays only where the visitor may be followed. */
export function findSessionId(): string {
  const { suvaro } = page()
  const isKept = mayUseChannel(currentPolicy(page()), 'events')
  const id = suvaro?.sessionId || (isKept && storage(() => localStorage.getItem(KEY))) || newId()
  if (suvaro) suvaro.sessionId = id
  storage(() => (isKept ? localStorage.setItem(KEY, id) : localStorage.removeItem(KEY)))
  return id
}

/** Who refuses later leaves no trace for his next visit. */
export const followConsent = (): void => globalThis.addEventListener?.('consentPolicyChanged', findSessionId)

function storage<T>(use: () => T): T | undefined {
  try {
    return use()
  } catch {
    return undefined
  }
}

export function sharedEntry(appName: string): NonNullable<Shared['apps']>[string] {
  const { apps } = (page().suvaro ??= {})
  const all = (page().suvaro!.apps = apps ?? {})
  return Object.hasOwn(all, appName) ? all[appName]! : (all[appName] = { startLoadTime: 0 })
}

export const sharedRecord = (): Shared | undefined => page().suvaro

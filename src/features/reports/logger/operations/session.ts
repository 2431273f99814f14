// The record that a page's loggers share with each other and with the script in its head.
import { newId } from '../../../../helpers/newId'
import { currentPolicy, mayUseChannel } from '../../../../helpers/visitor/consent'

type Shared = NonNullable<Window['suvaro']>

/** The server has no window. */
const page = globalThis as Pick<Window, 'suvaro' | 'consentPolicyManager'>
const KEY = 'suvaro.logger.sessionId'

/** The browser's session id. It is kept for later visits only with the visitor's consent. */
export function findSessionId(): string {
  const { suvaro } = page
  const isKept = mayUseChannel(currentPolicy(page), 'events')
  const id = suvaro?.sessionId || (isKept && storage(() => localStorage.getItem(KEY))) || newId()
  if (suvaro) suvaro.sessionId = id
  storage(() => (isKept ? localStorage.setItem(KEY, id) : localStorage.removeItem(KEY)))
  return id
}

/** Removes the stored session id when the visitor withdraws his consent. */
export const followConsent = (): void => globalThis.addEventListener?.('consentPolicyChanged', findSessionId)

function storage<T>(use: () => T): T | undefined {
  try {
    return use()
  } catch {
    return undefined
  }
}

export function sharedEntry(appName: string): NonNullable<Shared['apps']>[string] {
  const { apps } = (page.suvaro ??= {})
  const all = (page.suvaro!.apps = apps ?? {})
  return Object.hasOwn(all, appName) ? all[appName]! : (all[appName] = { startLoadTime: 0 })
}

export const sharedRecord = (): Shared | undefined => page.suvaro

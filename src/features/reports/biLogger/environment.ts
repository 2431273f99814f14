// Where a sender runs: in a page, in a frame or in a worker.
import { parseCookieString } from '../../../helpers/visitor/cookies'

export type Scope = Record<string, any>

export const globalScope = (): Scope => globalThis

export const isWebWorker = (scope = globalScope()): boolean => 'WorkerGlobalScope' in scope && !('document' in scope)

type CookieRule = string | { name: string; transform(value: string): string | undefined }

/** Those that hold something. Closed frames have none. */
export function getCookies(rules: Readonly<Record<string, CookieRule>>): Record<string, string> {
  const cookies = readCookies()
  const pairs = Object.entries(rules).flatMap(([field, rule]) => {
    const { name, transform } = typeof rule === 'string' ? { name: rule, transform: (value: string) => value } : rule
    const value = transform(cookies[name] ?? '')
    return value ? [[field, value]] : []
  })
  return Object.fromEntries(pairs)
}

function readCookies(): Record<string, string> {
  try {
    return parseCookieString(globalScope()['document']?.cookie)
  } catch {
    return {}
  }
}

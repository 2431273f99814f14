// What the logger asks of the page, frame or worker that it runs in.
import { parseCookieString } from '../../../helpers/visitor/cookies'

export type Scope = Record<string, any>

export const globalScope = (): Scope => globalThis

export const isWebWorker = (scope = globalScope()): boolean => 'WorkerGlobalScope' in scope && !('document' in scope)

type CookieRule = string | { name: string; transform(value: string): string | undefined }

/** The cookies that have a value. In a sandboxed frame there are none. */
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

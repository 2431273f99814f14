// Whose scripts may run.
import { toUrl } from './address'

/**
 * Whether a script that an address names may run: it lies under one of the bases, or on this machine.
 * Without a base nothing else may.
 */
export function isTrustedScript(address: string, bases: readonly (string | undefined)[] = []): boolean {
  const url = toUrl(address)
  if (!url || !['http:', 'https:'].includes(url.protocol) || url.username || url.password) return false
  if (url.hostname === 'localhost') return true
  return bases.some(text => {
    const base = toUrl(text?.startsWith('//') ? `https:${text}` : (text ?? ''))
    if (!base || base.origin !== url.origin) return false
    const folder = base.pathname.endsWith('/') ? base.pathname : `${base.pathname}/`
    return url.pathname.startsWith(folder)
  })
}

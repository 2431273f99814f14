// Decides whether a script that an address names may run.
import { toUrl } from './address'

/** Whether we trust a script. It must be inside one of the base addresses, or on the local machine. */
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

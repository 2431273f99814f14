// A developer's own build of a widget or controller on a live site: the page's address names its script.
import { isTrustedScript } from './trustedScript'

/** "id=address,id=address". Of two for one id the later counts. A refused address leaves a message. */
export function scriptOverrides(
  text: string | undefined,
  bases: readonly (string | undefined)[],
  warn: (message: string) => void,
): Record<string, string> {
  const pairs = (text ?? '').split(',').map(pair => pair.split('=').map(part => part.trim()))
  const named = Object.fromEntries(pairs.flatMap(([id, address]) => (id && address ? [[id, address]] : [])))
  const places = [...bases.filter(Boolean), 'localhost'].join(' or ')
  return Object.fromEntries(
    Object.entries(named).filter(([, address]) => {
      const isTrusted = isTrustedScript(address, bases)
      if (!isTrusted) warn(`URL override ${address} is invalid. please use a URL served from ${places}`)
      return isTrusted
    }),
  )
}

// Lets developers try their own build of a widget or controller on a live site. The page's address names the script.
import { isTrustedScript } from './trustedScript'

/**
 * Reads "id=address,id=address". If an id occurs twice, the later address wins. Addresses that aren't trusted cause a
 * warning.
 */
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

// A developer's own build of a widget or controller on a live site: the page's address names its script.
import { isTrustedScript } from './safeAddress'

/** "id=address,id=address". Of two for one id the later counts. */
export function scriptOverrides(text: string | undefined, base: string | undefined, onRefused: (address: string) => void): Record<string, string> {
  const pairs = (text ?? '').split(',').flatMap((pair): [string, string][] => {
    const [id, address] = pair.split('=')
    return id && address ? [[id, address]] : []
  })
  const trusted = pairs.filter(([, address]) => isTrustedScript(address, [base]) || void onRefused(address))
  return Object.fromEntries(trusted)
}

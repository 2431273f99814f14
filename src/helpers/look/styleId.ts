// Short style ids for components that have no style. They are made from the name of the component's skin.
import { sha256 } from '../sha256'

/** Base64 of the text's SHA-256 digest, without padding. */
export const base64Sha256 = (text: string): string => btoa(String.fromCharCode(...sha256(text))).replace(/=+$/, '')

const known = new Map<string, string>()

/**
 * Turns "a.b.Skin" into "s_" and some letters, always the same for a skin. Names without a dot are style ids already.
 */
export function shortenStyleId(name: string): string {
  if (!name?.includes('.')) return name
  let short = known.get(name)
  if (!short) {
    const text = base64Sha256(name).slice(-5) + name.slice(name.lastIndexOf('.') + 1)
    known.set(name, (short = `s_${text.replace(/[^a-z]/gi, '')}`))
  }
  return short
}

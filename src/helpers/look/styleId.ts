// Short style ids: components without a style of their own are styled under a name made from their skin's.
import { sha256 } from '../sha256'

/** Base64 of the text's SHA-256 digest, without padding. */
export const base64Sha256 = (text: string): string => btoa(String.fromCharCode(...sha256(text))).replace(/=+$/, '')

const known = new Map<string, string>()

/** "a.b.Skin" becomes "s_" and letters, always the same ones. A name without a dot is a style id already, and no name stays none. */
export function shortenStyleId(name: string): string {
  if (!name?.includes('.')) return name
  let short = known.get(name)
  if (!short) {
    const text = base64Sha256(name).slice(-5) + name.slice(name.lastIndexOf('.') + 1)
    known.set(name, (short = `s_${text.replace(/[^a-z]/gi, '')}`))
  }
  return short
}

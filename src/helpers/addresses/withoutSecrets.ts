import { holdsSecret } from './secrets'

/** A signed record, such as a JWT: parts in base64, one of them JSON. "eyJ" is the start of such a part, `{"`. */
export const signedRecord = /eyJ[\w-]{8}/

/** An address, or another text, without the secrets in it. */
export const withoutSecrets = (text: string): string =>
  text
    .replace(/[^\s"'<>]+/g, word => (holdsSecret(word) ? word.split('#!').map(cleaned).join('#!') : word))
    .replace(/[\w.-]+/g, word => (signedRecord.test(word) ? '***' : word))

function cleaned(address: string): string {
  const [place = '', ...pairs] = address.split(/(?=[?&;#])/)
  const bare = place.replace(/\/\/[^/@]*@/, '//').replace(/[^/]+/g, part => (holdsSecret(part) ? '***' : part))
  const kept = pairs.filter(pair => !holdsSecret(pair)).join('')
  return bare + kept.replace(/^&/, '?')
}

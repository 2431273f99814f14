// Finds the addresses in a text.

// Languages without spaces between words go on right behind an address.
const unspaced = ['Han', 'Hiragana', 'Katakana', 'Hangul', 'Thai', 'Lao', 'Khmer', 'Myanmar']
  .map(script => `\\p{Script=${script}}`)
  .join('')
const addresses = new RegExp(`\\b(?:https?://|www\\.)[^\\s<>"'\\u3000-\\u303f\\uff00-\\uffef${unspaced}]+`, 'giu')

const pairs: Readonly<Record<string, string>> = { ')': '(', ']': '[', '}': '{' }
const count = (text: string, sign: string): number => text.split(sign).length - 1

/** Without the signs that end a sentence. A closing bracket belongs to the address if it was opened there. */
function trimmed(found: string): string {
  const last = found.at(-1)!
  const opening = pairs[last]
  const isOutside = opening ? count(found, last) > count(found, opening) : '.,:;!?…*_~'.includes(last)
  return isOutside ? trimmed(found.slice(0, -1)) : found
}

export const addressesIn = (text: string): { index: number; found: string }[] =>
  [...text.matchAll(addresses)]
    .map(({ 0: found, index }) => ({ index, found: trimmed(found) }))
    .filter(({ found }) => !/^(?:https?:\/\/|www\.?)$/i.test(found))

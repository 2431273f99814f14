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
  // Counted once: a message may end with thousands of them.
  const unopened = Object.fromEntries(
    Object.entries(pairs).map(([closing, opening]) => [closing, count(found, closing) - count(found, opening)]),
  )
  const isOutside = (last: string): boolean => (last in pairs ? unopened[last]!-- > 0 : '.,:;!?…*_~'.includes(last))
  let end = found.length
  while (isOutside(found[end - 1]!)) end--
  return found.slice(0, end)
}

export const addressesIn = (text: string): { index: number; found: string }[] =>
  [...text.matchAll(addresses)]
    .map(({ 0: found, index }) => ({ index, found: trimmed(found) }))
    .filter(({ found }) => !/^(?:https?:\/\/|www\.?)$/i.test(found))

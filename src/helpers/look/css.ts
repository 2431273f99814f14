// Prepares values for style sheets and selectors, so that none of them can end its rule.

/** A safe value. Signs that could end a declaration, a rule or the style element are removed. */
export function cssText(value: string | number): string {
  const text = String(value).replace(/[;{}<>\\]/g, '')
  return isClosed(text) ? text : ''
}

/**
 * Everything in a value that can't open something: quoted texts, plain addresses and other signs. Comments aren't
 * matched.
 */
const closed =
  /[^"'()[\]{}/u]+|"[^"\n\r\f]*"|'[^'\n\r\f]*'|url\(\s*[^"'()\s]*\s*\)|(?!\/\*|url\(\s*[^"'\s)])[^"'()[\]{}]/gi
const partners: Readonly<Record<string, string>> = { ')': '(', ']': '[', '}': '{' }

/** Whether a value closes all its brackets and quotes. If not, it would swallow the rules behind it. */
export function isClosed(text: string): boolean {
  const open: string[] = []
  for (const sign of text.replace(closed, '')) {
    if ('([{'.includes(sign)) open.push(sign)
    else if (!partners[sign] || open.pop() !== partners[sign]) return false
  }
  return !open.length
}

/** The value as a number, or the fallback if it isn't a number. */
export function cssNumber(value: unknown, fallback = 0): number {
  const number = Number(value ?? fallback)
  return Number.isFinite(number) ? number : fallback
}

/** An id, escaped for selectors. */
export const cssName = (id: string): string =>
  id.replace(/^\d|[^\w-]/gu, sign => `\\${sign.codePointAt(0)!.toString(16)} `)

/** An address as `url("…")`. It is also safe in the markup of a style element. */
export const cssUrl = (address: string): string =>
  `url("${address.replace(/["\\\n\r\f<]/g, sign => encodeURIComponent(sign))}")`

/** Divides "margin-top: 2px; color:red" into names and values. */
export const declarationsOf = (declarations: string): [name: string, value: string][] =>
  // A ";" inside quotes or brackets belongs to the value.
  (declarations.match(/(?:[^;"'(]|"[^"\n]*"|'[^'\n]*'|\([^)]*(?:\)|$))+/g) ?? []).flatMap(declaration => {
    const colon = declaration.indexOf(':')
    const name = declaration.slice(0, colon).trim()
    const value = declaration.slice(colon + 1).trim()
    return colon > 0 && name && value ? [[name, value] as [string, string]] : []
  })

/** The declarations as a record, with names like `marginTop`. */
export const stylesOf = (declarations: string): Record<string, string> =>
  Object.fromEntries(declarationsOf(declarations).map(([name, value]) => [camelCased(name), value]))
const camelCased = (name: string): string =>
  name.startsWith('--') ? name : name.replace(/-([a-z])/g, (_, letter: string) => letter.toUpperCase())

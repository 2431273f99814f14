// Values that go into style sheets and selectors. None of them can close the rule that it stands in.

/** A plain value. Signs that end a declaration, a rule or the style element are dropped. */
export function cssText(value: string | number): string {
  const text = String(value).replace(/[;{}<>\\]/g, '')
  return isClosed(text) ? text : ''
}

/** Quoted texts, bare addresses, and signs that open nothing. A comment always opens something. */
const closed = /[^"'()[\]{}/u]+|"[^"\n\r\f]*"|'[^'\n\r\f]*'|url\(\s*[^"'()\s]*\s*\)|(?!\/\*|url\(\s*[^"'\s)])[^"'()[\]{}]/gi
const partners: Readonly<Record<string, string>> = { ')': '(', ']': '[', '}': '{' }

/** Whether a value closes what it opens. One that doesn't would swallow the rules behind it. */
export function isClosed(text: string): boolean {
  const open: string[] = []
  for (const sign of text.replace(closed, '')) {
    if ('([{'.includes(sign)) open.push(sign)
    else if (!partners[sign] || open.pop() !== partners[sign]) return false
  }
  return !open.length
}

/** Numbers are numbers: what is none counts as the fallback. */
export function cssNumber(value: unknown, fallback = 0): number {
  const number = Number(value ?? fallback)
  return Number.isFinite(number) ? number : fallback
}

/** An id as selectors write it. Ordinary ones stay the same. */
export const cssName = (id: string): string =>
  id.replace(/^\d|[^\w-]/gu, sign => `\\${sign.codePointAt(0)!.toString(16)} `)

/** An address inside `url("…")`. It may stand in the markup of a style element. */
export const cssUrl = (address: string): string =>
  `url("${address.replace(/["\\\n\r\f<]/g, sign => encodeURIComponent(sign))}")`

/** "margin-top: 2px; color:red" as names and values. */
export const declarationsOf = (declarations: string): [name: string, value: string][] =>
  // A ";" inside quotes or brackets belongs to the value.
  (declarations.match(/(?:[^;"'(]|"[^"\n]*"|'[^'\n]*'|\([^)]*(?:\)|$))+/g) ?? []).flatMap(declaration => {
    const colon = declaration.indexOf(':')
    const name = declaration.slice(0, colon).trim()
    const value = declaration.slice(colon + 1).trim()
    return colon > 0 && name && value ? [[name, value] as [string, string]] : []
  })

/** The same as a record in camel case. */
export const stylesOf = (declarations: string): Record<string, string> =>
  Object.fromEntries(declarationsOf(declarations).map(([name, value]) => [camelCased(name), value]))
const camelCased = (name: string): string =>
  name.startsWith('--') ? name : name.replace(/-([a-z])/g, (_, letter: string) => letter.toUpperCase())

// Values that go into style sheets and selectors. None of them can close the rule that it stands in.

/** A plain value. Signs that end a declaration, a rule or the style element are dropped. */
export function cssText(value: string | number): string {
  const text = String(value).replace(/[;{}<>\\]|\/\*/g, '')
  return isClosed(text) ? text : text.replace(/["'()]/g, '')
}

/** A quote or bracket without its partner would swallow the rules behind it. */
function isClosed(text: string): boolean {
  let rest = text.replace(/"[^"\n]*"|'[^'\n]*'/g, '')
  while (/\([^()]*\)/.test(rest)) rest = rest.replace(/\([^()]*\)/g, '')
  return !/["'()]/.test(rest)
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
  (declarations.match(/(?:[^;"'(]|"[^"\n]*"|'[^'\n]*'|\([^)]*\))+/g) ?? []).flatMap(declaration => {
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

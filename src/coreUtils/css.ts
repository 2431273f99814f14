// Values that go into style sheets and selectors. None of them can close the rule that it stands in.

/** A plain value. Signs that end a declaration, a rule or the style element are dropped. */
export const cssText = (value: string | number): string => String(value).replace(/[;{}<>\\]|\/\*/g, '')

/** An address inside `url("…")`. */
export const cssUrl = (address: string): string => `url("${address.replace(/["\\\n\r\f]/g, sign => encodeURIComponent(sign))}")`

/** "margin-top: 2px; color:red" as a record in camel case. */
export const stylesOf = (declarations: string): Record<string, string> =>
  Object.fromEntries(
    // A ";" inside quotes or brackets belongs to the value.
    (declarations.match(/(?:[^;"'(]|"[^"]*"|'[^']*'|\([^)]*\))+/g) ?? []).flatMap(declaration => {
      const colon = declaration.indexOf(':')
      const name = declaration.slice(0, colon).trim()
      const value = declaration.slice(colon + 1).trim()
      return colon > 0 && name && value ? [[camelCased(name), value]] : []
    }),
  )
const camelCased = (name: string): string =>
  name.startsWith('--') ? name : name.replace(/-([a-z])/g, (_, letter: string) => letter.toUpperCase())

// Finds the declarations for an element in the page's style sheets.

/** Values by property, without shorthands. */
export type Declarations = Readonly<Record<string, string>>
type Declaration = [property: string, value: string, isImportant: boolean]

interface Rule {
  selector: string
  /** An id, class or tag name that the element must have, or `*`. */
  target: string
  specificity: number
  declarations: Declaration[]
}

/** Matches the properties that affect lines and heights. */
const decidesLines = new RegExp(
  '^(?:top|bottom|font|line-height|letter-spacing|word-|text-(?:transform|indent)|white-space|display|float|position|margin' +
    '|padding|border-.*width|(?:min-|max-)?(?:width|height)|vertical-align|list-style-position|writing-mode|column' +
    '|hyphens|flex|gap|align-items|grid-template-columns|aspect-ratio|max-lines)',
)

const smaller = { 'font-size': '0.83333em' }
/** What browsers do where no rule says otherwise. The page's own rules do away with the rest. */
const usual: Readonly<Record<string, Declarations>> = {
  blockquote: { 'margin-top': '1em', 'margin-bottom': '1em', 'margin-left': '40px', 'margin-right': '40px' },
  hr: { 'margin-top': '0.5em', 'margin-bottom': '0.5em', 'border-top-width': '1px', 'border-bottom-width': '1px' },
  td: { 'padding-top': '1px', 'padding-bottom': '1px' },
  sup: { ...smaller, 'vertical-align': 'super' },
  sub: { ...smaller, 'vertical-align': 'sub' },
  small: smaller,
  big: { 'font-size': '1.2em' },
  h1: { 'font-size': '2em' },
  h2: { 'font-size': '1.5em' },
  h3: { 'font-size': '1.17em' },
  h5: { 'font-size': '0.83em' },
  h6: { 'font-size': '0.67em' },
}

/** Reads all rules once, and returns a function that finds those for an element. */
export function sheetsOf(document: Document): (element: Element) => Declarations {
  const rulesByTarget = new Map<string, Rule[]>()
  const rules = [...document.querySelectorAll('style')].flatMap(({ sheet }) => (sheet ? rulesOf(sheet) : []))
  for (const rule of rules) rulesByTarget.set(rule.target, [...(rulesByTarget.get(rule.target) ?? []), rule])
  const order = new Map(rules.map((rule, index) => [rule, index]))

  return element => {
    const targets = [`#${element.id}`, ...[...element.classList].map(name => `.${name}`), element.localName, '*']
    const found = targets
      .flatMap(target => rulesByTarget.get(target) ?? [])
      .filter(({ selector }) => matches(element, selector))
      .sort((one, other) => one.specificity - other.specificity || order.get(one)! - order.get(other)!)
    const all = [...found.flatMap(({ declarations }) => declarations), ...inlineOf(element)]
    const wins = (isImportant: boolean) => all.filter(declaration => declaration[2] === isImportant)
    return { ...usual[element.localName], ...Object.fromEntries([...wins(false), ...wins(true)]) }
  }
}

/** Names an element with those around it. Elements with the same path have the same declarations. */
export const pathOf = (element: Element, path: string): string =>
  [
    path,
    element.localName,
    ...['class', 'style', 'dir', 'data-state'].map(name => element.getAttribute(name) ?? ''),
    // The first of several may have another margin.
    element.previousElementSibling ? '+' : '',
  ].join('|')

function matches(element: Element, selector: string): boolean {
  try {
    return element.matches(selector)
  } catch {
    // The server's document doesn't know some states, like "focus-visible". They don't apply while the page is drawn.
    return false
  }
}

const rulesOf = ({ cssRules }: CSSStyleSheet): Rule[] =>
  ([...cssRules] as CSSStyleRule[]).flatMap(({ selectorText, style }) => {
    const declarations = selectorText ? declarationsOf(style) : []
    return declarations.length ? selectorText.split(/,(?![^(]*\))/).map(text => ruleOf(text.trim(), declarations)) : []
  })

const declarationsOf = (style: CSSStyleDeclaration): Declaration[] =>
  Array.from(style)
    .filter(name => decidesLines.test(name))
    .map(name => [name, style.getPropertyValue(name), style.getPropertyPriority(name) === 'important'])

/** Reads inline styles through a rule, because this document only expands shorthands in rules. */
function inlineOf(element: Element): Declaration[] {
  const text = element.getAttribute('style')
  if (!text) return []
  const sheet = element.ownerDocument.createElement('style')
  sheet.textContent = `a{${text}}`
  return declarationsOf((sheet.sheet!.cssRules[0] as CSSStyleRule).style)
}

function ruleOf(selector: string, declarations: Declaration[]): Rule {
  const bare = selector.replace(/\[[^\]]*\]|::?[\w-]+(?:\([^)]*\))?/g, '')
  const own = /[^\s>+~]*$/.exec(bare)![0]
  const count = (pattern: RegExp): number => selector.match(pattern)?.length ?? 0
  return {
    selector,
    declarations,
    target: /#[^\\.#)]+(?=[.#]|$)/.exec(own)?.[0] ?? /\.[\w-]+/.exec(own)?.[0] ?? /^[a-z][\w-]*/.exec(own)?.[0] ?? '*',
    specificity: count(/#[\w-]+/g) * 10_000 + count(/\.[\w-]+|\[|:(?!:|not)/g) * 100 + count(/(?<![\w.#:[-])[a-z]/g),
  }
}

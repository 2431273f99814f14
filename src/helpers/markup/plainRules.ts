// Reads the style sheets that drawing programs write, for the server, which has no browser to do it. It writes them as
// browsers do, from nothing but the words in these tables.

/** A rule that applies only inside an element, and to the element itself. */
export const ruleWithin = (scope: string, selectors: string, declarations: string): string =>
  `${scope} :is(${selectors}),${scope}:is(${selectors}){${declarations}}`

/** Comments and blanks, a rule that is left out since it loads files, or a plain one. */
const part =
  /\s+|\/\*.*?\*\/|@font-face\s*\{(?:[^{}"'\\/]|\/(?!\*)|"[^"{}\\\n]*"|'[^'{}\\\n]*')*\}|([^{}@\\/]+)\{([^{}\\]*)\}/sy

/** Limits a sheet to the part of the page that the scope selects. Throws if anything in it isn't known. */
export function plainRules(sheet: string, scope: string): string {
  const parts = new RegExp(part)
  let rules = ''
  while (parts.lastIndex < sheet.length) {
    const at = parts.lastIndex
    const [whole, selectors, declarations] = parts.exec(sheet) ?? []
    if (!whole) throw new Error(`Unknown rule in a drawing: ${sheet.slice(at, at + 50)}`)
    if (selectors) rules += ruleWithin(scope, selectorsOf(selectors), declarationsIn(declarations!))
  }
  return rules
}

/** Names of elements, classes and ids, one inside the other. */
const selector = /^(?:\*|(?=\S)[a-z]*(?:[.#]-?[a-z_][\w-]*|\[data-rules="[\w-]+"\])*)$/i
const selectorsOf = (text: string): string =>
  text
    .split(',')
    .map(one => {
      const names = one.trim().split(/\s+/)
      // Browsers change capitals in the names of elements.
      if (names.some(name => !selector.test(name) || /^[a-z]*[A-Z]/.test(name))) throw unknown(one)
      return names.join(' ')
    })
    .join(', ')

const unknown = (text: string): Error => new Error(`Unknown style in a drawing: ${text.trim().slice(0, 50)}`)

function declarationsIn(text: string): string {
  const found = new Map<string, string>()
  for (const declaration of text.split(';')) {
    if (!declaration.trim()) continue
    const [, name = '', value = ''] = /^\s*([a-z-]+)\s*:\s*(.*?)\s*$/s.exec(declaration) ?? []
    if (name === 'enable-background') continue
    const written = Object.hasOwn(kinds, name) ? kinds[name]!(value) : undefined
    if (!written) throw unknown(declaration)
    // The last one counts, in its own place.
    found.delete(name)
    found.set(name, written)
  }
  return [...found].map(([name, value]) => `${name}:${value};`).join('')
}

/** Writes a value as browsers do, or gives nothing if it isn't known. */
type Kind = (value: string) => string | undefined

const either =
  (...known: Kind[]): Kind =>
  value => {
    for (const kind of known) {
      const written = kind(value)
      if (written) return written
    }
    return undefined
  }
const words = (list: string): Kind => {
  const known = new Set(list.split(' '))
  return value => (known.has(value.toLowerCase()) ? value.toLowerCase() : undefined)
}
const listOf =
  (kind: Kind, between: RegExp): Kind =>
  value => {
    const items = value.split(between).map(kind)
    return items.every(Boolean) ? items.join(', ') : undefined
  }

const numberWith =
  (units: RegExp): Kind =>
  value => {
    const [, digits, unit = ''] = /^(-?\d{0,5}(?:\.\d+)?)([a-z]*)$/.exec(value) ?? []
    const number = Number(Number(digits || Number.NaN).toPrecision(6))
    // Browsers write very small numbers in another form.
    const isPlain = number === 0 || Math.abs(number) >= 0.0001
    return isPlain && units.test(unit) ? `${number}${unit}` : undefined
  }
const positive =
  (kind: Kind): Kind =>
  value =>
    value.startsWith('-') ? undefined : kind(value)
const amount = positive(numberWith(/^$/))
const measure = numberWith(/^(?:px|pt|mm|em)?$/)
const length = numberWith(/^(?:px|pt|mm|em)$/)

const hex: Kind = value => {
  const [, short, long] = /^#(?:([\da-f]{3})|([\da-f]{6}))$/i.exec(value) ?? []
  const pairs = (short?.replace(/./g, '$&$&') ?? long)?.match(/../g)
  return pairs ? `rgb(${pairs.map(pair => Number.parseInt(pair, 16)).join(', ')})` : undefined
}
const color = either(
  hex,
  words(
    'currentcolor transparent black white red green blue yellow cyan magenta lime navy teal gray grey silver maroon ' +
      'olive purple orange pink gold tan brown beige ivory azure bisque coral indigo khaki linen orchid peru plum ' +
      'salmon sienna snow tomato violet wheat',
  ),
)
/** Only to parts of the drawing. */
const reference: Kind = value => {
  const [, , id] = /^url\((["']?)#([\w-]+)\1\)$/.exec(value) ?? []
  return id ? `url("#${id}")` : undefined
}
const none = words('none')
const paint = either(color, reference, none)
const effect = either(reference, none)

const font: Kind = value => {
  const [, quote, name = ''] = /^(["']?)([a-z][\w-]*(?: [a-z][\w-]*)*)\1$/i.exec(value) ?? []
  // Quotes make other names of "serif" and the like.
  if (!name || (quote && /^[a-z-]+$/.test(name))) return undefined
  return name.includes(' ') ? `"${name}"` : name
}

const fillRule = words('nonzero evenodd')
const kinds: Readonly<Record<string, Kind>> = {
  fill: paint,
  stroke: paint,
  color,
  'stop-color': color,
  'flood-color': color,
  opacity: amount,
  'fill-opacity': amount,
  'stroke-opacity': amount,
  'stop-opacity': amount,
  'flood-opacity': amount,
  'stroke-miterlimit': amount,
  'stroke-width': positive(measure),
  'stroke-dashoffset': measure,
  'stroke-dasharray': either(none, listOf(positive(measure), /\s*,\s*|\s+/)),
  'stroke-linecap': words('butt round square'),
  'stroke-linejoin': words('miter round bevel'),
  'fill-rule': fillRule,
  'clip-rule': fillRule,
  'clip-path': effect,
  mask: effect,
  filter: effect,
  'mask-type': words('alpha luminance'),
  isolation: words('isolate auto'),
  'mix-blend-mode': words(
    'normal multiply screen overlay darken lighten color-dodge color-burn hard-light soft-light difference exclusion ' +
      'hue saturation color luminosity',
  ),
  display: words('none inline block'),
  visibility: words('visible hidden'),
  overflow: words('visible hidden'),
  'font-family': listOf(font, /\s*,\s*/),
  'font-size': positive(length),
  'font-weight': words('normal bold 100 200 300 400 500 600 700 800 900'),
  'font-style': words('normal italic'),
  'letter-spacing': length,
  'text-anchor': words('start middle end'),
  'text-rendering': words('auto geometricprecision optimizelegibility optimizespeed'),
  'shape-rendering': words('auto geometricprecision crispedges optimizespeed'),
}

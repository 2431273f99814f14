// Rewrites the CSS rules in a drawing, because a `style` element in a drawing applies to the whole page. The new rules
// apply to this drawing only, and load nothing. Rules that load files could send the content of the page's links
// elsewhere, letter by letter.
import { addSheet } from '../look/addSheet'
import { declarationsOf, isClosed } from '../look/css'
import { plainRules, ruleWithin } from './plainRules'

/** Whether an attribute is also a CSS property, like `fill`. Its value is then read like CSS. */
export const isStyleProperty = (name: string): boolean => CSS.supports(name, 'initial')

/**
 * CSS functions that load files. References to parts of the drawing itself, like "url(#glow)", are allowed. A
 * backslash isn't, since escapes can hide the name of a function.
 */
const fetching = /url\((?!\s*["']?#)|src\(|image\(|-set\(|\\/i
export const loads = (value: string): boolean => fetching.test(value)

/** The valid declarations of a style that load nothing, as text. */
export const declarationsInside = (style: CSSStyleDeclaration): string =>
  declarationsOf(style.cssText)
    .filter(([, value]) => !loads(value) && isClosed(value))
    .map(([name, value]) => `${name}:${value};`)
    .join('')

/**
 * Limits the rules of a drawing to the drawing itself. Most drawings use the same class names, like "cls-1", so their
 * rules would also change other drawings.
 */
export function keepRulesInside(root: Element, markOf: () => string): void {
  const styles = [...root.querySelectorAll('style')]
  if (!styles.length) return
  const mark = markOf()
  root.setAttribute('data-rules', mark)
  markCopied(root, mark)
  // The component gives the root another id.
  const texts = styles.map(({ textContent }) =>
    textContent.replace(/#([\w-]+)/g, (whole, id) =>
      id === root.id && !isColor.test(id) ? `[data-rules="${mark}"]` : whole,
    ),
  )
  const scope = `:where([data-rules="${mark}"])`
  const limited = import.meta.env.SSR ? texts.map(text => plainRules(text, scope)) : rulesIn(root, texts, mark, scope)
  styles.forEach((style, at) => (style.textContent = limited[at]!))
}

/** Lets the browser read the sheets of a drawing, and limits them. */
function rulesIn(root: Element, texts: readonly string[], mark: string, scope: string): string[] {
  // A document without a window parses rules, but loads nothing.
  const page = document.implementation.createHTMLDocument()
  const sheets = texts.map(text => addSheet(page, text).sheet!.cssRules)
  const own = new Map(sheets.flatMap(keyframesIn).map((name, at) => [CSS.escape(name), `frames${at}-${mark}`]))
  for (const part of root.querySelectorAll<SVGElement>('[style]')) nameAnimations(part.style, own)
  return sheets.map(rules => textOf(rules, scope, own))
}

/** Browsers match the rules for a copy that `use` makes only with what is inside the copy, so its parts need the mark. */
function markCopied(root: Element, mark: string): void {
  const uses = [...root.querySelectorAll('use')]
  const copied = new Set(uses.map(use => use.getAttribute('href') ?? use.getAttribute('xlink:href')))
  for (const source of root.querySelectorAll('[id]')) {
    if (!copied.has(`#${source.id}`)) continue
    for (const part of [source, ...source.querySelectorAll('*')]) part.setAttribute('data-rules', mark)
  }
}

/** An id that could also be a colour can't be told from one. */
const isColor = /^[\da-f]{3,8}$/i
/** Programs also write ids like "paint0_linear_1:2" and "Dégradé_5". */
const referred = /#([^\s"'&#(){},;<>]+)/g

/**
 * Gives unique ids to the gradients, masks and other parts that a drawing refers to. Most drawing programs count them
 * from the same name, and a drawing would take those of the first one in the page.
 */
export function keepReferencesInside(root: Element, markup: string, markOf: () => string): void {
  const named = new Set([...markup.matchAll(referred)].map(([, id]) => id))
  const parts = [...root.querySelectorAll('[id]')].filter(({ id }) => named.has(id) && !isColor.test(id))
  if (!parts.length) return
  const mark = markOf()
  root.setAttribute('data-rules', mark)
  const ids = new Set(parts.map(({ id }) => id))
  // In a selector, a class or a state may follow.
  const renamed = (text: string): string =>
    text.replace(referred, (whole, name: string) => {
      const id = ids.has(name) ? name : /^[\w-]*/.exec(name)![0]
      return ids.has(id) ? `#${id}-${mark}${name.slice(id.length)}` : whole
    })
  for (const part of parts) part.id += `-${mark}`
  for (const { attributes } of root.querySelectorAll('*')) {
    for (const attribute of attributes) {
      if (attribute.value.includes('#')) attribute.value = renamed(attribute.value)
    }
  }
  for (const style of root.querySelectorAll('style')) style.textContent = renamed(style.textContent ?? '')
}

type Names = ReadonlyMap<string, string>

const keyframesIn = (rules: CSSRuleList): string[] =>
  [...rules].flatMap(rule => {
    if (rule instanceof CSSKeyframesRule) return [rule.name]
    return rule instanceof CSSGroupingRule ? keyframesIn(rule.cssRules) : []
  })

/**
 * Gives the animations of a drawing unique names, because keyframes with the same name replace each other in the whole
 * page.
 */
function nameAnimations(style: CSSStyleDeclaration, own: Names): void {
  const names = style.animationName.split(', ')
  if (names.some(name => own.has(name))) style.animationName = names.map(name => own.get(name) ?? name).join(', ')
}

/**
 * The rules as text, each limited to the drawing. Nested rules and other kinds are left out, as they can't be limited.
 */
function textOf(rules: CSSRuleList, scope: string, own: Names): string {
  return [...rules]
    .map(rule => {
      if (rule instanceof CSSStyleRule) {
        nameAnimations(rule.style, own)
        return ruleWithin(scope, rule.selectorText, declarationsInside(rule.style))
      }
      if (rule instanceof CSSKeyframesRule) {
        const frames = ([...rule.cssRules] as CSSKeyframeRule[]).map(
          ({ keyText, style }) => `${keyText}{${declarationsInside(style)}}`,
        )
        return `@keyframes ${own.get(CSS.escape(rule.name))}{${frames.join('')}}`
      }
      if (rule instanceof CSSMediaRule) return `@media ${rule.conditionText}{${textOf(rule.cssRules, scope, own)}}`
      if (rule instanceof CSSSupportsRule) {
        return `@supports ${rule.conditionText}{${textOf(rule.cssRules, scope, own)}}`
      }
      return ''
    })
    .join('')
}

// The rules in a drawing. They stand in the page like all others, so they are written anew: for this drawing alone, and
// without anything that loads. Else they could tell a stranger what stands in the page's links, letter by letter.
import { declarationsOf, isClosed } from '../look/css'
import { base64Sha256 } from '../look/styleId'

/** `fill` and its like are attributes too, and are read as style sheets are. */
export const isStyleProperty = (name: string): boolean => CSS.supports(name, 'initial')

/** Functions that fetch. A drawing may only name its own parts: "url(#glow)". Escapes can write all of them in other letters. */
const fetching = /url\((?!\s*["']?#)|src\(|image\(|-set\(|\\/i
export const loads = (value: string): boolean => fetching.test(value)

/** What the browser understood of a style, as text. */
export const declarationsInside = (style: CSSStyleDeclaration): string =>
  declarationsOf(style.cssText)
    .filter(([, value]) => !loads(value) && isClosed(value))
    .map(([name, value]) => `${name}:${value};`)
    .join('')

/** Most drawings call their parts "cls-1". Their rules hold for them alone, or they would paint others, and the page. */
export function keepRulesInside(root: Element): void {
  const styles = [...root.querySelectorAll('style')]
  if (!styles.length) return
  const mark = base64Sha256(root.outerHTML).replace(/\W/g, '_')
  root.setAttribute('data-rules', mark)
  const sheets = styles.map(style => {
    const sheet = new CSSStyleSheet()
    // Leaves out what the rules would load from elsewhere as rules.
    sheet.replaceSync(style.textContent!)
    return sheet.cssRules
  })
  const own = new Map(sheets.flatMap(keyframesIn).map((name, at) => [CSS.escape(name), `frames${at}-${mark}`]))
  for (const part of root.querySelectorAll<SVGElement>('[style]')) nameAnimations(part.style, own)
  styles.forEach((style, at) => (style.textContent = textOf(sheets[at]!, `:where([data-rules="${mark}"])`, own)))
}

type Names = ReadonlyMap<string, string>

const keyframesIn = (rules: CSSRuleList): string[] =>
  [...rules].flatMap(rule => {
    if (rule instanceof CSSKeyframesRule) return [rule.name]
    return rule instanceof CSSGroupingRule ? keyframesIn(rule.cssRules) : []
  })

/** Keyframes of one name replace each other in the whole page: those of a drawing carry its mark. */
function nameAnimations(style: CSSStyleDeclaration, own: Names): void {
  const names = style.animationName.split(', ')
  if (names.some(name => own.has(name))) style.animationName = names.map(name => own.get(name) ?? name).join(', ')
}

/** Rules of other kinds, and rules within rules, reach beyond the drawing. */
function textOf(rules: CSSRuleList, scope: string, own: Names): string {
  return [...rules]
    .map(rule => {
      if (rule instanceof CSSStyleRule) {
        nameAnimations(rule.style, own)
        const selector = `:is(${rule.selectorText})`
        return `${scope} ${selector},${scope}${selector}{${declarationsInside(rule.style)}}`
      }
      if (rule instanceof CSSKeyframesRule) {
        const frames = ([...rule.cssRules] as CSSKeyframeRule[]).map(({ keyText, style }) => `${keyText}{${declarationsInside(style)}}`)
        return `@keyframes ${own.get(CSS.escape(rule.name))}{${frames.join('')}}`
      }
      if (rule instanceof CSSMediaRule) return `@media ${rule.conditionText}{${textOf(rule.cssRules, scope, own)}}`
      if (rule instanceof CSSSupportsRule) return `@supports ${rule.conditionText}{${textOf(rule.cssRules, scope, own)}}`
      return ''
    })
    .join('')
}

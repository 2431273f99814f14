// Cleans SVG drawings: removes everything that could run scripts, load files, or style the rest of the page.
import createPurifier, { type Config, type DOMPurify } from 'dompurify'
import { declarationsInside, isStyleProperty, keepReferencesInside, keepRulesInside, loads } from './svgRules'
import { markupPolicy } from './trustedMarkup'

const config = {
  USE_PROFILES: { svg: true, svgFilters: true },
  ADD_TAGS: ['use'],
  ADD_ATTR: ['filterUnits', 'data-type', 'data-color', 'data-bbox'],
  KEEP_CONTENT: false,
  RETURN_DOM_FRAGMENT: true,
} as const satisfies Config

/** Removes references to other files. Links may lead to any safe address. */
function keepInside(node: Element): void {
  for (const { name, value } of [...node.attributes]) {
    const isReference = name === 'href' || name === 'xlink:href'
    const isForeign = isReference
      ? node.localName !== 'a' && !value.startsWith('#')
      : isStyleProperty(name) && loads(value)
    if (isForeign) node.removeAttribute(name)
  }
  const { style } = node as SVGElement
  if (node.hasAttribute('style')) node.setAttribute('style', declarationsInside(style))
}

let purifier: DOMPurify | undefined
function ownPurifier(): DOMPurify {
  if (purifier) return purifier
  purifier = createPurifier(window)
  purifier.addHook('afterSanitizeAttributes', keepInside)
  return purifier
}

/** The cleaned drawing, or `undefined` if the markup contains none. */
export function cleanDrawing(markup: string): SVGSVGElement | undefined {
  const TRUSTED_TYPES_POLICY = (markupPolicy() ?? null) as NonNullable<Config['TRUSTED_TYPES_POLICY']> | null
  const root = ownPurifier()
    .sanitize(markup, { ...config, TRUSTED_TYPES_POLICY })
    ?.querySelector('svg')
  if (!root) return undefined
  keepReferencesInside(root, markup)
  keepRulesInside(root)
  return root
}

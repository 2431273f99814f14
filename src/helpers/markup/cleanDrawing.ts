// Cleans SVG drawings: removes everything that could run scripts, load files, or style the rest of the page.
import createPurifier, { type Config, type DOMPurify } from 'dompurify'
import { once } from 'es-toolkit'
import { base64Sha256 } from '../look/styleId'
import { declarationsInside, isStyleProperty, keepReferencesInside, keepRulesInside, loads } from './svgRules'
import { markupPolicy } from './trustedMarkup'

const config = {
  USE_PROFILES: { svg: true, svgFilters: true },
  // The purifier leaves out what could change an address later. `keepInside` looks at just that.
  ADD_TAGS: ['use', 'animate', 'set'],
  ADD_ATTR: ['filterUnits', 'from', 'to', 'calcMode', 'data-type', 'data-color', 'data-bbox'],
  KEEP_CONTENT: false,
  RETURN_DOM_FRAGMENT: true,
} as const satisfies Config

/** A picture that is part of the drawing itself. */
const embedded = /^data:image\/(png|jpe?g|gif|webp)[;,]/i

/**
 * What an animation may change: an attribute by its plain name. Others could be an address, whatever prefix the drawing
 * has for it. Without this name, an animation does nothing.
 */
const movable = /^(?!on|href$|src|style$)[a-z][a-z\d-]*$/i
/** What an animation puts there. */
const moves = /^(?:values|from|to|by)$/

/** Removes references to other files, also those that would come later. Links may lead to any safe address. */
function keepInside(node: Element): void {
  for (const { name, value } of [...node.attributes]) {
    const isReference = name === 'href' || name === 'xlink:href'
    const isForeign = isReference
      ? node.localName !== 'a' && !value.startsWith('#') && !(node.localName === 'image' && embedded.test(value))
      : name.toLowerCase() === 'attributename'
        ? !movable.test(value)
        : (isStyleProperty(name) || moves.test(name)) && loads(value)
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
  // Each copy of a drawing changes every place where this mark stands, so it must be ours.
  root.removeAttribute('data-rules')
  // Drawings without references and rules need no mark, and would take a third longer with it.
  const mark = once(() => markFrom(markup))
  keepReferencesInside(root, markup, mark)
  keepRulesInside(root, mark)
  return root
}

/** The server and the browser write the cleaned drawing differently, so the mark comes from what it is made of. */
function markFrom(markup: string): string {
  // Of embedded pictures, the end tells them apart: all of a large one would take long.
  const essence = markup.replace(/;base64,[^"']+/g, data => data.slice(-200) + data.length)
  return base64Sha256(essence).replace(/\W/g, '_')
}

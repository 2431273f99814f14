// Reads the markup of vector shapes, after cleaning it. This comes with the first shape that is fetched.
import { EMPTY_SHAPE, type SvgShape } from './svg'
import { trustedMarkup } from './trustedMarkup'

// Cleaning

type PurifiedSvg = { svg: string } | { error: string }

/**
 * The text of a cleaned drawing. Those of site code and packages, which have a type, lose their embedded pictures.
 * Check the result for `svg`, not for `error`, which can be an empty text.
 */
export function textOfDrawing(root: SVGSVGElement | undefined, svgType?: 'ugc'): PurifiedSvg {
  if (!root) return { error: '' }
  if (svgType) {
    root.setAttribute('data-type', svgType)
    for (const image of root.querySelectorAll('image')) {
      for (const name of ['href', 'xlink:href']) image.removeAttribute(name)
    }
  }
  const error = validateSVG(root)
  return error === null ? { svg: root.outerHTML } : { error }
}
/** Cleans a drawing. The code for this is loaded with the first one. If that fails, the next one tries again. */
export async function purifySvg(markup: string, svgType?: 'ugc'): Promise<PurifiedSvg> {
  const { cleanDrawing } = await import('./cleanDrawing')
  return textOfDrawing(cleanDrawing(markup), svgType)
}

export function validateSVG(root: Element): string | null {
  const has = (name: string): boolean => Boolean(root.getAttribute(name))
  return has('viewBox') || (has('width') && has('height')) ? null : 'SVG does not have viewBox nor width and height'
}

// Reading

/** Reads a cleaned shape. `DOMParser` makes a document in which nothing loads or runs. */
export function svgStringToStoreData(markup: string): SvgShape {
  const document = new DOMParser().parseFromString(trustedMarkup(markup), 'text/html')
  const root = document.querySelector('svg')
  const parts = [...document.querySelectorAll('[data-color]')]
  const colors = Object.fromEntries(
    parts.map(part => [`color${part.getAttribute('data-color')}`, part.getAttribute('fill') ?? '']),
  )
  const svgType = root?.getAttribute('data-type') || 'shape'
  const info = { ...colors, svgType, viewBox: viewBoxOf(root, svgType), bbox: root?.getAttribute('data-bbox') ?? '' }
  return { content: markup, info, boxBoundaries: {} }
}

function viewBoxOf(root: Element | null, svgType: string): string {
  const viewBox = root?.getAttribute('viewBox')
  if (viewBox || svgType !== 'ugc') return viewBox ?? ''
  const [width, height] = ['width', 'height'].map(name => Number.parseInt(root!.getAttribute(name) ?? '', 10))
  return width && height ? `0 0 ${width} ${height}` : ''
}

/** The record of a cleaned shape. Markup without a drawing gives the empty shape. */
export const shapeOf = (cleaned: PurifiedSvg): SvgShape =>
  svgStringToStoreData('svg' in cleaned ? cleaned.svg : EMPTY_SHAPE)
/**
 * A page of the server would carry large embedded pictures and illustrations twice, and all that follows would wait for
 * them.
 */
const isTooLarge = (markup: string): boolean =>
  markup.length > 50_000 && /;base64,|<style\b/.test(markup) && !('CSSRule' in globalThis)

/**
 * Cleans and reads a fetched shape. The server only knows plain style sheets. It leaves other shapes out, but knows
 * their type: the browser keeps the attributes that the server has written around it.
 */
export async function shapeFrom(markup: string): Promise<SvgShape> {
  const cleaned = isTooLarge(markup) ? undefined : await purifySvg(markup).catch(() => undefined)
  if (cleaned) return shapeOf(cleaned)
  const empty = shapeOf({ error: '' })
  const [, svgType = 'shape'] = /<svg\b[^>]*\sdata-type=["'](\w+)/.exec(markup) ?? []
  return { ...empty, info: { ...empty.info, svgType } }
}

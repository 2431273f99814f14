// Shapes: cleaned once when they arrive, and read for their colours and size.
import { address } from '../addresses/address'
import { trustedMarkup } from './trustedMarkup'

export const EMPTY_SHAPE = '<svg type="shape" viewBox="0 0 1 1"><g></g></svg>'

export interface SvgShape {
  content: string
  /** With a fill for each colour that a designer can change: `color1`, `color2` … */
  info: { svgType: string; viewBox: string; bbox: string; [color: `color${string}`]: string }
  boxBoundaries: Record<string, never>
}

/** A shape file under the media root. */
export const svgIdToUrl = (mediaRootUrl: string, svgId: string): string =>
  address(mediaRootUrl, ['shapes', ...svgId.split('/')])

// Cleaning

export type PurifiedSvg = { svg: string } | { error: string }

/**
 * The drawing without anything that runs or loads. Ask for `svg`, not for `error`: that can be empty. What cleans it comes with
 * the first shape, and when it can't be loaded, the next shape tries again.
 */
export async function purifySvg(markup: string, svgType?: 'ugc'): Promise<PurifiedSvg> {
  const { cleanDrawing } = await import('./cleanDrawing')
  const root = cleanDrawing(markup)
  if (!root) return { error: '' }
  if (svgType) root.setAttribute('data-type', svgType)
  const error = validateSVG(root)
  return error === null ? { svg: root.outerHTML } : { error }
}

/** A drawing that an owner brought along. */
export const sanitizeSVG = (markup: string): Promise<PurifiedSvg> => purifySvg(markup, 'ugc')

export function validateSVG(root: Element): string | null {
  const has = (name: string): boolean => Boolean(root.getAttribute(name))
  return has('viewBox') || (has('width') && has('height')) ? null : 'SVG does not have viewBox nor width and height'
}

// Reading

/** What components ask of a shape. The document it is read in is a dead one: nothing in it loads or runs. */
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

/** A fetched shape, clean and ready for the store. What is no drawing gives the empty shape. */
export async function shapeFrom(markup: string): Promise<SvgShape> {
  const purified = await purifySvg(markup)
  return svgStringToStoreData('svg' in purified ? purified.svg : EMPTY_SHAPE)
}

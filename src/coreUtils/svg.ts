// Shapes: cleaned once when they arrive, and read for their colours and size.
import type { Config, WindowLike } from 'dompurify'

export const EMPTY_SHAPE = '<svg type="shape" viewBox="0 0 1 1"><g></g></svg>'

export interface SvgShape {
  content: string
  info: { svgType: string; viewBox: string; bbox: string; [color: `color${string}`]: string }
  boxBoundaries: Record<string, never>
}

/** A shape file under the media root. */
export const svgIdToUrl = (mediaRootUrl: string, svgId: string): string =>
  `${mediaRootUrl.replace(/\/$/, '')}/shapes/${svgId.replace(/^svgshape\.v\d+\./, '').split('/').map(encodeURIComponent).join('/')}`

const config: Config = {
  USE_PROFILES: { svg: true, svgFilters: true },
  ADD_TAGS: ['use'],
  ADD_ATTR: ['filterUnits', 'data-type', 'data-color', 'data-bbox'],
  KEEP_CONTENT: false,
  RETURN_DOM_FRAGMENT: true,
}

/** Only references inside the document survive; a link may lead anywhere that is safe. */
function keepInside(node: Element): void {
  if (node.localName === 'a') return
  for (const name of ['href', 'xlink:href']) if (node.hasAttribute(name) && !node.getAttribute(name)!.startsWith('#')) node.removeAttribute(name)
}

type Purified = { svg: string } | { error: string }

/** Loads the cleaner when the first shape arrives. */
export async function loadSvgPurifier(window: Window): Promise<(markup: string) => Purified> {
  const { default: createPurifier } = await import('dompurify')
  const purifier = createPurifier(window as unknown as WindowLike)
  purifier.addHook('afterSanitizeAttributes', keepInside)
  return markup => {
    const clean = purifier.sanitize(markup, config as Config & { RETURN_DOM_FRAGMENT: true }) as DocumentFragment | null
    const root = clean?.querySelector('svg')
    if (!root) return { error: '' }
    const error = validateSvg(root)
    return error ? { error } : { svg: root.outerHTML }
  }
}

export const validateSvg = (root: Element): string | null => {
  const has = (name: string): boolean => Boolean(root.getAttribute(name))
  return has('viewBox') || (has('width') && has('height')) ? null : 'SVG does not have viewBox nor width and height'
}

/** What components ask of a shape. The document it is read in is a dead one: nothing in it loads or runs. */
export function svgStringToStoreData(markup: string, { DOMParser }: Pick<typeof globalThis, 'DOMParser'>): SvgShape {
  const document = new DOMParser().parseFromString(markup, 'text/html')
  const root = document.querySelector('svg')
  const colors = Object.fromEntries(
    [...document.querySelectorAll('[data-color]')].map(part => [`color${part.getAttribute('data-color')}`, part.getAttribute('fill') ?? '']),
  )
  const svgType = root?.getAttribute('data-type') || 'shape'
  return { content: markup, info: { ...colors, svgType, viewBox: viewBoxOf(root, svgType), bbox: root?.getAttribute('data-bbox') ?? '' }, boxBoundaries: {} }
}

function viewBoxOf(root: Element | null, svgType: string): string {
  const own = root?.getAttribute('viewBox')
  if (own || svgType !== 'ugc' || !root) return own ?? ''
  const [width, height] = ['width', 'height'].map(name => Number.parseInt(root.getAttribute(name) ?? '', 10))
  return width && height ? `0 0 ${width} ${height}` : ''
}

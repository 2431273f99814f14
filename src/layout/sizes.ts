// The measures that are taken of every component, whatever its type, and of the screen.
import type { ComponentLayout } from '../page/records'
import type { ComponentInLayout, Layouter, LayoutSite } from './layouter'
import { type MeasureMap, setAnswer } from './measures'
import { isStretchedHorizontally, isStretchedVertically } from './place'

type SizeSource = Layouter['width']
export interface LayoutersOfType {
  all: readonly Layouter[]
  width: SizeSource
  height: SizeSource
}
export function sourceOf(layouters: readonly Layouter[], side: 'width' | 'height'): SizeSource {
  const found = layouters.flatMap(layouter => layouter[side] ?? [])
  return found.includes('element') ? 'element' : found[0]
}
const sizeOf = (
  source: SizeSource,
  isStretched: boolean,
  own: number | undefined,
  designed: number,
  drawn: number,
): number =>
  source === 'element' || isStretched ? drawn : source === undefined && own ? designed : Math.max(drawn, designed)

export function measureBasics(
  { id, node, structure, site }: ComponentInLayout,
  sources: LayoutersOfType,
  measures: MeasureMap,
): void {
  const layout: ComponentLayout = structure.layout ?? {}
  const { x = 0, width = 0, height = 0, aspectRatio } = layout
  // Reading the computed style takes as long as reading all sizes. Most components have their position in their own
  // style.
  const isAbsolute = node.style.position === 'absolute'
  const style = isAbsolute ? node.style : getComputedStyle(node)
  const { zIndex } = style
  const isFixed = !isAbsolute && style.position === 'fixed'
  const { offsetLeft } = node
  measures.offsetLeft[id] = offsetLeft
  setAnswer(measures.fixed, id, isFixed)
  if (zIndex && zIndex !== 'auto') measures.zIndex[id] = Number.parseInt(zIndex, 10)
  else if (measures.zIndex[id] !== undefined) delete measures.zIndex[id]
  measures.top[id] = isFixed || site.mechanism === 'mesh' ? node.offsetTop : undefined

  const measuredWidth = sizeOf(sources.width, isStretchedHorizontally(layout), width, width, node.offsetWidth)
  measures.width[id] = measuredWidth
  const designed = aspectRatio ? aspectRatio * measuredWidth : height
  measures.height[id] = sizeOf(sources.height, isStretchedVertically(layout), height, designed, node.offsetHeight)

  if (isFixed) measures.left[id] = offsetLeft
  else if (offsetLeft === x) measures.left[id] = x
  else {
    // In a container that is wider than the site, a margin centers the site's column. The place without it is the one
    // we need.
    const left = offsetLeft - (Number.parseFloat(getComputedStyle(node).marginLeft) || 0)
    measures.left[id] = Math.abs(left - x) > 0.5 ? left : x
  }
  if (isStretchedHorizontally(layout) && !(site.isMobileView && layout.fixedPosition)) {
    measures.relativeToScreenOverrides[id] = { x: node.getBoundingClientRect().left }
  } else if (measures.relativeToScreenOverrides[id]) delete measures.relativeToScreenOverrides[id]
}

export function measureScreen(measures: MeasureMap, { isMobileView, siteWidth }: LayoutSite, document: Document): void {
  const { innerHeight, innerWidth, screen, devicePixelRatio } = window
  const root = document.getElementById('SITE_ROOT')
  const { clientHeight } = document.documentElement
  const { clientWidth } = document.body
  const sizes: Pick<MeasureMap, 'clientWidth' | 'clientHeight'> = { clientWidth, clientHeight }
  Object.assign(measures, sizes, {
    devicePixelRatio,
    innerHeight: { screen: innerHeight },
    innerWidth: { screen: innerWidth },
    availHeight: { device: screen.availHeight },
    availWidth: { device: screen.availWidth },
    siteOffsetTop: root?.offsetTop ?? 0,
    siteMarginBottom: root ? Number.parseInt(getComputedStyle(root).paddingBottom, 10) || 0 : 0,
  })
  Object.assign(measures.height, { screen: clientHeight, device: screen.height })
  Object.assign(measures.width, {
    screen: isMobileView ? siteWidth : clientWidth,
    site: siteWidth,
    device: screen.width,
  })
}

/** For components that nobody can measure: on the server, or while their code is missing. */
export function useDesign(
  { id, layout, node, structure, site }: ComponentInLayout,
  { height: source }: LayoutersOfType,
  measures: MeasureMap,
): void {
  const { x = 0, height = 0, aspectRatio, fixedPosition } = layout
  const width = site.widthOf?.(structure) ?? layout.width ?? 0
  // A video's player needs some height, however low it was designed. Its own style says so.
  const drawn = source === 'larger' && /^[\d.]+px$/.test(node.style.height) ? Number.parseFloat(node.style.height) : 0
  measures.width[id] = width
  measures.height[id] = Math.max(aspectRatio ? aspectRatio * width : height, drawn)
  measures.left[id] = measures.offsetLeft[id] = x
  if (fixedPosition) measures.fixed[id] = true
}

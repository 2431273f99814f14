// Lays out the server's markup so that it is right in every window. A picture that is as wide as the window and keeps
// its shape grows with it, and so does the place of everything below.
import { following, USUAL_WINDOW, WIDE_WINDOW } from './following'
import { foreseenWidth } from './foreseenWidth'
import type { TextHeight } from './layouter'
import { type LayoutRequest, layOut } from './run'
import { fillWideGalleries } from './wideGalleries'

const sides = ['top', 'height'] as const

export function layOutForAnyWindow(request: LayoutRequest): void {
  fillWideGalleries(request)
  const { site, document } = request
  const textHeight = request.textHeight && onlyOnce(request.textHeight)
  const layOutFor = (windowWidth: number) =>
    layOut({ ...request, textHeight, site: { ...site, widthOf: node => foreseenWidth(node, site, windowWidth) } })
  if (site.isMobileView) return void layOutFor(site.siteWidth)
  if (site.mechanism !== 'anchors') return void layOut(request)
  const { measures, laidOut } = layOutFor(USUAL_WINDOW)
  const followsWindow = (id: string): boolean => {
    const { aspectRatio, docked } = site.node(id)?.layout ?? {}
    return Boolean(aspectRatio && docked?.left && docked.right)
  }
  if (!Object.keys(measures.height).some(followsWindow)) return

  const stylesOf = (): (readonly [CSSStyleDeclaration, (typeof sides)[number], string])[] =>
    Object.keys(laidOut).flatMap(id => {
      const style = document.getElementById(id)?.style
      return style ? sides.map(side => [style, side, style[side]] as const) : []
    })
  const usual = stylesOf()
  layOutFor(WIDE_WINDOW)
  for (const [style, side, before] of usual) {
    const [from, to] = [before, style[side]].map(Number.parseFloat) as [number, number]
    if (from === to || !/px$/.test(before)) continue
    style[side] = following([from, to], [USUAL_WINDOW, WIDE_WINDOW], `max(100vw, ${site.siteWidth}px)`)
  }
}

/** The first window decides how high a text is. */
function onlyOnce(textHeight: TextHeight): TextHeight {
  const known = new Map<Element, number | undefined>()
  return (text, width) => {
    if (!known.has(text)) known.set(text, textHeight(text, width))
    return known.get(text)
  }
}

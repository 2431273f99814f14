// Lays out the server's markup so that it is right in every window. A picture that is as wide as the window and keeps
// its shape grows with it, and so does the place of everything below.
import type { StructureNode } from '../page/records'
import { followingWindow, USUAL_WINDOW, WIDE_WINDOW } from './following'
import { foreseenWidth } from './foreseenWidth'
import type { TextHeight } from './layouter'
import { type LayoutRequest, layOut } from './run'
import { fillWideGalleries } from './wideGalleries'
import { stepsOf, wideRowsOf } from './wideRows'

const sides = ['top', 'height'] as const

export function layOutForAnyWindow(request: LayoutRequest): void {
  fillWideGalleries(request)
  const { site, document } = request
  const textHeight = request.textHeight && onlyOnce(request.textHeight)
  const rows = wideRowsOf(request)
  const layOutFor = (windowWidth: number, rowsWidth = USUAL_WINDOW) => {
    const widthOf = (node: StructureNode) => foreseenWidth(node, site, rows.ids.has(node.id) ? rowsWidth : windowWidth)
    return layOut({ ...request, textHeight, site: { ...site, widthOf } })
  }
  if (site.isMobileView) return void layOutFor(site.siteWidth, site.siteWidth)
  if (site.mechanism !== 'anchors') return void layOut(request)
  const { measures, laidOut } = layOutFor(USUAL_WINDOW)
  const followsWindow = (id: string): boolean => {
    const { aspectRatio, docked } = site.node(id)?.layout ?? {}
    return Boolean(aspectRatio && docked?.left && docked.right)
  }
  const isFollowing = Object.keys(measures.height).some(followsWindow)
  if (!isFollowing && !rows.windows.length) return

  const usual = Object.keys(laidOut).flatMap(id => {
    const style = document.getElementById(id)?.style
    return style ? sides.map(side => [style, side, style[side]] as const) : []
  })
  const lengthsIn = (windowWidth: number, rowsWidth?: number): number[] => {
    layOutFor(windowWidth, rowsWidth)
    return usual.map(([style, side]) => Number.parseFloat(style[side]))
  }
  const windows = rows.windows.length ? rows.usual : []
  const inEach = windows.map(width => lengthsIn(width, width))
  const wide = isFollowing ? lengthsIn(WIDE_WINDOW) : undefined
  for (const [index, [style, side, before]] of usual.entries()) {
    const from = Number.parseFloat(before)
    const way = (wide?.[index] ?? from) - from
    // Without what already follows the window, so that each is right in the window for which it was laid out.
    const atUsual = (length: number, at: number): number =>
      Math.round(length - (way * (windows[at]! - USUAL_WINDOW)) / (WIDE_WINDOW - USUAL_WINDOW))
    const lengths = inEach.length ? inEach.map((all, at) => atUsual(all[index]!, at)) : [from]
    const [first] = lengths as [number]
    const steps = stepsOf(lengths, rows.windows)
    const start = way ? followingWindow([first, first + way], site.siteWidth) : `${first}px`
    const isFixed = !/px$/.test(before) || !(way || steps)
    style[side] = isFixed ? before : `calc(${start}${steps})`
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

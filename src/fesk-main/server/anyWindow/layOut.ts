// Lays out the server's markup so that it is right in every window. A picture that is as wide as the window and keeps
// its shape grows with it, and so does the place of everything below.
import type { TextHeight } from '../../../layout/layouter'
import { type LayoutRequest, layOut } from '../../../layout/run'
import type { StructureNode } from '../../../page/records'
import { followingWindow, USUAL_WINDOW, WIDE_WINDOW } from './following'
import { foreseenWidth } from './foreseenWidth'
import { fillWideGalleries } from './wideGalleries'
import { stepsOf, wideRowsOf } from './wideRows'

const sides = ['top', 'height'] as const
/** From a window as wide as most sites to the widest. Laptops have the second. */
const WINDOWS = [980, 1265, USUAL_WINDOW, WIDE_WINDOW, 2560] as const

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
  const lengthsIn = (windowWidth: number, rowsWidth = USUAL_WINDOW): number[] => {
    const isKnown = windowWidth === USUAL_WINDOW && rowsWidth === USUAL_WINDOW
    if (!isKnown) layOutFor(windowWidth, rowsWidth)
    return usual.map(([style, side, before]) => Number.parseFloat(isKnown ? before : style[side]))
  }
  const windows = rows.windows.length ? rows.usual : []
  const inEach = windows.map(width => lengthsIn(width, width))
  const followed = isFollowing ? WINDOWS.map(width => lengthsIn(width)) : []
  for (const [index, [style, side, before]] of usual.entries()) {
    const from = Number.parseFloat(before)
    const lines = isFollowing ? linesOf(followed.map(lengths => lengths[index]!)) : [[from, from] as const]
    // Without what already follows the window, so that each is right in the window for which it was laid out.
    const atUsual = (length: number, at: number): number => Math.round(length - lengthIn(windows[at]!, lines) + from)
    const lengths = inEach.length ? inEach.map((all, at) => atUsual(all[index]!, at)) : [from]
    const [first] = lengths as [number]
    const steps = stepsOf(lengths, rows.windows)
    const follows = lines.some(([usual, wide]) => usual !== wide)
    const moved = lines.map(line => followingWindow([line[0] + first - from, line[1] + first - from], site.siteWidth))
    const start = follows ? `max(${moved})` : `${first}px`
    const isFixed = !/px$/.test(before) || !(follows || steps)
    style[side] = isFixed ? before : `calc(${start}${steps})`
  }
}

/** A line through the lengths in a usual and in a wide window. */
type Line = readonly [usual: number, wide: number]
const BETWEEN = WIDE_WINDOW - USUAL_WINDOW

/**
 * A length in all windows is the largest on these lines. What has room above it stays where it is in narrow windows, until
 * something wide pushes it.
 */
function linesOf(lengths: readonly number[]): Line[] {
  const through = (one: number, other: number): Line => {
    const share = (lengths[other]! - lengths[one]!) / (WINDOWS[other]! - WINDOWS[one]!)
    const lengthAt = (width: number): number => lengths[one]! + share * (width - WINDOWS[one]!)
    return [lengthAt(USUAL_WINDOW), lengthAt(WIDE_WINDOW)]
  }
  const [, , usual, wide] = lengths as [number, number, number, number]
  const [before, after] = [through(0, 1), through(3, 4)]
  // Lengths are rounded, so lines through them are not exact.
  const isBent = before[1] < wide - 3 && after[0] < usual + 1
  if (!isBent) return [[usual, wide]]
  const isBentOnce = Math.max(before[0], after[0]) > usual - 2
  return [isBentOnce ? before : through(1, 2), after]
}
const lengthIn = (width: number, lines: readonly Line[]): number =>
  Math.max(...lines.map(([usual, wide]) => usual + ((wide - usual) * (width - USUAL_WINDOW)) / BETWEEN))

/** The first window decides how high a text is. */
function onlyOnce(textHeight: TextHeight): TextHeight {
  const known = new Map<Element, number | undefined>()
  return (text, width) => {
    if (!known.has(text)) known.set(text, textHeight(text, width))
    return known.get(text)
  }
}

// Rows of cards in a component that is as wide as the window. From some widths on, a window has room for one more card.
// Then the cards may need fewer rows, and all that is below them stands higher.
import type { LayoutRequest } from '../../../layout/run'
import { USUAL_WINDOW, WINDOW_WIDTH } from './following'
import { foreseenWidth } from './foreseenWidth'

/** What most visitors have, without their scroll bar. The server lays the page out once for each of their rows. */
const usualWindows = [1265, 1351, 1440, 1521, 1905, 2560]

interface WideRows {
  /** The components with such rows. */
  ids: ReadonlySet<string>
  /** The widths from which on a window has other rows than a narrower one. */
  windows: readonly number[]
  /** A usual window for each of the rows: those of the narrowest window, and those from each of these widths on. */
  usual: readonly number[]
}

export function wideRowsOf({ site, document }: Pick<LayoutRequest, 'site' | 'document'>): WideRows {
  const rows = [...document.querySelectorAll('[style*="auto-fit"]')].flatMap(list => {
    const [, width, gap] = /auto-fit, *([\d.]+)px.*gap: *\S+ ([\d.]+)px/.exec(list.getAttribute('style')!) ?? []
    const node = site.node(list.parentElement!.id)
    return node && Number(width) ? [{ node, width: Number(width), gap: Number(gap), count: list.children.length }] : []
  })
  const countsIn = (windowWidth: number): string =>
    rows
      .map(({ node, width, gap, count }) => {
        const room = foreseenWidth(node, site, windowWidth)
        return Math.min(count, Math.floor((room + gap) / (width + gap)))
      })
      .join()

  const windows: number[] = []
  let last = countsIn(site.siteWidth)
  for (let width = site.siteWidth + 1; rows.length && width <= Math.max(...usualWindows); width++) {
    const counts = countsIn(width)
    if (counts !== last) windows.push(width)
    last = counts
  }
  const usualIn = (from: number, to = Infinity): number | undefined =>
    [USUAL_WINDOW, ...usualWindows].find(width => width >= from && width < to)
  const seen = windows.filter((from, at) => usualIn(from, windows[at + 1]))
  const usual = [site.siteWidth, ...seen].map((from, at) => usualIn(from, seen[at]) ?? from)
  return { ids: new Set(rows.map(({ node }) => node.id)), windows: seen, usual }
}

/** What is added to the first of these lengths, so that a window from each of these widths on has the next one. */
export const stepsOf = (lengths: readonly number[], windows: readonly number[]): string =>
  windows
    .map((width, index) => {
      const way = lengths[index + 1]! - lengths[index]!
      return way
        ? ` ${way < 0 ? '-' : '+'} clamp(0px, (${WINDOW_WIDTH} - ${width - 0.5}px) * 9999, ${Math.abs(way)}px)`
        : ''
    })
    .join('')

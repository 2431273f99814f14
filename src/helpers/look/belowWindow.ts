// Says what the visitor doesn't see when a page opens. The page is shown without waiting for that.
import { own } from '../records'

interface Place {
  y?: number
  fixedPosition?: boolean
  docked?: unknown
}
/** `above` is where the component around it begins. */
export const beginsBelow = ({ y = 0, fixedPosition, docked }: Place = {}, end: number, above = 0): boolean =>
  above + y >= end && !fixedPosition && !docked

/** Stands for the anchor at the top of each page. */
export const TOP = 'SCROLL_TO_TOP'

interface Opening {
  anchorData?: string
  restoreScrollTo?: number
}
interface Page {
  nodes: Readonly<Record<string, { parent?: string; layout?: Place }>>
  windowHeight: number
  /** The height of what stands above the page, such as the header. */
  top?: number
  componentOf(anchor: string): string
}

/**
 * How far down a page the visitor sees when it opens: at its top, at an anchor, or where he left it. Some links keep the
 * place of the page before, which may be anywhere.
 */
export function seenEndOf({ anchorData, restoreScrollTo }: Opening, page: Page): number {
  const { windowHeight, top = 0 } = page
  if (restoreScrollTo !== undefined) return restoreScrollTo + windowHeight - top
  if (anchorData === TOP) return windowHeight - top
  return anchorData ? endFrom(page.componentOf(anchorData), page) : Infinity
}

/** How far down its page the window reaches if it begins with this component. */
function endFrom(id: string, { nodes, windowHeight }: Page): number {
  let end = own(nodes, id) ? windowHeight : Infinity
  for (let node = own(nodes, id); node; node = own(nodes, node.parent)) end += node.layout?.y ?? 0
  return end
}

// Where on the page things stand. Until a layout engine measures them, the document itself tells.
import { TOP } from '../../helpers/look/belowWindow'
import type { Read } from '../../model-runtime'
import { coveredHeight } from '../../place/covered'
import { windowObject } from '../input/browser'
import { input, isMobileView } from '../input/inputModel'
import { bannerHeight } from '../site/screen'

/** Like `TOP`, every page has this place. */
const BOTTOM = 'SCROLL_TO_BOTTOM'

/** After these the answer may be another one. */
const causes = [
  input('WindowScrollAspect/position'),
  input('ScreenDimensionsAspect/dimensions'),
  input('LayoutAspect/layoutCounter'),
]

/** In pixels from the top of the window. Nothing for what is not on the page. */
function topOf($: Read, id: string): number | undefined {
  causes.forEach(cause => $<unknown>(cause))
  const element = $(windowObject)?.document.getElementById(id)
  return element?.getClientRects().length ? element.getBoundingClientRect().top : undefined
}

export interface ScrollTarget {
  x?: number
  y: number
  /** What has to be scrolled in place of the window. */
  element?: Element
}

/** How far to scroll so that the window begins with this component. */
export function scrollTargetOf($: Read, id: string): ScrollTarget | undefined {
  const window = $(windowObject)
  if (id === TOP) return { y: 0 }
  if (id === BOTTOM) return { y: window?.document.documentElement.scrollHeight ?? 0 }
  const top = topOf($, id)
  if (!window || top === undefined) return undefined
  const element = popupAround(window.document, id)
  if (element) return { y: Math.round(top - element.getBoundingClientRect().top + element.scrollTop), element }
  // On phones, the banner of free sites scrolls away, unless the header below it stays.
  const banner = $(isMobileView) ? 0 : $(bannerHeight)
  return { y: Math.round(top + window.scrollY - coveredHeight(window, banner)) }
}

/** A popup scrolls by itself: its content, or where that is as high as what it holds, the whole layer. */
function popupAround(document: Document, id: string): Element | undefined {
  const layer = document.getElementById('POPUPS_ROOT')
  const content = document.getElementById('POPUPS_WRAPPER')
  if (!layer || !content?.contains(document.getElementById(id))) return undefined
  return content.scrollHeight > content.clientHeight ? content : layer
}

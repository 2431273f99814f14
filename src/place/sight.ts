// What the visitor sees in the window, and how far a change of the page has moved it.
import { coveredHeight } from './covered'

export const topOf = (element: Element): number => element.getBoundingClientRect().top
const isDrawn = (element: Element): boolean => element.getClientRects().length > 0

/** How far down the page the layout has put an element, wherever a box scrolls it or an animation moves it. */
export const depthOf = ({ offsetTop, offsetParent }: HTMLElement): number =>
  offsetTop + (offsetParent ? depthOf(offsetParent as HTMLElement) : 0)

/** Whether the element, or one around it, keeps its place in the window while the page scrolls. */
export function staysInWindow(element: HTMLElement): boolean {
  const { offsetParent } = element
  if (getComputedStyle(element).position === 'sticky') return true
  return offsetParent ? staysInWindow(offsetParent as HTMLElement) : element !== element.ownerDocument.body
}

/** Whether the element begins in the window, and moves with the page. */
export const isInSight = (element: HTMLElement): boolean => {
  const top = topOf(element)
  return top >= 0 && top < element.ownerDocument.defaultView!.innerHeight && !staysInWindow(element)
}

/** Whether the element is on the page, though perhaps out of sight. Many lists hide far above it. */
export const isOnPage = (element: HTMLElement): boolean =>
  isDrawn(element) && getComputedStyle(element).visibility === 'visible' && depthOf(element) >= 0

/** Whether the element begins above the window, or behind something that stays there, such as a header. */
export function isCovered(element: HTMLElement): boolean {
  const { left, top, width } = element.getBoundingClientRect()
  const seen = element.ownerDocument.elementFromPoint(left + width / 2, top + 1)
  return !seen || !(seen.contains(element) || element.contains(seen))
}

/**
 * What begins with a page, a strip or a box, and is as high. It moves only with all of that. The browser mustn't hold on
 * to it either.
 */
export const BACKGROUNDS = '#SITE_BACKGROUND,[id$=screenWidthBackground],[id$=bg],[id$=backdrop]'

/** What begins in the window, and the innermost of what reaches into it from above. */
function seenIn(parent: Element, start: number, end: number, boxes: HTMLElement[]): HTMLElement[] {
  return ([...parent.children] as HTMLElement[]).flatMap(child => {
    // The element around a page's sections has no box.
    if (!isDrawn(child)) return getComputedStyle(child).display === 'contents' ? seenIn(child, start, end, boxes) : []
    const { top, bottom } = child.getBoundingClientRect()
    if (bottom <= start || top >= end || !isRead(child)) return []
    if (top >= start) return [child]
    const inner = seenIn(child, start, end, boxes)
    if (inner.length || isContent(child)) return inner.length ? inner : [child]
    boxes.push(child)
    return []
  })
}
const isRead = (element: Element): boolean =>
  element instanceof HTMLElement &&
  !element.matches(BACKGROUNDS) &&
  !/fixed|sticky/.test(getComputedStyle(element).position)
/** A text, a picture or a frame, and no box around others. */
const isContent = ({ childElementCount, childNodes }: Element): boolean =>
  !childElementCount || [...childNodes].some(({ nodeType, nodeValue }) => nodeType === 3 && nodeValue!.trim())

export interface Seen {
  /** How far the page has moved it since. */
  way(): number
  /** The same after the window has got another width, in which texts have other lines. */
  wayInOtherWidth(): number
}

/** Notes what the visitor sees of the page, or one element of it. Nothing if there is nothing. */
export function noteSeen(window: Window, element?: HTMLElement | null): Seen | undefined {
  const { document, innerHeight } = window
  const { documentElement: root } = document
  const start = coveredHeight(window)
  const page = document.getElementById('SITE_PAGES')
  const boxes: HTMLElement[] = []
  const found = page && !element ? seenIn(page, start, innerHeight, boxes) : []
  // Of a box whose content is out of sight, only the box tells where the page stands.
  const all = [element ?? [], found, found.length ? [] : boxes.slice(0, 1)].flat().map(element => ({
    element,
    top: topOf(element),
    // Texts are often written anew, with all that is in them.
    places: [element, element.closest<HTMLElement>('[id]') ?? element].map(one => notePlace(window, one)),
  }))
  const [first] = all
  if (!first) return undefined
  const { clientHeight: height } = root
  const part = Math.max(0, start - first.top) / first.element.offsetHeight
  return {
    way() {
      const now = all.map(({ top, places }) => ({ top, place: places.find(({ element }) => isDrawn(element)) }))
      // Something else has taken its place, such as the next step of a form. That must be seen.
      if (now.some(({ place }) => !place)) return 0
      // What has become so short that it would leave the window comes back with what is below it.
      const ways = now
        .filter(({ top, place }) => top + place!.element.offsetHeight > start)
        .map(({ place }) => place!.way())
      // Where something in the window has stayed, such as the column beside a list, the page stays, too.
      return ways.reduce((least, one) => (Math.abs(one) < Math.abs(least) ? one : least), ways[0] ?? 0)
    },
    wayInOtherWidth() {
      const now = first.element.getBoundingClientRect()
      if (!now.height) return 0
      // The line that he reads at the window's top stays there. What begins further down, such as the field in which he
      // writes, stays as far down in the window.
      return now.top + now.height * part - (part ? start : (first.top * root.clientHeight) / height)
    },
  }
}

function notePlace(window: Window, element: HTMLElement) {
  const depth = depthOf(element)
  const topInPage = (): number => topOf(element) + window.scrollY
  const top = topInPage()
  return {
    element,
    way(): number {
      const way = depthOf(element) - depth
      // Depths are rounded.
      const exact = topInPage() - top
      return Math.abs(exact - way) < 2 ? exact : way
    },
  }
}

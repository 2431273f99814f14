// What the visitor sees in the window, and how far a change of the page has moved it there.

export const topOf = (element: Element): number => element.getBoundingClientRect().top
export const isDrawn = (element: Element): boolean => element.getClientRects().length > 0

/** Whether the element begins in the window, and moves with the page. */
export const isInSight = (element: HTMLElement): boolean => {
  const top = topOf(element)
  return top >= 0 && top < element.ownerDocument.defaultView!.innerHeight && !staysInWindow(element)
}

/** Whether the element, or one around it, keeps its place in the window while the page scrolls. */
export function staysInWindow(element: HTMLElement): boolean {
  const { offsetParent } = element
  if (getComputedStyle(element).position === 'sticky') return true
  return offsetParent ? staysInWindow(offsetParent as HTMLElement) : element !== element.ownerDocument.body
}

/**
 * Notes where the elements are, by default in the window. What it returns tells how far the page has moved them since.
 */
export function notePlaces(elements: HTMLElement[], placeOf: (element: HTMLElement) => number = topOf): () => number {
  const before = elements.map(element => [element, placeOf(element)] as const)
  return () => {
    const ways = before.filter(([element]) => isDrawn(element)).map(([element, place]) => placeOf(element) - place)
    // Where something in the window has stayed, such as the column beside a list, the page stays, too.
    return ways.reduce((least, one) => (Math.abs(one) < Math.abs(least) ? one : least), ways[0] ?? 0)
  }
}

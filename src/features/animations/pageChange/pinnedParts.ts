// Handles components that are pinned to the window. On a moving page, browsers pin them to that page instead, so they
// would leave their place when the transition begins, and jump back to it at the end.
const held = ['top', 'right', 'bottom', 'left', 'width', 'height'] as const
type Place = Record<(typeof held)[number], string>

const placeIn = (style: CSSStyleDeclaration): Place =>
  Object.fromEntries(held.map(side => [side, style[side]])) as Place

/** The place in the window, as a place on the page. Components between two edges keep their size, too. */
function placeOnPage(part: HTMLElement, page: DOMRect): Place {
  const inWindow = placeIn(getComputedStyle(part))
  const [top, left] = [parseFloat(inWindow.top) - page.top, parseFloat(inWindow.left) - page.left]
  return { ...inWindow, top: `${top}px`, left: `${left}px`, right: 'auto', bottom: 'auto' }
}

export function holdPinned(pages: readonly HTMLElement[]): () => void {
  const pinned = pages.flatMap(page => {
    const frame = page.getBoundingClientRect()
    return [...page.querySelectorAll<HTMLElement>('[style]')]
      .filter(part => part.style.position === 'fixed' && part.getClientRects().length)
      .map(part => ({ style: part.style, own: placeIn(part.style), onPage: placeOnPage(part, frame) }))
  })
  if (!pinned.length) return () => {}
  // From here on, the pages are what their parts are pinned to. Their `translate` is left to their own animations.
  for (const { style } of pages) style.willChange = 'transform'
  for (const { style, onPage } of pinned) Object.assign(style, onPage)
  const written = pinned.map(({ style }) => placeIn(style))
  return () => {
    for (const { style } of pages) style.willChange = ''
    pinned.forEach(({ style, own }, index) => {
      // What a layout has changed meanwhile stays.
      for (const side of held) if (style[side] === written[index]![side]) style[side] = own[side]
    })
  }
}

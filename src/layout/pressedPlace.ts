// Keeps what the visitor has pressed in the window. Where only one answer of a list is open, the press on a question
// closes another answer above it, and the question would leave the window with that.

/** For so many milliseconds after a click, what changes is the answer to it, such as a longer text after "Read more". */
export const ANSWER = 3000

/** Notes what is pressed. What it returns brings that back if it has left the window, and tells whether it did. */
export function pressedHolder(window: Window): () => boolean {
  let pressed: { element: Element; top: number; highest: number; scrollY: number } | undefined
  const note = ({ target }: Event): void => {
    if (!(target instanceof Element)) return
    const { scrollY } = window
    pressed = isOnPage(target) ? { element: target, top: designedTop(target), highest: 0, scrollY } : undefined
  }
  window.addEventListener('click', note, { capture: true, passive: true })
  return () => {
    if (!pressed?.element.getClientRects().length) return false
    // The browser itself scrolls up where the page has become too short.
    const isAtEnd = window.scrollY + window.innerHeight >= window.document.documentElement.scrollHeight - 1
    // A link in the page may have led further down.
    const way = window.scrollY - pressed.scrollY
    if (way > 0 || (way < 0 && !isAtEnd)) return false
    const top = designedTop(pressed.element)
    // What closes slowly takes it along. Then it stops near the window's edge, and doesn't jump back and forth.
    if (top >= pressed.highest) pressed.top = top
    if (top >= pressed.highest || pressed.top < 0) return false
    window.scrollBy({ top: top - pressed.top, behavior: 'instant' })
    Object.assign(pressed, { highest: pressed.top, scrollY: window.scrollY })
    return true
  }
}

/** The same for pages that the browser lays out itself: there, only the sizes of what is above tell of a change. */
export function holdPressed(window: Window): void {
  if (!('ResizeObserver' in window)) return
  const keep = pressedHolder(window)
  const sizes = new ResizeObserver(() => void keep())
  let timer: number | undefined
  const watch = ({ target }: Event): void => {
    sizes.disconnect()
    window.clearTimeout(timer)
    for (let around = target instanceof Element ? target : null; around; around = around.parentElement)
      for (let above = around.previousElementSibling; above; above = above.previousElementSibling) sizes.observe(above)
    timer = window.setTimeout(() => sizes.disconnect(), ANSWER)
  }
  window.addEventListener('click', watch, { capture: true, passive: true })
}

/** Whether it moves with the page alone. In a menu, popup or list that scrolls by itself, the page behind must stay. */
function isOnPage(element: Element): boolean {
  const { body } = element.ownerDocument
  for (let box: Element | null = element; box && box !== body; box = box.parentElement)
    if (box.scrollTop || getComputedStyle(box).position === 'fixed') return false
  return true
}

/**
 * How far below the top of the window the layout has put an element. A box that has scrolled it away, an animation that
 * moves it, and a popup or banner above the page don't count: the page has stayed.
 */
function designedTop(element: Element): number {
  const { scrollY } = element.ownerDocument.defaultView!
  let top = -scrollY
  // Drawings have no offsets.
  let box = element.closest<HTMLElement>(':not(svg, svg *)')
  for (; box; box = box.offsetParent as HTMLElement | null) top += box.offsetTop
  return top
}

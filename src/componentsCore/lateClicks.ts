// Clicks that were meant for what stood there before. Many visitors double-click everything, and who sees nothing happen
// taps again. Meanwhile the first click may have brought something else under the finger, or turned on what the second
// one would turn off.
import { nextTask } from '../frames/nextTask'

/** In milliseconds: so long a slow phone needs for the first frame of a page. */
const DRAWING = 300
/** In milliseconds: so long it takes to see that something new is there. */
const REACTION = 1000
/** In pixels: so far from the first tap the second one may land. */
const NEAR = 30
const answering = 'a, button, input, label, select, textarea, [role=button], [role=link]'

interface News {
  came: number
  /** When the visitor could see it. */
  seen: number
}
const news = new WeakMap<Element, News>()

/**
 * For what comes under the finger: the next page, a popup, or the page below a closed one. A click that was meant for
 * what stood there before does nothing there.
 */
export function markNew(...things: readonly Element[]): void {
  const its: News = { came: performance.now(), seen: Infinity }
  for (const thing of things) news.set(thing, its)
  requestAnimationFrame(() => {
    // The next task tells when the frame is there, but a busy browser may tell of taps on it before.
    its.seen = performance.now() + DRAWING
    void nextTask().then(() => (its.seen = Math.min(its.seen, performance.now())))
  })
}

/** Whether this is the second click of a double click. */
export const isSecondClick = ({ detail }: { readonly detail?: number }): boolean => (detail ?? 0) > 1

/**
 * For what a click turns on and off: `onClick: atFirstClick(this.toggle)`. The second click of a double click would undo
 * the first, and many visitors could never open a menu or start a film.
 */
export const atFirstClick =
  <E extends Event & { readonly detail?: number }>(act: (event: E) => unknown) =>
  (event: E): void => {
    if (!isSecondClick(event)) act(event)
    // The browser itself opens and closes some lists.
    else event.preventDefault()
  }

/** Called once, before the page answers its first click. */
export function ignoreLateClicks(window: Window): void {
  /** When the finger came down, and where it has clicked last. */
  let pressed = Infinity
  let last = { at: -Infinity, x: 0, y: 0 }

  const isNear = ({ clientX, clientY }: MouseEvent): boolean =>
    Math.abs(clientX - last.x) < NEAR && Math.abs(clientY - last.y) < NEAR
  const isLateFor = (event: MouseEvent, { came, seen }: News): boolean => {
    // A slow phone tells of a tap only once the next page stands.
    if (pressed < seen) return true
    if (last.at > came) return false
    // Browsers count two slow taps as single ones.
    const isSlowSecond = pressed < seen + REACTION && isNear(event) && !(event.target as Element).closest(answering)
    return isSecondClick(event) || isSlowSecond
  }
  const isLate = (event: MouseEvent): boolean => {
    for (let place = event.target as Element | null; place; place = place.parentElement) {
      const its = news.get(place)
      if (its && isLateFor(event, its)) return true
    }
    return false
  }
  const check = (event: MouseEvent): void => {
    // Clicks by key have no detail.
    if (!event.detail) return
    if (isLate(event)) {
      event.preventDefault()
      event.stopImmediatePropagation()
    }
    if (event.type !== 'click') return
    last = { at: event.timeStamp, x: event.clientX, y: event.clientY }
    pressed = Infinity
  }
  window.addEventListener('pointerdown', event => void (pressed = event.timeStamp), true)
  // On a text, pressing the button the second time would select a word.
  window.addEventListener('mousedown', check, true)
  window.addEventListener('click', check, true)
}
